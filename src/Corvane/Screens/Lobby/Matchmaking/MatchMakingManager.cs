using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Localisation;
using Corvane.Platform;
using Corvane.Race.Net;
using Corvane.Screens.Developer;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Screens.Lobby;

/// <summary>Asks the state server for a race against others, and takes the wish back.</summary>
public static class MatchMakingManager
{
    /// <summary>By this number the server knows the search again; 0 begins a new one.</summary>
    public static int CachedMatchmakingToken { get; set; }

    /// <summary>Whether a race against others is being sought.</summary>
    public static bool AwaitingMatch { get; set; }

    /// <summary>Whether somebody looks into searches. The server is asked to say more about them then.</summary>
    public static bool Debug => DeveloperTools.AreOpen;

    private static int ApiVersion => int.Parse(MasterManifest.ApiHashes.RaceserverApi, CultureInfo.InvariantCulture);

    /// <summary>Puts the player in the queue, or asks how far it has come. The callback gets null when nobody answered.</summary>
    public static void QueryMatchmakingStatus(Action<Result?> callback, MatchmakingMetadata metadata)
    {
        string name = PlayerStateManager.Instance!.LocalPlayerState.PlayerName;
        var request = new StartRaceRequest
        {
            Debug = Debug,
            Pings = ServerLatency.Instance.OrNull()?.Pings ?? [],
            ApiVersion = ApiVersion,
            ClientVersion = MasterManifest.VersionNumber,
            MatchmakingToken = CachedMatchmakingToken,
            PlayerName = name == StringTable.GetString(Strings.LABEL_GENERIC_NAME_YOU) ? "" : name,
            RaceMode = metadata.RaceMode,
            LeaderboardUniqueId = metadata.LeaderboardUniqueId,
            GameplayModifiers = metadata.GameplayModifiers is { Length: > 0 } modifiers ? modifiers : null,
        };
        RESTQueue.PostWithAuthorization(Endpoints.RaceStart, request, RESTDispatch.CreateBinaryResponseHandler((_, result) => callback(result)));
    }

    /// <summary>
    /// Takes the player out of the queue. The callback hears whether the player is free: not when the server has found a race already.
    /// A server that does not answer holds nobody.
    /// </summary>
    public static void CancelMatchmaking(Action<bool> callback) => RESTQueue.PostWithAuthorization(
        Endpoints.RaceCancel,
        new CancelRaceRequest { ApiVersion = ApiVersion },
        RESTDispatch.CreateBinaryResponseHandler((_, result) => callback(result?.Error is null)));
}
