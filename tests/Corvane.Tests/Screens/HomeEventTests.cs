using Corvane.Backend;
using Corvane.Screens.Chests;
using Corvane.Screens.Events;
using Corvane.Screens.Home;
using Corvane.Screens.Quests;
using Corvane.Screens.Race;
using Corvane.Screens.Rewards;
using Corvane.Ui.Framework;
using Quillon;
using Server.Accounts;
using Server.Game;
using Server.Rules;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>The events on the home page, with the real server behind it.</summary>
public sealed class HomeEventTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.Start();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Quests_and_events_take_turns_until_an_event_and_then_a_quest_has_something_to_collect()
    {
        EventRun[] runs = [.. m_game.Server.Game.Online.Calendar.Runs.Take(2).Select(run => run with { AfterHours = 0 })];
        m_game.Server.Calendar = new EventCalendar(DateTimeOffset.FromUnixTimeMilliseconds(m_game.Server.Clock.Now).AddHours(-1), 24 * 365, runs);
        Assert.True(m_game.Connect());
        m_game.Change(state => state.Resource(Tarvo.Enums.Resources.Level).Amount = 3);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<ActiveQuestsAndEventsWidget>() is not null));
        ActiveQuestsAndEventsWidget panel = Scenes.FindComponent<ActiveQuestsAndEventsWidget>()!;
        HashSet<string> events = [];
        HashSet<QuestSlot> quests = [];
        int turns = 0;
        for (bool wasEvent = false; turns < 8; turns++)
        {
            Assert.True(m_game.RunUntil(() => panel.CurrentState == QuestAndEventState.QuestsAndEventsActive && panel.ShowsEvent != wasEvent), $"{turns} {panel.CurrentState.Value}");
            wasEvent = panel.ShowsEvent;
            _ = panel.ShowsEvent ? events.Add(panel.GetComponentInChildren<ViewEventInstance>()!.EventName) : quests.Add(panel.GetComponentInChildren<ViewLightweightQuestState>()!.Slot);
        }
        Assert.Equal((2, 4), (events.Count, quests.Count));

        m_game.Change(_ => EventRules.Count(new Call(m_game.Server, m_game.Server.Accounts.Find(AccountManager.AccountId)!), statistic => statistic == "Collected.Rings" ? 450 : 0));
        m_game.Change(state => Array.ForEach(state.Events!.Single(one => one!.Score > 0)!.Rewards!, static reward => reward!.Requirement = 1));       // in an older version
        m_game.Change(state => state.Quests!.First(quest => quest is not null)!.Status = QuestStatus.Complete);
        Assert.True(m_game.RunUntil(() => panel.CurrentState == QuestAndEventState.CTAEvents));

        panel.Action_OnInteract();
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<EventRewardDialog>() is { IsActiveAndEnabled: true }));
        Assert.Equal("Step 1 of 3", Scenes.FindComponent<EventRewardDialog>()!.Step.Value);
        while (DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.event_reward))
        {
            m_game.Press(KeyCode.Return);
            m_game.Frames(20);
        }
        Assert.True(m_game.RunUntil(() =>
        {
            Scenes.FindComponent<OpenContainerSubPage>()?.OnBack();
            // the answer may be there before the page that shows it
            return m_game.Seen.Contains("s_menu_bundle_opening") && panel.IsActiveAndEnabled && panel.CurrentState == QuestAndEventState.CTAQuests;
        }), string.Join('\n', m_game.Written));
    }

    [Fact]
    public void After_a_race_the_player_reads_what_it_has_brought_in_the_event()
    {
        EventRun run = m_game.Server.Game.Online.Calendar.Runs[0] with { AfterHours = 0 };
        m_game.Server.Calendar = new EventCalendar(DateTimeOffset.FromUnixTimeMilliseconds(m_game.Server.Clock.Now).AddHours(-1), 24 * 365, [run]);
        Assert.True(m_game.Connect());
        m_game.Change(state => state.Resource(Tarvo.Enums.Resources.Level).Amount = 3);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<ActiveQuestsAndEventsWidget>() is { ShowsEvent.Value: true }));
        QXEventDispatch.GenerateEvent("OnEnterRunning");
        m_game.Change(_ => EventRules.Count(new Call(m_game.Server, m_game.Server.Accounts.Find(AccountManager.AccountId)!), _ => 160));

        Scenes.Load("s_overlay_race_positions", LoadMode.Additive);
        RaceEventProgress progress = Scenes.FindComponent<RaceEventProgress>(includeInactive: true)!;
        progress.Transform.SetParent(Scenes.FindComponent<ActiveQuestsAndEventsWidget>()!.Transform);        // its page would hide: there is no race
        progress.Show();
        Assert.True(progress.IsShown);
        Assert.Equal("Well done", progress.GetComponent<ViewRunStatSummary>()!.RankingText);
        ViewProgressBar bar = progress.GetComponent<ViewProgressBar>()!;
        Assert.EndsWith("/150", bar.ProgressText, StringComparison.Ordinal);
        List<string> heard = InterfaceSounds.During(240, m_game.Frames);
        Assert.InRange(heard.Count(static sound => sound == "count_up"), 5, 20);        // 160 at once would be a buzz
        Assert.Single(heard, "chest_ready");
        Assert.Equal("160/400", bar.ProgressText);
        Assert.EndsWith("box", progress.GetComponent<ViewReward>()!.RewardName, StringComparison.Ordinal);
    }
}
