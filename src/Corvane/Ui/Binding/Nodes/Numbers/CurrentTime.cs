using System.Collections;
using Corvane.Backend;

namespace Corvane.Ui.Binding;

/// <summary>The server's time, read anew every so many seconds.</summary>
public sealed class CurrentTime : BinderNode
{
    private readonly float m_secondsBetweenRefreshes = 1;
    private Routine? m_ticking;

    public Bindable<DateTime> Now { get; } = new();

    protected override void OnEnable()
    {
        base.OnEnable();
        m_ticking = StartRoutine(RefreshAfterDelay());
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        StopRoutine(m_ticking);
    }

    protected override void Refresh() => Now.Value = ServerTime.CurrentTime;

    private IEnumerator RefreshAfterDelay()
    {
        var wait = new WaitForRealSeconds(m_secondsBetweenRefreshes);
        while (true)
        {
            yield return wait;
            Refresh();
        }
    }
}
