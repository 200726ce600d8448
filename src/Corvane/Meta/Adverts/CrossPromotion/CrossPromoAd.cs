namespace Corvane.Meta.Adverts;

/// <summary>Another game, and where to get it.</summary>
public sealed record CrossPromoAd(string Name, CrossPromoTexture IconTexture, CrossPromoTexture FullScreenTexture, string StoreURL);
