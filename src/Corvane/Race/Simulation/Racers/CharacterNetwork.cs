namespace Corvane.Race.Simulation;

/// <summary>A racer that another device drives.</summary>
public sealed class CharacterNetwork : Character;
