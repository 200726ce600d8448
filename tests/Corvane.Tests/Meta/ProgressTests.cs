using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Meta.Economy;
using Corvane.Meta.Profile;
using Corvane.Meta.Progress;
using Corvane.Platform.Metrics;
using Corvane.Screens.Home;
using Corvane.Ui.Feedback;
using Quillon;
using Server.Accounts;
using Server.Faults;
using Server.Rules;
using StateServerApi;
using Tarvo.Enums;
using PlayerState = StateServerApi.PlayerState;
using QuestState = Corvane.Backend.Player.QuestState;
using Resource = Tarvo.Enums.Resources;
using Season = Corvane.Meta.Progress.Season;

namespace Corvane.Tests;

/// <summary>How players get on: asked of the services, answered by the real server, seen in the player's state.</summary>
public sealed class ProgressTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();
    private readonly List<ProgressFeedbackMessage> m_told = [];

    private Account Account => m_game.Server.Accounts.Find(AccountManager.AccountId)!;

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void A_finished_quest_pays_once_and_its_place_has_a_new_one_when_the_time_has_come()
    {
        m_game.Change(state => (state.Quest(QuestSlot.Slot1).Status, state.Resource(Resource.Level).Amount) = (QuestStatus.Complete, 5));
        QuestStateSnapshotAndDelta changes = QuestsManager.Instance!.GetQuestStateChanges(QuestSlot.Slot1)!;
        Assert.Equal((QuestStatus.InProgress, QuestStatus.Complete, true), (changes.PreviousStatus, changes.Status, changes.ProgressDelta > 0));
        Assert.NotNull(Wait<ContentReceived?>(answer => QuestsManager.CollectQuest(QuestSlot.Slot1, answer)));
        Assert.Null(Wait<ContentReceived?>(answer => QuestsManager.CollectQuest(QuestSlot.Slot1, answer)));
        QuestState quest = QuestsManager.GetNextRefreshingQuest(includeExpiredQuests: false)!;
        Assert.Equal((QuestSlot.Slot1, QuestStatus.Unlocking), (quest.Slot, quest.Status));

        m_game.Server.Clock.Advance(TimeSpan.FromHours(2));
        ServerTime.RefreshServerTime();
        Assert.True(m_game.RunUntil(() => QuestsManager.GetQuest(QuestSlot.Slot1)!.Status == QuestStatus.InProgress));
        Assert.Null(QuestsManager.GetNextRefreshingQuest(includeExpiredQuests: true));
    }

    [Fact]
    public void A_quest_can_be_exchanged_once_in_a_while()
    {
        m_game.Change(state => state.Resource(Resource.SoftCurrencyA).Amount = state.Resource(Resource.HardCurrencyA).Amount = 1000);
        Quests before = QuestsManager.GetQuest(QuestSlot.Slot1)!.Quest;
        Assert.True(Wait<bool>(answer => QuestsManager.DismissQuest(QuestSlot.Slot1, answer)));
        Assert.NotEqual(before, QuestsManager.GetQuest(QuestSlot.Slot1)!.Quest);
        Assert.True(QuestsManager.QuestDismissResetTimeRemaining > TimeSpan.FromHours(1));
        Assert.False(Wait<bool>(answer => QuestsManager.DismissQuest(QuestSlot.Slot1, answer)));
    }

    [Fact]
    public void A_server_that_gives_no_new_quest_is_asked_again_later_and_later()
    {
        OnlineGame.BearFailures();
        for (int i = 0; i < 100; i++)
        {
            m_game.Server.Faults.Add("/QuestNew", Fault.Refused);
        }
        int refusals = 0;
        RESTDispatch.OnError += Count;
        try
        {
            m_game.Change(state => (state.Quest(QuestSlot.Slot1).Status, state.Quest(QuestSlot.Slot1).UnlockTime) = (QuestStatus.Unlocking, 1));
            double end = Time.UnscaledNow + 25;
            Assert.True(m_game.RunUntil(() => Time.UnscaledNow > end));
            Assert.Equal(2, refusals);
            m_game.Server.Faults.Clear();
            Assert.True(m_game.RunUntil(() => QuestsManager.GetQuest(QuestSlot.Slot1)!.Status == QuestStatus.InProgress));
        }
        finally
        {
            RESTDispatch.OnError -= Count;
        }

        void Count(RequestBehaviour.Status status, QXError? error) => refusals++;
    }

    [Fact]
    public void Without_a_server_nothing_is_collected_and_the_answer_comes_at_once()
    {
        RESTClient.SetRESTMode(RESTClient.RESTMode.Offline);
        Assert.Null(Wait<ContentReceived?>(answer => QuestsManager.CollectQuest(QuestSlot.Slot1, answer)));
        Assert.False(Wait<bool>(answer => QuestsManager.DismissQuest(QuestSlot.Slot1, answer)));
        Assert.False(Wait<bool>(answer => QuestsManager.RequestQuestRefresh(QuestSlot.Slot1, answer)));
    }

    [Fact]
    public void Experience_is_shown_level_by_level_and_only_when_the_screen_allows_it()
    {
        // home would decide by itself when levels may be seen
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<HomeNews>() != null));
        EngineObject.DestroyImmediate(Scenes.FindComponent<HomeNews>()!);
        bool isAllowed = true;
        PlayerXPManager.CanTriggerXPGainOrLevelUp = () => isAllowed;
        m_game.Change(state => (state.Resource(Resource.Level).Amount, state.Resource(Resource.XP).Amount) = (4, 10));
        PlayerXPManager experience = PlayerXPManager.Instance!;
        Assert.True(m_game.RunUntil(() => (experience.VisibleLevel, experience.VisibleXP) == (4, 10)));
        List<(int, int)> levels = [];
        isAllowed = false;
        PlayerXPManager.OnLevelUp = new FastAction<int, int>() + ((from, to) => levels.Add((from, to)));
        try
        {
            m_game.Change(state => state.Resource(Resource.XP).Amount = 20);
            m_game.Change(state => (state.Resource(Resource.Level).Amount, state.Resource(Resource.XP).Amount) = (6, 30));
            Assert.Equal((4, 10), (experience.VisibleLevel, experience.VisibleXP));
            isAllowed = true;
            Assert.True(m_game.RunUntil(() => experience.VisibleLevel == 4 && experience.VisibleXP > 10));
            m_game.Frames(45);
            Assert.Equal([(4, 5)], levels);                                 // a level does not wait for each race before it
            Assert.True(m_game.RunUntil(() => (experience.VisibleLevel, experience.VisibleXP) == (6, 30)));
            Assert.Equal([(4, 5), (5, 6)], levels);
        }
        finally
        {
            (PlayerXPManager.OnLevelUp, PlayerXPManager.CanTriggerXPGainOrLevelUp) = (null, null);
        }
    }

    [Fact]
    public void A_new_league_waits_to_be_shown_and_a_lost_one_does_not()
    {
        TiersSnapshotAndDelta change = TiersManager.Instance!.CurrentTierSnapshotAndDelta;
        Tiers low = TiersManager.SortedTiers[1].Tier, high = TiersManager.SortedTiers[3].Tier;
        m_game.Change(state => state.Tier = low);
        m_game.Change(state => state.Tier = high);
        Assert.Equal((low, high, 2, true), (change.CurrentTier, change.NewTier, change.TierDelta, change.Active));
        Assert.Equal((high, TiersManager.SortedTiers[4].Tier), (TiersManager.CurrentTier, TiersManager.NextTier));
        m_game.Change(state => state.Tier = low);
        Assert.Equal((-2, false), (change.TierDelta, change.Active));
    }

    [Fact]
    public void Leagues_begin_at_their_trophies()
    {
        foreach ((TierDefinition lower, TierDefinition higher) in TiersManager.SortedTiers.Zip(TiersManager.SortedTiers.Skip(1)))
        {
            Assert.Equal((lower.Tier, higher.Tier), (TiersManager.GetTierForTrophyAmount(higher.EntryTrophies - 1)!.Tier, TiersManager.GetTierForTrophyAmount(higher.EntryTrophies)!.Tier));
        }
        Assert.Equal(TiersManager.SortedTiers[0].Tier, TiersManager.GetTierForTrophyAmount(-5)!.Tier);
    }

    [Fact]
    public void A_season_counts_for_the_higher_leagues_until_its_end()
    {
        // the third season ends in an hour
        m_game.Server.Calendar = m_game.Server.Calendar with { Start = DateTimeOffset.FromUnixTimeMilliseconds(m_game.Server.Clock.Now).AddHours(1).AddDays(-3 * 28) };
        DataManager.UpdateSeasonSchedules(SeasonRules.Schedules(new Call(m_game.Server, Account)));
        TierDefinition lowest = SeasonManager.LowestSeasonTier!;
        Tiers below = TiersManager.SortedTiers[lowest.TierIndex - 1].Tier, farBelow = TiersManager.SortedTiers[lowest.TierIndex - 2].Tier;
        foreach ((Tiers tier, int progress, int score, CurrentSeasonState expected) in new[]
        {
            (farBelow, 0, 0, CurrentSeasonState.PreSeason),
            (below, 0, 0, CurrentSeasonState.Upsell),
            (below, 0, lowest.EntryTrophies, CurrentSeasonState.Qualification),
            (lowest.Tier, Season.SeasonProgressRequirement - 1, 0, CurrentSeasonState.Qualification),
            (lowest.Tier, Season.SeasonProgressRequirement, 0, CurrentSeasonState.MidSeason),
        })
        {
            m_game.Change(state => (state.Tier, state.Seasons) = (tier, new StateServerApi.SeasonStates { Current = new StateServerApi.SeasonState { Season = 3, Progress = progress, Score = score } }));
            Assert.Equal(expected, SeasonManager.GetCurrentSeasonState());
        }

        // the clocks of game and server differ by as much as an answer may take on a busy machine
        Assert.InRange(SeasonManager.CurrentSeason.TimeRemainingToEnd, TimeSpan.FromMinutes(59), TimeSpan.FromMinutes(61));
        Assert.False(SeasonManager.ShouldShowSeasonMayNotCountNotice);
        m_game.Server.Clock.Advance(TimeSpan.FromMinutes(55));
        ServerTime.RefreshServerTime();
        Assert.True(m_game.RunUntil(() => SeasonManager.ShouldShowSeasonMayNotCountNotice));
        m_game.Server.Clock.Advance(TimeSpan.FromMinutes(6));
        ServerTime.RefreshServerTime();
        Assert.True(m_game.RunUntil(() => SeasonManager.CurrentSeason.HasReachedEndTime));
        Assert.False(SeasonManager.ShouldShowSeasonMayNotCountNotice);
    }

    [Fact]
    public void A_stage_on_the_way_to_a_reward_is_told_once_when_it_is_reached()
    {
        QXEventDispatch.RegisterInterest("OnQueueFeedbackMessage", this);
        m_game.Change(state => state.Counter(Counters.RacesRun).Value = 4);
        m_game.Change(state => state.Counter(Counters.RacesRun).Value = 5);
        Assert.True(m_game.RunUntil(() => m_told.Count > 0 || !Ask()));
        m_game.Frames(120);
        QXEventDispatch.UnregisterAllInterests(this);
        ProgressFeedbackMessage told = Assert.Single(m_told);
        Assert.Equal((4, 5, 5, true), (told.Before, told.After, told.Requirement, told.Icon is not null));
    }

    [Theory]
    [InlineData(Counters.FullSynergyRaces, 12, "TEAM SPIRIT <colour=#FFC928>Step 2</>", "Races with drivers who belong together: 10", "TEAM SPIRIT <colour=#FFC928>Step 3</>")]
    [InlineData(Counters.FullSynergyRaces, 10, "TEAM SPIRIT <colour=#FFC928>Step 2</>", "Races with drivers who belong together: 10", null)]
    [InlineData(Counters.FullSynergyRaces, 501, "TEAM SPIRIT <colour=#FFC928>Step 8</>", "Races with drivers who belong together: 500", null)]
    [InlineData(Counters.RacesRun, 10, "TITLE <colour=#FFC928>Sunday driver</>", "Races finished: 10", null)]
    public void A_reward_is_told_with_its_kind_its_name_its_tier_what_it_is_for_and_what_comes_next(Counters counter, int value, string title, string description, string? next)
    {
        QXEventDispatch.RegisterInterest("OnQueueFeedbackMessage", this);
        m_game.Change(state => state.Counter(counter).Value = value);
        Assert.True(m_game.RunUntil(() => m_told.Count > 0 || !Ask()));
        QXEventDispatch.UnregisterAllInterests(this);
        Assert.Contains((title, description, next), m_told.Select(told => (told.Title, told.Description, told.Next?.Title)));
    }

    private void Event_OnQueueFeedbackMessage(FeedbackMessage message)
    {
        if (message is ProgressFeedbackMessage { MessageType: FeedbackMessageTypes.ProgressionRewardProgress } progress)
        {
            m_told.Add(progress);
        }
    }

    /// <summary>Lets the game ask for news; true.</summary>
    private static bool Ask()
    {
        PlayerStateManager.Instance!.DoGetNewUpdates();
        return true;
    }

    [Fact]
    public void A_banner_is_dressed_with_what_was_earned_only()
    {
        ProfileItem title = Data.Profile.ProfileTitleDefinition.GetAll().First(one => PlayerProfileManager.IsProfileItemLocked(one.ProfileItem)).ProfileItem;
        var banner = new ProfileLoadoutState(OnlineGame.Player.ProfileLoadout.ToRecord()) { Title = title };
        Assert.True(PlayerProfileManager.IsLoadoutLocked(banner));
        Assert.False(Wait<bool>(answer => PlayerProfileManager.SetSelectedProfileItems(banner, answer)));
        m_game.Change(state => state.Cards(title, GachaCardType.ProfileTitle).Level = 1);
        Assert.False(PlayerProfileManager.IsProfileItemLocked(title));
        string before = OnlineGame.Player.ProfileLoadout.Title.GetString();
        var told = new List<MetricsEvent>();
        MetricsCollector.Collected += told.Add;
        Assert.True(Wait<bool>(answer => PlayerProfileManager.SetSelectedProfileItems(banner, answer)));
        MetricsCollector.Collected -= told.Add;
        Assert.Equal(title, OnlineGame.Player.ProfileLoadout.Title);
        Assert.Equal([new MetricsEvent.CustomisationApplied("ProfileTitle", before, "profile_items", "ProfileTitle", title.GetString(), "profile_items")], told);
    }

    /// <summary>The answer to something that is asked of a service; it has to come exactly once.</summary>
    private T Wait<T>(Action<Action<T>> ask)
    {
        var answers = new List<T>();
        ask(answers.Add);
        Assert.True(m_game.RunUntil(() => answers.Count > 0));
        return Assert.Single(answers);
    }
}
