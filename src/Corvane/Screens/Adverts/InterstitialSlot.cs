namespace Corvane.Screens.Adverts;

/// <summary>The moments at which something may come between the player and the next page.</summary>
public enum InterstitialSlot { PreResults, PostResult, OverMainMenu }
