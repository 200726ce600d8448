namespace Quillon;

/// <summary>The steps in a game's life that systems take part in.</summary>
public enum SystemAction { Configure, Initialise, Shutdown, AppInitialise, AppShutdown, Update }
