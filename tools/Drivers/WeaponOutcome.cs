/// <summary>What became of a weapon, and why it has hit nobody.</summary>
internal enum WeaponOutcome
{
    Hit,

    /// <summary>Somebody was in reach, and got away.</summary>
    Dodged,

    /// <summary>It met a ghost, or somebody whom nothing harms.</summary>
    Shielded,

    /// <summary>The nearest rival was out of reach.</summary>
    TooFar,

    /// <summary>No rival was on the side on which it works.</summary>
    Nobody,
}
