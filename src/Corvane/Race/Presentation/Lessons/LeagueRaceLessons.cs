using Corvane.Meta.Tutorial;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>In each of the first races against others a driver says one thing that the very first race has left out. Whoever leaves the race meanwhile hears it in the next one.</summary>
public sealed class LeagueRaceLessons : Component
{
    private static readonly FTUEPhase[] s_lessons = [FTUEPhase.FirstLeagueRace, FTUEPhase.SecondLeagueRace];

    /// <summary>After the start: by then the notice of what there is to do has gone.</summary>
    private readonly float m_seconds = 9;

    /// <summary>What else is told where the driver speaks. It gives way meanwhile.</summary>
    private readonly CanvasGroup[] m_covered = [];
    private bool m_isTeaching;

    private static bool IsTeaching => FTUEManager.Instance?.GetActivePhase() is FTUEPhase.FirstLeagueRace or FTUEPhase.SecondLeagueRace;

    /// <summary>The race runs.</summary>
    public void Begin()
    {
        if (RaceScene.Session.IsLeagueRace)
        {
            After(m_seconds, FTUEManager.Instance!, static tutorial => tutorial.AttemptPhase(Array.Find(s_lessons, phase => !tutorial.IsPhaseComplete(phase))));
        }
    }

    protected override void Update()
    {
        if (IsTeaching != m_isTeaching)
        {
            m_isTeaching = !m_isTeaching;
            Array.ForEach(m_covered, group => group.Alpha = m_isTeaching ? 0 : 1);
        }
    }

    protected override void OnDisable()
    {
        if (IsTeaching)
        {
            FTUEManager.Instance!.ExitCurrentPhase();
        }
    }
}
