namespace Corvane.Meta.Progress;

/// <summary>How far a player is in the season that runs.</summary>
public enum CurrentSeasonState
{
    /// <summary>Seasons are far away yet.</summary>
    PreSeason = 0,

    /// <summary>The next league takes part in seasons.</summary>
    Upsell = 1,

    /// <summary>The player takes part, and has to race more to earn the season's reward.</summary>
    Qualification = 2,

    /// <summary>The reward is certain, and can still become a better one.</summary>
    MidSeason = 3,
}
