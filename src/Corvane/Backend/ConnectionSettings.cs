using Corvane.Backend.Requests;
using Tarvo.Enums;

namespace Corvane.Backend;

/// <summary>What the gatekeeper said about this game.</summary>
/// <param name="Status">How the question ended.</param>
/// <param name="ErrorCode">Why the game is not let in; 0 if it is.</param>
/// <param name="Environment">The name of the place where the server runs.</param>
/// <param name="URL">The address of the state server, without a slash at its end; null when the game is not let in.</param>
/// <param name="AnalyticsGameId">Under which name the counts of this game are filed; null for the usual one.</param>
/// <param name="Servers">All servers that there are; null when the gatekeeper does not say.</param>
public sealed record ConnectionSettings(RequestBehaviour.Status Status, ErrorCodes ErrorCode = 0, string? Environment = null, string? URL = null, string? AnalyticsGameId = null,
    IReadOnlyList<URLManager.ServerInfo>? Servers = null);
