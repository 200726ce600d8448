using Protocol;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Tests;

/// <summary>A player to whom nothing is due and who has nothing to spend asks for everything that a game can ask for.</summary>
public sealed class CheatingTests : IAsyncLifetime
{
    private const int Tries = 60;

    /// <summary>What each call takes.</summary>
    private static readonly Dictionary<string, Type> s_requests = new()
    {
        ["/AccountLink"] = typeof(LinkAccountRequest),
        ["/AccountLinkCode"] = typeof(LinkCodeRequest),
        ["/AccountRegisterDeviceAccount"] = typeof(RegisterDeviceAccountRequest),
        ["/CardsSelectCharacterCarParts"] = typeof(SelectCharacterCarPartsRequest),
        ["/CardsSetCharacterLoadouts"] = typeof(SetCharacterLoadouts),
        ["/CardsSetGlimletLoadouts"] = typeof(SetGlimletLoadouts),
        ["/CardsUpgradeCard"] = typeof(UpgradeCardRequest),
        ["/CharacterRankUp"] = typeof(RankUpCharacterRequest),
        ["/ChestsDebugForceOpenChest"] = typeof(OpenChestRequest),
        ["/ChestsFinishUnlockingChestWithBundle"] = typeof(FinishUnlockingChestWithBundleRequest),
        ["/ChestsOpenChest"] = typeof(OpenChestRequest),
        ["/ChestsUnlockChest"] = typeof(UnlockChestRequest),
        ["/ClaimGift"] = typeof(ClaimGiftRequest),
        ["/EventEnrolCustom"] = typeof(EventCustomEnrol),
        ["/EventGetMetadata"] = typeof(EventGetMetadataRequest),
        ["/EventRewardClaim"] = typeof(EventRewardClaim),
        ["/FTUESetFTUEPhasesComplete"] = typeof(SetFTUEPhasesComplete),
        ["/LeaderboardGetLeaderboardSuffix"] = typeof(AppleLeaderboardGetLeaderboardSuffixRequest),
        ["/PlayerAckUpdates"] = typeof(AckUpdatesRequest),
        ["/PlayerGetUpdates"] = typeof(GetUpdatesRequest),
        ["/PlayerMarkClientNotificationsSeen"] = typeof(MarkClientNotificationsSeenRequest),
        ["/PlayerNotificationSettings"] = typeof(NotificationSettingsRequest),
        ["/PlayerProfile"] = typeof(PlayerProfileRequest),
        ["/PlayerRename"] = typeof(PlayerRenameRequest),
        ["/PlayerSetAnalyticsConsentData"] = typeof(SetAnalyticsConsentDataRequest),
        ["/PlayerSetAnalyticsSessionData"] = typeof(SetAnalyticsSessionDataRequest),
        ["/PlayerSetFlag"] = typeof(SetFlagRequest),
        ["/PlayerSetLegalData"] = typeof(SetLegalDataRequest),
        ["/ProfileLoadoutSetProfileLoadout"] = typeof(ProfileLoadoutSetProfileLoadout),
        ["/QuestCollect"] = typeof(CollectQuestRequest),
        ["/QuestDismiss"] = typeof(DismissQuestRequest),
        ["/QuestNew"] = typeof(NewQuestRequest),
        ["/RaceCancel"] = typeof(CancelRaceRequest),
        ["/RaceStart"] = typeof(StartRaceRequest),
        ["/SeasonRefresh"] = typeof(RefreshSeasonRequest),
        ["/StorePurchaseBundle"] = typeof(PurchaseBundleRequest),
    };

    private readonly TemporaryFolder m_folder = new();
    private GameServer m_server = null!;

    public async ValueTask InitializeAsync()
    {
        m_server = await GameServer.Start(m_folder.Path, seed: 1);
        m_server.Clock.Stop();                                              // nothing becomes due meanwhile, such as the gift of a new day
    }

    public async ValueTask DisposeAsync()
    {
        await m_server.DisposeAsync();
        m_folder.Dispose();
    }

    [Fact]
    public async Task No_call_makes_anybody_richer_or_touches_another_player()
    {
        using Visitor anna = await Visitor.Enter(m_server), berta = await Visitor.Enter(m_server, "another device");
        Account cheat = m_server.Accounts.Find(anna.AccountId)!;
        TakeWhatIsDue(cheat.State);
        byte[] others = berta.State.encode();
        string before = Tell(cheat.State);
        var guess = new Guess(m_server.Game.Definitions, anna, berta);
        foreach (string path in m_server.Game.Definitions.Endpoints!.Select(one => one!.Path!).Except(["/accounts/login", "/AccountDelete"]))
        {
            for (int i = 0; i < Tries; i++)
            {
                // calls without a request of their own take an empty one
                var request = (EncodableMessage)guess.Make(s_requests.GetValueOrDefault(path, typeof(PlayerStateRefreshRequest)));
                await anna.Ask(path, request);
                Assert.True(before == Tell(cheat.State), $"{path} {Convert.ToHexString(request.encode())}\n{before}\n{Tell(cheat.State)}");
            }
        }
        Assert.Equal(others, berta.State.encode());
    }

    private static void TakeWhatIsDue(PlayerState state)
    {
        Array.ForEach(state.Resources!, resource => resource!.Amount = resource.Type == Resources.Level ? resource.Amount : 0);
        Array.ForEach([.. state.Chests!.Where(chest => chest!.Type != ChestOrigin.Free)], chest => (chest!.Status, chest.UnlockedCount) = (ChestStatus.Inactive, 0));
        Array.ForEach(state.FreeGifts!, gift => gift!.CycleScore = int.MaxValue / 2);
    }

    /// <summary>All that a player has won.</summary>
    private static string Tell(PlayerState state) => string.Join('\n', [
        string.Join(' ', state.Resources!.Where(one => one!.Amount != 0).Select(one => $"{one!.Type}:{one.Amount}")),
        string.Join(' ', state.Chests!.Where(one => one!.Status != ChestStatus.Inactive).Select(one => $"{one!.Type}:{one.Status}")),
        string.Join(' ', state.Glimlets!.Select(one => $"{one!.Type}:{string.Join('/', one.Stashes!.Select(stash => $"{stash!.Level}.{stash.Amount}"))}")),
        string.Join(' ', state.Characters!.Select(one => $"{one!.Type}:{one.Rank?.Level}.{one.Rank?.Xp}")),
        $"{state.CarParts?.Length} parts, {state.ProfileItems?.Length} items, {state.Tier}",
    ]);
}
