namespace Server.Races;

/// <summary>What the way between a game and its server does to messages, each way.</summary>
/// <param name="Delay">Milliseconds that every message takes.</param>
/// <param name="Jitter">Up to so many milliseconds more, so that updates overtake one another.</param>
/// <param name="Loss">The share of updates that never arrive.</param>
/// <param name="Rubbish">Whether every update also carries states and actions that make no sense.</param>
public sealed record Weather(int Delay = 0, int Jitter = 0, double Loss = 0, bool Rubbish = false);
