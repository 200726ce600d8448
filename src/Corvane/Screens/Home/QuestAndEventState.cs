namespace Corvane.Screens.Home;

/// <summary>What home has to tell of quests and events.</summary>
public enum QuestAndEventState
{
    /// <summary>There is no server to give quests.</summary>
    DisabledOffline,
    QuestsOnly,

    /// <summary>Events run, and the player has no quest at the moment.</summary>
    DisabledQuestsWithEvents,
    QuestsAndEventsActive,

    /// <summary>A finished quest waits to be collected.</summary>
    CTAQuests,

    /// <summary>An event has brought something.</summary>
    CTAEvents,

    /// <summary>Nobody has looked yet.</summary>
    Initialised,
    DisabledNoQuestsOrEvents,
}
