namespace Quillon;

/// <summary>A data asset of which the game has exactly one.</summary>
public abstract class SingleDataAsset : DataAsset;
