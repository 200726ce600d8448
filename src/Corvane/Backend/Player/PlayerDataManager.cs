using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Data.Progress;
using Corvane.Localisation;
using Corvane.Platform;
using Protocol;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Backend.Player;

/// <summary>Knows the way through the player's levels, and sends what concerns the player's account as a whole.</summary>
public static class PlayerDataManager
{
    /// <summary>The highest level: nothing leads on from it.</summary>
    public static int MaxPlayerLevel => PlayerLevelDefinition.GetAll().Where(level => level.RequiredXPToLevelUp == 0).Max(level => (int?)level.Level) ?? 0;

    private static LocalPlayerState? Player => PlayerStateManager.Instance.OrNull()?.LocalPlayerState;

    public static int GetPlayerLevel() => Player?.GetResourceAmount(Tarvo.Enums.Resources.Level) ?? 0;

    public static PlayerLevelDefinition? GetLevelDefinition(int level) => PlayerLevelDefinition.Get(level);

    /// <summary>The experience that leads on from the player's level.</summary>
    public static int GetRequiredXPToLevelUp() => GetRequiredXPToLevelUpFromLevel(GetPlayerLevel());

    /// <summary>The experience that leads on from a level; none is needed before the first.</summary>
    public static int GetRequiredXPToLevelUpFromLevel(int level) => level < 1 ? 0 : GetLevelDefinition(level)?.RequiredXPToLevelUp ?? 0;

    /// <summary>The experience that leads to a level from the one below.</summary>
    public static int GetRequiredXPForLevel(int level) => GetRequiredXPToLevelUpFromLevel(level - 1);

    /// <summary>The experience that leads to a level from the very beginning.</summary>
    public static int GetXPRequiredForLevelFromZero(int level) => PlayerLevelDefinition.GetAll().Where(below => below.Level < level).Sum(below => below.RequiredXPToLevelUp);

    /// <summary>How far a level is on the way to the last one, from 0 to 1.</summary>
    public static float NormalizedLevelProgress(int level) => PlayerLevelDefinition.GetAll().Count() is > 0 and var count ? Math.Clamp((float)level / count, 0, 1) : 0;

    /// <summary>Keeps the player's age and what the player has agreed to. The callback hears whether that worked, as with everything below.</summary>
    public static void SetLegalData(SetLegalDataRequest data, Action<bool>? callback = null) => Post(Endpoints.PlayerSetLegalData, data, callback);

    public static void SetAnalyticsConsentData(AnalyticsConsentState consentState, Action<bool>? callback = null) =>
        Post(Endpoints.PlayerSetAnalyticsConsentData, new SetAnalyticsConsentDataRequest { ConsentState = consentState }, callback);

    public static void SetAnalyticsSessionData(int bootCount, string sessionId, Action<bool>? callback = null) =>
        Post(Endpoints.PlayerSetAnalyticsSessionData, new SetAnalyticsSessionDataRequest { BootCount = bootCount, SessionId = sessionId }, callback);

    /// <summary>Notes that the player has done something or not, unless that is known.</summary>
    public static void SetFlag(Flags flag, bool value)
    {
        if (Player?.GetFlagState(flag).Value != value)
        {
            Post(Endpoints.PlayerSetFlag, new SetFlagRequest { Flag = flag, Value = value }, null);
        }
    }

    /// <summary>Asks for what others may see of a player. The callback gets null when there is no such player, or no server.</summary>
    public static void RequestProfile(long accountId, Action<PlayerProfileResult?> callback) =>
        Ask(Endpoints.PlayerProfile, new PlayerProfileRequest { AccountId = accountId }, result => callback(result?.PlayerProfileResult));

    /// <summary>Asks for the whole state of the local player. The callback gets null when it does not come.</summary>
    public static void RequestPlayerStateRefresh(Action<PlayerStateRefreshResult?> callback) =>
        Ask(Endpoints.PlayerStateRefresh, new PlayerStateRefreshRequest(), result => callback(result?.PlayerStateRefreshResult));

    /// <summary>
    /// Renames the player, here and in the account with which the player is signed in. The callback hears whether that worked, and otherwise why not: the name
    /// does not fit, it belongs to an account that cannot be changed from here, or the server refuses it. A server that cannot be asked hears of it with the next race.
    /// </summary>
    public static void SetPlayerName(string newName, Action<bool, Strings> onResult)
    {
        if (newName == Player?.PlayerName)
        {
            onResult(true, 0);
        }
        else if (!GlobalSettingsManager.Names.Fits(newName))
        {
            onResult(false, Strings.LABEL_ERROR_PLAYER_NAME_TOO_SHORT);
        }
        else if (Player is not { } player || !QXDeviceAccount.Rename(newName))
        {
            onResult(false, Strings.LABEL_ERROR_PLAYER_NAME_SIGNED_IN);
        }
        else
        {
            (string oldName, DateTime oldTime) = (player.PlayerName, player.LastNameSetTime);
            bool isFirst = oldName == StringTable.GetString(Strings.LABEL_GENERIC_NAME_YOU);
            Rename(player, newName, isFirst ? oldTime : ServerTime.CurrentTime);        // a slip in the first name can be put right at once
            if (!EndpointManager.Has(Endpoints.PlayerRename))
            {
                onResult(true, 0);
                return;
            }
            RESTQueue.PostWithAuthorization(Endpoints.PlayerRename, new PlayerRenameRequest { PlayerName = newName }, RESTDispatch.CreateBinaryResponseHandler((_, result) =>
            {
                bool isRefused = result?.Error is not null;
                if (isRefused && QXDeviceAccount.Rename(oldName))
                {
                    Rename(player, oldName, oldTime);
                }
                onResult(!isRefused, isRefused ? Strings.TITLE_ERROR_GENERIC : 0);
            }));
        }
    }

    private static void Rename(LocalPlayerState player, string name, DateTime time)
    {
        player.Rename(name, time);
        PlayerStateFile.Save(player);
        PlayerStateManager.Instance.OrNull()?.LocalPlayerStateUpdated.Invoke(player);
    }

    private static void Post(Endpoints endpoint, EncodableMessage request, Action<bool>? callback) => Ask(endpoint, request, result => callback?.Invoke(result is not null));

    /// <summary>Gives the answer, or null when there was none or it was a refusal.</summary>
    private static void Ask(Endpoints endpoint, EncodableMessage request, Action<Result?> callback) => RESTQueue.PostWithAuthorization(
        endpoint, request, RESTDispatch.CreateBinaryResponseHandler((status, result) => callback(status == RequestBehaviour.Status.Success && result?.Error is null ? result : null)));
}
