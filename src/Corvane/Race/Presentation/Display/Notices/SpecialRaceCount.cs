using System.Collections;
using System.Globalization;
using Corvane.Data;
using Corvane.Race.Net;

namespace Corvane.Race.Presentation;

/// <summary>Shows during a special race how much was done of what there is to do.</summary>
public sealed class SpecialRaceCount : Component
{
    private readonly float m_refreshInterval = 0.25f;
    private readonly Pop m_pop = null!;

    public Bindable<bool> IsShown { get; } = new();

    public Bindable<Sprite?> Icon { get; } = new();

    public Bindable<string> Count { get; } = new("0");

    protected override void OnEnable()
    {
        if (SpecialRaceTask.Current is { Icon: { } icon } task)
        {
            (IsShown.Value, Icon.Value) = (true, icon.Asset<Sprite>());
            StartRoutine(Refresh(task));
        }
    }

    private IEnumerator Refresh(SpecialRaceTask task)
    {
        var wait = new WaitForSeconds(m_refreshInterval);
        for (int shown = 0; ;)
        {
            if (task.Count(RaceScene.Session) is var count && count != shown)
            {
                shown = count;
                Count.Value = count.ToString(CultureInfo.CurrentCulture);
                m_pop.Play();
            }
            yield return wait;
        }
    }
}
