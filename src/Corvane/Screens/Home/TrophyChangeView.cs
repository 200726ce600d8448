using System.Collections;
using System.Globalization;

namespace Corvane.Screens.Home;

/// <summary>Says beside the trophies how many the last race has brought or cost, for as long as it takes to read it.</summary>
public sealed class TrophyChangeView : Component
{
    private static readonly Colour s_gain = Colour.Parse("#8FE6B3");
    private static readonly Colour s_loss = Colour.Parse("#FF9AA8");

    private readonly float m_secondsToRead = 4;
    private Routine? m_showing;

    /// <summary>A change that came while something else was in this place.</summary>
    private int m_due;

    public Bindable<bool> IsShown { get; } = new();

    public Bindable<string> Change { get; } = new("");

    public Bindable<Colour> ChangeColour { get; } = new(s_gain);

    public void Show(int change)
    {
        if (!IsActiveAndEnabled)
        {
            m_due = change;
            return;
        }
        m_due = 0;
        StopRoutine(m_showing);
        Change.Value = change.ToString("+#,0;-#,0;0", CultureInfo.CurrentCulture);
        ChangeColour.Value = change < 0 ? s_loss : s_gain;
        m_showing = StartRoutine(LetRead());
    }

    protected override void OnEnable()
    {
        if (m_due != 0)
        {
            Show(m_due);
        }
    }

    protected override void OnDisable() => IsShown.Value = false;

    private IEnumerator LetRead()
    {
        IsShown.Value = true;
        yield return new WaitForRealSeconds(m_secondsToRead);
        IsShown.Value = false;
    }
}
