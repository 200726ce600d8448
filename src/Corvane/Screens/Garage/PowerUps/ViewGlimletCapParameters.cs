namespace Corvane.Screens.Garage;

/// <summary>How the cap of a power-up looks.</summary>
public sealed class ViewGlimletCapParameters : ViewParameters
{
    /// <summary>The power-up is taken along.</summary>
    public bool IsLit { get; init; }

    /// <summary>Its place in the set is made for what is as rare.</summary>
    public bool IsActivated { get; init; }

    /// <summary>The player has it.</summary>
    public bool Unlocked { get; init; }
}
