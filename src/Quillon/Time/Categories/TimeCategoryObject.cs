namespace Quillon;

/// <summary>A kind of game time, such as that of rivals or of scenery, which may run slower than the others.</summary>
public sealed class TimeCategoryObject : DataAssetWithGuid;
