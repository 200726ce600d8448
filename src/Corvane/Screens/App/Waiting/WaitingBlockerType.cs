namespace Corvane.Screens.App;

/// <summary>What the game makes the player wait for.</summary>
public enum WaitingBlockerType { None, PurchaseBlocker, RaceUnloader, RaceReplayInitialiser }
