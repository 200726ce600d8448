namespace Corvane.Platform;

/// <summary>A copy of a save.</summary>
/// <param name="Name">As the player has called it.</param>
/// <param name="DeviceName">The machine that has kept it.</param>
/// <param name="ModificationDate">When, by that machine's clock.</param>
public sealed record SavedGame(string Name, string DeviceName, DateTime ModificationDate);
