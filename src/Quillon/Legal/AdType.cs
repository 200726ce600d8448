namespace Quillon;

/// <summary>What adverts go by: nothing, what everybody sees, or what the player does.</summary>
public enum AdType { None, Generic, Behavioural }
