namespace Corvane.Race.PowerUps;

/// <summary>What became of a weapon's attempt to hit a racer.</summary>
public enum HitResult
{
    Hit,

    /// <summary>The weapon harms no racers at all.</summary>
    HarmsNobody,

    /// <summary>The weapon is not at work yet, or no longer.</summary>
    NotAtWork,

    /// <summary>For a moment after it was fired a weapon hits nobody.</summary>
    TooEarly,

    /// <summary>The racer is not in the race, or through.</summary>
    NotRacing,

    /// <summary>The weapon is of the racer's own team, or has hit it already.</summary>
    Spared,

    /// <summary>Weapons fly through the racer.</summary>
    Ghosted,

    /// <summary>The racer takes no harm from weapons in this race.</summary>
    Withstood,
}
