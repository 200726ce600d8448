namespace Corvane.Screens.Lobby;

/// <summary>For developers: the room that the player is in, as the game knows it. A slash stands for none.</summary>
internal sealed class PrivateRaceDebug(PrivateRaceCache cache)
{
    private const string None = "/";

    public string CurrentLobbyCode => cache.Lobby?.Code ?? None;

    public string CurrentRaceMode => cache.Lobby is { } room ? $"{room.Race.Mode}" : None;

    public string CurrentRaceBalance => cache.Lobby is not { } room ? None : room.Race.Balance > 0 ? "Active" : "Inactive";

    public string CurrentGameplayModifier => cache.Lobby?.Race.GameplayModifiers is [not 0 and var rule, ..] ? $"{rule}" : None;

    public void Report(IDictionary<string, string> diagnostics) => diagnostics["Private Lobby"] = $"{CurrentLobbyCode} {CurrentRaceMode}, balance {CurrentRaceBalance}, {CurrentGameplayModifier}";
}
