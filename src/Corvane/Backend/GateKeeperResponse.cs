using Tarvo.Enums;

namespace Corvane.Backend;

/// <summary>What a gatekeeper said.</summary>
/// <param name="Code">Why the game is not let in; 0 if it is.</param>
/// <param name="Server">The server to use; empty when the game is not let in.</param>
/// <param name="Payload">Whatever else it said.</param>
/// <param name="AccessToken">Proves to the server that the gatekeeper let the game in.</param>
public sealed record GateKeeperResponse(ErrorCodes Code, string Server, JSONHashtable? Payload, string? AccessToken = null);
