namespace Corvane.Meta.Adverts;

/// <summary>What the service needs to know of this game and its player.</summary>
/// <param name="RouterPropertyName">The part of the answer that leads each version of the game to its own.</param>
/// <param name="AppVersion">This game's.</param>
/// <param name="PlatformName">What is written for it counts first; empty for none.</param>
/// <param name="LanguageId">The player's.</param>
public sealed record CrossPromoConfig(string RouterPropertyName, Version AppVersion, string PlatformName, string LanguageId);
