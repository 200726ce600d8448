namespace Corvane.Meta.LiveEvents;

/// <summary>How far a run of an event has come.</summary>
public enum EventInstanceStates
{
    /// <summary>It is still to come.</summary>
    Intro = 0,
    Running = 1,
    Finishing = 2,

    /// <summary>Its rewards can still be collected.</summary>
    Finished = 3,

    /// <summary>Nobody sees it any more.</summary>
    Closed = 4,
}
