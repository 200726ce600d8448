using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Something that happens to some racers at a moment of a staged flow.</summary>
public sealed class IntroEvent
{
    /// <summary>Seconds from the start of the flow.</summary>
    public float m_time;

    public RaceEventFlow.TargetType m_target;

    /// <summary>The team of team-mates; the first one stands for the player's own.</summary>
    public Team m_team;

    /// <summary>One racer by its place in the session or in its team; -1 for all.</summary>
    public int m_index = -1;

    public EngineEvent m_event = new();
}
