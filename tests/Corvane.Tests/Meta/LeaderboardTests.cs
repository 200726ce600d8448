using Corvane.Meta.Economy;
using Corvane.Meta.Leaderboards;
using Corvane.Meta.Platform;
using Quillon;
using Server.Accounts;
using Server.Faults;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>Boards between the real game and the real server, over days.</summary>
public sealed class LeaderboardTests : IDisposable
{
    private const LeaderboardIdentifier Board = LeaderboardIdentifier.RunWins;

    private readonly OnlineGame m_game = OnlineGame.LogIn();

    private static LeaderboardProvider Boards => ProcessManager.GetSystem<LeaderboardProvider>()!;

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void The_end_of_a_week_brings_a_new_board_and_a_reward_that_is_given_once()
    {
        Assert.True(m_game.RunUntil(() => Boards.TryGetMetadata(Board, out _)));
        Assert.True(Boards.TryGetCurrentLeaderboardUniqueId(Board, out int first));
        m_game.Change(state => state.AppleLeaderboards = [new AppleLeaderboard { Type = $"{Board}", Value = [new AppleLeaderboardEntry { LeaderboardUniqueId = first, Score = 60 }] }]);
        Assert.True(m_game.RunUntil(() => Boards.TryGetLocalLeaderboardEntryScore(Board, out long score) && score == 60));
        Assert.False(Boards.IsRewardAvailable(Board));

        PassAWeek();
        Assert.True(m_game.RunUntil(() => Boards.IsRewardAvailable(Board)));
        Assert.True(Boards.TryGetCurrentLeaderboardUniqueId(Board, out int second) && second != first);
        Assert.Equal((StoreBundles.LeaderboardRaceWins2, first), (Boards.GetReward(Board)!.Bundle, Boards.GetReward(Board)!.Round.UniqueID));

        // whoever leaves now is told of both later, once
        m_game.Minimise(isAway: true);
        Assert.Equal(
            [Notification.LeaderboardRewardReady, Notification.NewLeaderboard],
            NotificationManager.Instance!.Scheduled.Select(one => one.Notification).Where(one => one is Notification.LeaderboardRewardReady or Notification.NewLeaderboard).OrderBy(one => $"{one}"));
        m_game.Minimise(isAway: false);

        List<ContentReceived?> received = [];
        Boards.RequestCollectReward(Board, received.Add);
        Boards.RequestCollectReward(Board, received.Add);
        Assert.True(m_game.RunUntil(() => received.Count == 2));
        Assert.Single(received, content => content is { GatchaCardDeltas.Count: > 0 });
        Boards.Clear();
        Assert.True(m_game.RunUntil(() => Boards.TryGetPlayerData(Board, out _)));
        m_game.Frames(120);
        Assert.False(Boards.IsRewardAvailable(Board));
    }

    [Fact]
    public void A_board_that_does_not_come_is_asked_for_ever_more_rarely()
    {
        Assert.True(m_game.RunUntil(() => Boards.TryGetMetadata(Board, out _)));
        m_game.Server.Faults.Add("/board", Fault.Status(503), times: 1000);
        int questions = 0;
        m_game.Server.Called += path => questions += path == "/board" ? 1 : 0;
        Boards.Clear();
        for (int second = 0; second < 60; second++)
        {
            m_game.Frames(60);
            Thread.Sleep(5);
        }
        // three boards, each after 1, 2, 4, 8, 16 and 32 seconds
        Assert.InRange(questions, 6, 21);
        Assert.True(Boards.HasFailed(Board));
    }

    private void PassAWeek()
    {
        m_game.Server.Clock.Advance(TimeSpan.FromDays(7));
        Backend.ServerTime.RefreshServerTime();
    }
}
