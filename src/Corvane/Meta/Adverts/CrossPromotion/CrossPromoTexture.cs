namespace Corvane.Meta.Adverts;

/// <summary>A picture of another game, in pixels.</summary>
public readonly record struct CrossPromoTexture(string URL, int Width, int Height);
