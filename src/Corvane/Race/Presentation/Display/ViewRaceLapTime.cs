using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Quillon.Texts;

namespace Corvane.Race.Presentation;

/// <summary>Shows how long the race has lasted.</summary>
public sealed class ViewRaceLapTime : Component
{
    private readonly Text m_raceLapText = null!;
    private int m_shown = -1;

    protected override void Update()
    {
        if (RaceManager.Instance is not { } race || SessionManager.CurrentSession is null)
        {
            return;
        }
        float seconds = race.GetTotalLapTimeInSecs();
        int hundredths = (int)(seconds * 100);
        if (hundredths != m_shown)
        {
            m_shown = hundredths;
            m_raceLapText.Content = RaceManager.FormatLapTime(seconds, RaceManager.TimeFormat.Centiseconds).Replace(" ", "", StringComparison.Ordinal);
        }
    }
}
