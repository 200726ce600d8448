using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Data.LiveEvents;
using Corvane.Data.Rewards;
using Corvane.Meta.Economy;
using Corvane.Meta.Leaderboards;
using Corvane.Meta.LiveEvents;
using Corvane.Meta.Progress;
using Corvane.Meta.Roster;
using Corvane.Platform.Leaderboards;
using Corvane.Race.Net;
using Corvane.Screens.App;
using Corvane.Screens.Chests;
using Corvane.Screens.Developer;
using Corvane.Screens.Events;
using Corvane.Screens.Garage;
using Corvane.Screens.Leaderboards;
using Corvane.Screens.Lobby;
using Corvane.Screens.Profile;
using Corvane.Screens.Quests;
using Corvane.Screens.Race;
using Corvane.Screens.Seasons;
using Corvane.Screens.Store;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Quillon;
using StateServerApi;
using Tarvo.Enums;
using Chest = StateServerApi.Chest;
using EventReward = StateServerApi.EventReward;
using PlayerEventState = StateServerApi.PlayerEventState;
using QuestState = StateServerApi.QuestState;
using Resource = StateServerApi.Resource;

namespace Pictures;

/// <summary>A player who has won something, and what pages need that cannot be opened without parameters.</summary>
internal static class Examples
{
    private static readonly Dictionary<string, Func<GuiPageParameters>> s_parameters = new()
    {
        ["bundle_opening"] = () =>
        {
            var parameters = new ContentOpeningPageParameters();
            parameters.TakeAnswer(new ContentReceived(OpenBox()));
            return parameters;
        },
        ["character_reward_alert"] = () => new CharacterRewardAlertDialogParameters(Characters.Kestra),
        ["confirmation"] = () => new ConfirmationDialogParameters { BodyText = "Leave the room? The others race on without you.", ConfirmCallback = static () => { }, DeclineCallback = static () => { } },
        ["race_reward"] = () => new RaceRewardPageParameters
        {
            Character = Characters.Zephro,
            Position = 0,
            Rings = 14,
            Before = new PlayerProgress(1318, 12_480, 14, 120),
            After = new PlayerProgress(1348, 12_534, 14, 150),
            VictoryChestSlot = ChestOrigin.VictorySlot0,
            IsRowFull = false,
        },
        ["player_level_up"] = () => new LevelUpDialogParameters(12, 13),
        ["tier_unlocked"] = () => new TierUnlockedDialogParameters(TierDefinition.Get(Tiers.Tier3)!),
        ["event_reward"] = () => new EventRewardDialogParameters(TakePart()),
        ["event_entry"] = () => new EventEntryDialogParameters(TakePart()),
        ["event_info"] = () => new EventDetailsDialogParameters(TakePart()),
        ["season_end_warning"] = () => new SeasonEndSoonDialogParameters(static () => { }),
        ["season_progress"] = () => new SeasonInfoDialogParameters(SeasonManager.CurrentSeason),
        ["season_reward"] = () => new SeasonRewardDropOverlayParameters(isUpgrade: true, ChestType.SeasonChestLevel3, ChestType.SeasonChestLevel4),
        ["tier_details"] = () => new TierDetailsDialogParameters(TierDefinition.Get(Tiers.Tier5)!),
        ["auto_chest_opening"] = () => new ChestInfoDialogParameters(ChestOrigin.VictorySlot0),
        ["confirm_purchase"] = () => new ConfirmPurchaseDialogParameters(StoreBundles.StoreChestGlimletS),
        ["quest_refresh"] = () => new QuestRefreshDialogParameters(QuestsManager.GetQuest(QuestSlot.Slot2)!),
        ["car_parts"] = () => new CarPartsSelectParameters(Characters.Zephro),
        ["team_info"] = () => new DriverInfoPageParameters(Characters.Kestra),
        ["glimlet_info_page"] = () => new UpgradeGlimletDialogParameters(Glimlet.ProjectileBomb),
        ["power_up_upgrade"] = () => new UpgradeGlimletCompleteOverlayParameters(Glimlet.ProjectileBomb, GlimletManager.GetGlimletState(Glimlet.ProjectileBomb).Glimlet.Level - 1, static () => { }),
        ["analytics_consent"] = () => new AnalyticsConsentPageParameters(static () => { }, static () => { }),
        ["consent"] = () => new ConsentDialogParameters(static () => { }, static () => { }),
        ["conflict_resolution"] = () => new AccountConflictDialogParameters(PlayerStateManager.Instance!.LocalPlayerState, PlayerStateManager.Instance.LocalPlayerState),
        ["save_progress"] = () => new SaveProgressDialogParameters(null),
        ["update_game"] = () => new UpdateGameDialogParameters("48129"),
        ["general_information"] = Ask,
        ["error"] = Ask,
        ["matchmaking"] = () => new MatchmakingPageParameters(RaceMode.Team2P),
        ["legal"] = () => new DialogLegalParameters(LegalDocumentType.TermsOfUse),
        ["leaderboard_reward"] = () => new LeaderboardRewardDialogParameters(LeaderboardIdentifier.TimeTrial, new LeaderboardRewardData(
            StoreBundles.LeaderboardTimeTrial3,
            new Leaderboard("grp.TimeTrial", "Time trial", LeaderboardType.Recurring, "week", new DateTime(2026, 12, 14, 0, 0, 0, DateTimeKind.Utc), new DateTime(2026, 12, 21, 0, 0, 0, DateTimeKind.Utc), 604_800),
            new LeaderboardEntry("", "Mika", Characters.Zephro, 214, 11_304),
            401)),
        ["location"] = () => new LocationSelectionDialogParameters(static _ => { }),
        ["debug_device_account_id"] = () => new DebugDialogDeviceAccountParameters("Account", static _ => { }),
        ["chest_info"] = () => new ChestInfoDialogParameters(ChestOrigin.VictorySlot0),
    };

    /// <summary>What a page is opened with; null for those that need nothing.</summary>
    public static GuiPageParameters? For(string page) => s_parameters.TryGetValue(page, out Func<GuiPageParameters>? make) ? make() : null;

    /// <summary>Gives the player boxes and quests in all states, coins, trophies and a level.</summary>
    /// <returns>What was given, for a server that must know it.</returns>
    public static PlayerStateDelta Equip()
    {
        var given = new PlayerStateDelta
        {
            Resources = [new Resource { Type = Tarvo.Enums.Resources.SoftCurrencyA, Amount = 12_480 }, new Resource { Type = Tarvo.Enums.Resources.HardCurrencyA, Amount = 245 }, new Resource { Type = Tarvo.Enums.Resources.Trophies, Amount = 1348 }, new Resource { Type = Tarvo.Enums.Resources.Level, Amount = 14 }, new Resource { Type = Tarvo.Enums.Resources.XP, Amount = 114 }],
            Tier = Tiers.Tier5,
            Characters = [new PlayerCharacter { Type = Characters.Kestra, Rank = new StateServerApi.CharacterRank { Level = 6, Xp = 260 } }, new PlayerCharacter { Type = Characters.Zephro, Rank = new StateServerApi.CharacterRank { Xp = 39 } }, new PlayerCharacter { Type = Characters.Pimblet, Rank = new StateServerApi.CharacterRank { Xp = 39 } }],
            Glimlets = [Cards(Glimlet.ProjectileBomb, 4, 15)],
            Quests =
            [
                QuestIn(QuestSlot.Slot1, Quests.VeryEasyUsesOrange, QuestStatus.Complete, 100), QuestIn(QuestSlot.Slot2, Quests.CapsulesCollected, QuestStatus.InProgress, 18),
                QuestIn(QuestSlot.Slot3, Quests.Perfects, QuestStatus.InProgress, 1), QuestIn(QuestSlot.Slot4, Quests.Races, QuestStatus.Unlocking, 0),
            ],
            Chests =
            [
                BoxIn(ChestOrigin.VictorySlot0, ChestCategory.Gold, ChestStatus.Unlocked),
                BoxIn(ChestOrigin.VictorySlot1, ChestCategory.Platinum, ChestStatus.Unlocking),
                BoxIn(ChestOrigin.VictorySlot2, ChestCategory.Silver, ChestStatus.Locked),
            ],
        };
        Change(UpdateTypes.OpenChest, given);
        return given;
    }

    public static void ShowToasts()
    {
        FeedbackMessageDispatcher.GenerateAttackFeedbackMessage(FeedbackMessageTypes.LocalAttacksSelf, Characters.Zephro, Team.TeamA, Characters.Zephro, Team.TeamA, Glimlet.ProjectileBomb, didBreakShield: false);
        FeedbackMessageDispatcher.GenerateAttackFeedbackMessage(FeedbackMessageTypes.NetworkAttacksLocal, Characters.Bulmo, Team.TeamB, Characters.Kestra, Team.TeamA, Glimlet.ProjectileLaser, didBreakShield: true);
        FeedbackMessageDispatcher.GenerateCharacterFeedbackMessage(Characters.Flimmo, Team.TeamA, "Right behind you!");
        FeedbackMessageDispatcher.GenerateCharacterFeedbackMessage(Characters.Kestra, Characters.Zephro, Team.TeamA, "For you!");
        FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage("Code copied", pushMessageToFront: false);
        FeedbackMessageDispatcher.GenerateProgressFeedbackMessage(new ProgressFeedbackMessage(FeedbackMessageTypes.QuestProgress)
        {
            Title = "Collect 200 rings",
            Icon = Engine.Resources.Load<Engine.Sprite>("resource_ring"),
            Before = 98,
            After = 131,
            Requirement = 200,
        });
        FeedbackMessageDispatcher.GenerateQuestRefreshedFeedbackMessage();
        FeedbackMessageDispatcher.GenerateFreeGiftRefreshedFeedbackMessage();
    }

    /// <summary>An event in which two steps are reached.</summary>
    private static EventInstance TakePart()
    {
        const string Id = "example";
        EventDefinition definition = EventDefinition.GetAll().First(one => one.AllEventEffects.Any(effect => effect.Type == EventEffectTypes.GameplayModifier));
        IEnumerable<EventReward> rewards = RewardScheduleDefinition.Get(definition.AllEventEffects[0].RewardSchedule).Take(2)
            .Select(step => new EventReward { RewardId = step.RewardId, StoreBundleId = step.Reward, Requirement = step.Requirement, EffectType = EventEffectTypes.Progress });
        long now = TimeUtils.ToUnixTimeMs(Corvane.Backend.ServerTime.CurrentTime);
        Change(UpdateTypes.EventsEnrol, new PlayerStateDelta
        {
            Events = [new PlayerEventState { Type = Id, EventId = Id, Event = definition.EventType, Status = EventStatusPlayer.Active, Score = 132, Start = now - 3_600_000, End = now + 108_000_000, Rewards = [.. rewards] }],
        });
        return new EventInstance(Id, definition);
    }

    private static DialogGeneralInformationParameters Ask() => new() { m_title = "Leave the game?", m_positiveButtonLabel = "Yes", m_negativeButtonLabel = "No" };

    private static QuestState QuestIn(QuestSlot place, Quests quest, QuestStatus status, int progress) => new()
    {
        Type = place,
        Quest = quest,
        QuestType = QuestType.Progress,
        Status = status,
        Progress = progress,
        UnlockTime = TimeUtils.ToUnixTimeMs(Corvane.Backend.ServerTime.CurrentTime + TimeSpan.FromMinutes(25)),
    };

    private static Chest BoxIn(ChestOrigin place, ChestCategory category, ChestStatus status) => new()
    {
        Type = place,
        Status = status,
        ChestCategory = category,
        ChestType = Corvane.Data.Chests.ChestDefinitions.GetChestTypeFromCategory(category, Tiers.Tier5),
        ChestBehaviour = ChestBehaviour.DetermineTypeOnAdd,
        UnlockedCount = status == ChestStatus.Unlocked ? 1 : 0,
        UnlockTime = TimeUtils.ToUnixTimeMs(Corvane.Backend.ServerTime.CurrentTime + TimeSpan.FromSeconds(220)),
    };

    private static PlayerStateUpdate OpenBox()
    {
        int emerald = (int)Corvane.Data.Chests.ChestDefinitions.GetChestTypeFromCategory(ChestCategory.Emerald, Tiers.Tier5);
        return Change(UpdateTypes.OpenChest, new PlayerStateDelta
        {
            Glimlets =
            [
                Cards(Glimlet.ProjectileRocket, 3, 12), Cards(Glimlet.BoostSpeed, 4, 19), Cards(Glimlet.ProjectileBomb, 3, 8),
                Cards(Glimlet.ProjectileQuake, 3, 5), Cards(Glimlet.ProjectileLightning, 1, 0),
            ],
            LastChest = new LastChest
            {
                Cards =
                [
                    new ChestCardTypes { Type = GachaCardType.SoftCurrencyA, Value = [Got((int)Tarvo.Enums.Resources.SoftCurrencyA, 210)] },
                    new ChestCardTypes { Type = GachaCardType.HardCurrencyA, Value = [Got((int)Tarvo.Enums.Resources.HardCurrencyA, 4)] },
                    new ChestCardTypes { Type = GachaCardType.XP, Value = [Got((int)Tarvo.Enums.Resources.XP, 15)] },
                    new ChestCardTypes
                    {
                        Type = GachaCardType.Glimlet,
                        Value = [Got((int)Glimlet.ProjectileRocket, 8), Got((int)Glimlet.BoostSpeed, 5), Got((int)Glimlet.ProjectileBomb, 5), Got((int)Glimlet.ProjectileQuake, 3), Got((int)Glimlet.ProjectileLightning, 1)],
                    },
                ],
            },
        });

        ChestCards Got(int what, int amount) => new() { Type = what, Value = amount, Source = emerald };
    }

    private static PlayerGlimlet Cards(Glimlet type, int level, int amount) =>
        new() { Type = type, Stashes = [new StateServerApi.PlayerStash { Type = GachaCardType.Glimlet, Level = level, Amount = amount, LevelIsSet = true, AmountIsSet = true }] };

    private static PlayerStateUpdate Change(UpdateTypes type, PlayerStateDelta delta)
    {
        var update = new PlayerStateUpdate { UpdateId = Guid.NewGuid().ToString(), UpdateType = type, Updates = [new PlayerStateUpdateOperation { Operation = UpdateOperations.Set, Delta = delta }] };
        PlayerStateManager.Instance!.LocalPlayerState.IngestUpdate(update);
        return update;
    }
}
