namespace Corvane.Meta.Adverts;

/// <summary>By what the studio's other games know this one.</summary>
public sealed class CrossPromoConfigurationAsset : SystemConfigurationAsset
{
    /// <summary>By which the server knows this game.</summary>
    public string GameTitle { get; private set; } = "corvane";

    /// <summary>The part of the answer that leads each version of the game to its own.</summary>
    public string RouterPropertyName { get; private set; } = "Router";

    /// <summary>What is written for this platform counts before what is written for all.</summary>
    public string PlatformName { get; private set; } = "desktop";

    /// <summary>Whether games are kept for the next time; otherwise they are known only while the game runs.</summary>
    public bool CanUseLocalStorage { get; private set; } = true;

    public override void Validate() { }
}
