using Microsoft.AspNetCore.Http;
using Protocol;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>Leads from the path of a call to the rule that answers it.</summary>
internal static class RuleTable
{
    private static readonly Dictionary<string, Func<Call, byte[], Result>> s_rules = new()
    {
        ["/AccountLinkCode"] = Answers<LinkCodeRequest>(AccountRules.IssueLinkCode),
        ["/PlayerGetUpdates"] = Answers<GetUpdatesRequest>(UpdateRules.GetUpdates),
        ["/PlayerAckUpdates"] = Answers<AckUpdatesRequest>(UpdateRules.Acknowledge),
        ["/PlayerStateRefresh"] = Answers<PlayerStateRefreshRequest>(UpdateRules.Refresh),
        ["/PlayerProfile"] = Answers<PlayerProfileRequest>(UpdateRules.ShowProfile),
        ["/PlayerRename"] = Changes<PlayerRenameRequest>(UpdateTypes.RenamePlayer, NameRule.Rename),
        ["/PlayerSetFlag"] = Changes<SetFlagRequest>(UpdateTypes.SetFlag, SettingsRules.SetFlag),
        ["/PlayerSetLegalData"] = Changes<SetLegalDataRequest>(UpdateTypes.SetLegalData, SettingsRules.SetLegalData),
        ["/PlayerSetAnalyticsConsentData"] = Changes<SetAnalyticsConsentDataRequest>(UpdateTypes.SetAnalyticsConsentData, SettingsRules.SetAnalyticsConsent),
        ["/PlayerSetAnalyticsSessionData"] = Changes<SetAnalyticsSessionDataRequest>(UpdateTypes.SetAnalyticsSessionData, SettingsRules.SetAnalyticsSession),
        ["/PlayerNotificationSettings"] = Answers<NotificationSettingsRequest>(SettingsRules.SetNotifications),
        ["/FTUESetFTUEPhasesComplete"] = Changes<SetFTUEPhasesComplete>(UpdateTypes.FTUE, SettingsRules.CompleteLessons),
        ["/DebugCancelFTUE"] = Changes<PlayerStateRefreshRequest>(UpdateTypes.FTUE, (call, _) => SettingsRules.CompleteAllLessons(call)),
        ["/PlayerMarkClientNotificationsSeen"] = Changes<MarkClientNotificationsSeenRequest>(UpdateTypes.ClientNotificationsMarkedSeen, SettingsRules.MarkSeen),
        ["/CardsSetCharacterLoadouts"] = Changes<SetCharacterLoadouts>(UpdateTypes.UpdateCharacterLoadout, LoadoutRules.SetDrivers),
        ["/CardsSetGlimletLoadouts"] = Changes<SetGlimletLoadouts>(UpdateTypes.UpdateGlimletLoadout, LoadoutRules.SetPowerUps),
        ["/CardsSelectCharacterCarParts"] = Changes<SelectCharacterCarPartsRequest>(UpdateTypes.UpdateCharacterCarParts, LoadoutRules.SelectParts),
        ["/ProfileLoadoutSetProfileLoadout"] = Changes<ProfileLoadoutSetProfileLoadout>(UpdateTypes.UpdateProfileLoadout, LoadoutRules.SetBanner),
        ["/CardsUpgradeCard"] = Changes<UpgradeCardRequest>(UpdateTypes.UpgradeCard, GrowthRules.UpgradeCard),
        ["/CharacterRankUp"] = Changes<RankUpCharacterRequest>(UpdateTypes.CharacterRankUp, GrowthRules.RankUp),
        ["/ChestsUnlockChest"] = Changes<UnlockChestRequest>(UpdateTypes.UnlockChest, ChestRules.Unlock),
        ["/ChestsFinishUnlockingChestWithBundle"] = Changes<FinishUnlockingChestWithBundleRequest>(UpdateTypes.FinishUnlockChest, ChestRules.Finish),
        ["/ChestsOpenChest"] = Changes<OpenChestRequest>(UpdateTypes.OpenChest, ChestRules.Open),
        ["/ChestsDebugForceOpenChest"] = Changes<OpenChestRequest>(UpdateTypes.OpenChest, ChestRules.Open),
        ["/QuestCollect"] = Changes<CollectQuestRequest>(UpdateTypes.QuestCollection, QuestRules.Collect),
        ["/QuestNew"] = Changes<NewQuestRequest>(UpdateTypes.QuestAssignment, QuestRules.Renew),
        ["/QuestDismiss"] = Changes<DismissQuestRequest>(UpdateTypes.QuestDismiss, QuestRules.Dismiss),
        ["/ClaimGift"] = Changes<ClaimGiftRequest>(UpdateTypes.FreeGiftClaimed, GiftRules.Claim),
        ["/StorePurchaseBundle"] = Changes<PurchaseBundleRequest>(UpdateTypes.BundlePurchase, StoreRules.Purchase),
        ["/EventEnrolCustom"] = Changes<EventCustomEnrol>(UpdateTypes.EventsEnrol, EventRules.Enrol),
        ["/EventRewardClaim"] = Changes<EventRewardClaim>(UpdateTypes.EventsClaim, EventRules.Claim),
        ["/EventGetMetadata"] = Answers<EventGetMetadataRequest>(EventRules.ShowTotals),
        // Whatever time has changed is there before a rule is asked.
        ["/EventSync"] = Changes<PlayerStateRefreshRequest>(UpdateTypes.EventsSync, (_, _) => { }),
        ["/SeasonRefresh"] = With(
            Changes<RefreshSeasonRequest>(UpdateTypes.SeasonRefresh, (_, _) => { }), (call, result) => result.SeasonSchedules = SeasonRules.Schedules(call)),
        ["/RaceStart"] = Answers<StartRaceRequest>(RaceRules.Search),
        ["/RaceCancel"] = Answers<CancelRaceRequest>(RaceRules.Cancel),
        ["/PrivateRaceCreateLobby"] = Answers<CreatePrivateLobbyRequest>(LobbyRules.Create),
        ["/PrivateRaceJoinLobby"] = Answers<JoinPrivateLobbyRequest>(LobbyRules.Join),
        ["/PrivateRaceUpdateRaceSetup"] = Answers<UpdatePrivateLobbyRaceSetupRequest>(LobbyRules.SetRace),
        ["/PrivateRaceUpdatePlayerSetup"] = Answers<UpdatePrivateLobbyPlayerSetupRequest>(LobbyRules.SetPlayer),
        ["/PrivateRaceReadyToRace"] = Answers<ReadyForPrivateRaceRequest>(LobbyRules.SetReady),
        ["/PrivateRaceQueueRace"] = Answers<PrivateLobbyRequest>(LobbyRules.QueueRace),
        ["/PrivateRaceAcknowledgeRace"] = Answers<AcknowledgePrivateRaceRequest>(LobbyRules.AcknowledgeRace),
        ["/PrivateRaceFinishRace"] = Answers<PrivateLobbyRequest>(LobbyRules.FinishRace),
        ["/PrivateRaceRematch"] = Answers<RematchPrivateRaceRequest>(LobbyRules.Rematch),
        ["/PrivateRacePollLobby"] = Answers<PrivateLobbyRequest>(LobbyRules.Poll),
        ["/PrivateRaceFetchPlayerDetails"] = Answers<FetchPrivateLobbyPlayerDetailsRequest>(LobbyRules.ShowPlayers),
        ["/PrivateRaceKickPlayer"] = Answers<KickPlayerFromPrivateLobbyRequest>(LobbyRules.Kick),
        ["/PrivateRaceLeaveLobby"] = Answers<PrivateLobbyRequest>(LobbyRules.Leave),
        ["/LeaderboardGetLeaderboardSuffix"] = Answers<AppleLeaderboardGetLeaderboardSuffixRequest>(
            (_, _) => new Result { AppleLeaderboardGetLeaderboardSuffixResult = new AppleLeaderboardGetLeaderboardSuffixResult { Suffix = "" } }),
        ["/LeaderboardGetMetadata"] = Answers<AppleLeaderboardGetMetadataRequest>(BoardRules.Describe),
        ["/LeaderboardGetPlayerData"] = Answers<AppleLeaderboardGetPlayerDataRequest>(BoardRules.ShowPlayer),
        ["/LeaderboardSetCurrentLeaderboard2"] = Answers<AppleLeaderboardSetCurrentLeaderboardRequest>(BoardRules.Visit),
        ["/LeaderboardsGetCurrentReward"] = Answers<AppleLeaderboardGetCurrentRewardRequest>(BoardRules.ShowReward),
        ["/LeaderboardsCollectReward2"] = Changes<AppleLeaderboardCollectRewardRequest>(UpdateTypes.AppleLeaderboardCollectReward, BoardRules.Collect),
    };

    public static Func<Call, byte[], Result>? Find(string path) => s_rules.GetValueOrDefault(path);

    /// <summary>A rule that answers with a result of its own.</summary>
    private static Func<Call, byte[], Result> Answers<T>(Func<Call, T, Result> rule) where T : Message<T>, new() => (call, body) => rule(call, Decode<T>(body));

    /// <summary>A rule that changes the player's state. The game learns of it by an update of this type, even if nothing is new.</summary>
    private static Func<Call, byte[], Result> Changes<T>(UpdateTypes type, Action<Call, T> rule) where T : Message<T>, new() => (call, body) =>
    {
        T request = Decode<T>(body);
        var change = new StateChange(call.Account);
        try
        {
            rule(call, request);
        }
        catch
        {
            change.Undo();
            throw;
        }
        change.Finish(type, call.Now, evenIfEmpty: true);
        call.IsBinding = true;
        return UpdateRules.AllUnseen(call);
    };

    /// <summary>A rule whose answer says something more.</summary>
    private static Func<Call, byte[], Result> With(Func<Call, byte[], Result> rule, Action<Call, Result> complete) => (call, body) =>
    {
        Result result = rule(call, body);
        complete(call, result);
        return result;
    };

    /// <summary>Reads a request; one that makes no sense is refused.</summary>
    public static T Decode<T>(byte[] body) where T : Message<T>, new()
    {
        try
        {
            return Message<T>.decode(body);
        }
        catch (IndexOutOfRangeException damage)
        {
            throw new BadHttpRequestException($"Not a {typeof(T).Name}", damage);
        }
    }
}
