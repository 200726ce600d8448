namespace Corvane.Platform.Metrics;

/// <summary>An event that waits to be sent.</summary>
/// <param name="Data">As its receiver reads it, in JSON.</param>
/// <param name="Attempts">How often it could not be sent.</param>
internal readonly record struct QueuedEvent(string Data, int Attempts);
