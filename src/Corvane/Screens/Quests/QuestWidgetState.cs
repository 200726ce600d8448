namespace Corvane.Screens.Quests;

/// <summary>What there is to tell of the quests.</summary>
public enum QuestWidgetState
{
    /// <summary>The player has none yet.</summary>
    Disabled,
    Active,

    /// <summary>A finished one waits to be collected.</summary>
    CallToAction,
}
