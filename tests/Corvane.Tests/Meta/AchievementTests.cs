using Corvane.Meta.Achievements;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Quillon;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What a player has achieved, with a server that counts.</summary>
public sealed class AchievementTests : IDisposable
{
    private readonly OnlineGame m_game = OnlineGame.LogIn();
    private readonly List<string> m_told = [];

    private static AchievementsManager Manager => ProcessManager.GetSystem<AchievementsManager>()!;

    private static string File => Path.Combine(Paths.Writable, "achievements.json");

    public void Dispose()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        m_game.Dispose();
    }

    [Fact]
    public void A_step_is_told_once_wakes_the_next_and_stays_reached()
    {
        Achievement[] steps = [.. Manager.Deeds.SelectMany(deed => deed.Steps)];
        Assert.Equal(steps.Length, steps.Select(step => step.Id).Distinct().Count());
        Assert.Equal(16, Manager.Deeds.Count(deed => deed.Group == AchievementGroup.Drivers));
        Assert.All(Manager.Deeds, deed => Assert.All(Enumerable.Range(0, deed.Steps.Count), step => Assert.DoesNotContain("LABEL_", deed.NameOf(step))));

        QXEventDispatch.RegisterInterest("OnQueueFeedbackMessage", this);
        Count(Counters.TotalSoftCurrencyAEarned, 999);
        Assert.Equal((0, 99.9, 0), State("GROSS_COINS"));
        Count(Counters.TotalSoftCurrencyAEarned, 25_000);
        Count(Counters.WinStreak, 2);
        Assert.Equal((1, 100, 50), State("GROSS_COINS"));
        Count(Counters.WinStreak, 0);
        Assert.Equal(1, State("WIN_STREAK").Reached);
        Assert.Equal(["Pocket money", "On a roll"], m_told);

        m_game.Restart();
        Assert.Equal((1, 1), (State("GROSS_COINS").Reached, State("WIN_STREAK").Reached));
    }

    [Fact]
    public void What_was_reached_while_no_toast_could_be_seen_is_shown_afterwards()
    {
        OverlaySystem.Instance.HidePage(OverlayPageIdentifier.feedback_message);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<FeedbackMessagePage>() is null));
        Count(Counters.WinStreak, 2);
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.feedback_message);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<ViewProgressFeedbackMessage>() is not null));
    }

    [Fact]
    public void Another_account_that_takes_over_the_folder_begins_with_nothing()
    {
        Count(Counters.WinStreak, 2);
        m_game.Restart(() => m_game.Server.Accounts.Delete(m_game.Server.Accounts.All.Single()));
        Assert.Equal(1, State("WIN_STREAK").Reached);
        Assert.True(m_game.Connect());
        Assert.Equal(0, State("WIN_STREAK").Reached);
    }

    [Fact]
    public void A_damaged_file_is_set_aside()
    {
        m_game.Restart(() => System.IO.File.WriteAllText(File, "{ \"LABEL"));
        Assert.Equal("{ \"LABEL", System.IO.File.ReadAllText(File + ".damaged"));
        Assert.NotEmpty(Manager.Deeds);
    }

    private static (int Reached, double First, double Second) State(string name)
    {
        Deed deed = Manager.Deeds.Single(deed => deed.Key.EndsWith(name, StringComparison.Ordinal));
        return (deed.Reached, deed.Steps[0].Percent, deed.Steps[1].Percent);
    }

    private void Count(Counters counter, int value) => m_game.Change(state => state.Counter(counter).Value = value);

    private void Event_OnQueueFeedbackMessage(FeedbackMessage message)
    {
        if (message is ProgressFeedbackMessage { MessageType: FeedbackMessageTypes.ProgressionRewardProgress } progress && Manager.Deeds.Any(deed => Enumerable.Range(0, deed.Steps.Count).Any(step => deed.NameOf(step) == progress.Title)))
        {
            m_told.Add(progress.Title);
        }
    }
}
