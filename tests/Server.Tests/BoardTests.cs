using System.Net;
using System.Text.Json;
using Server.Accounts;
using Server.Boards;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Tests;

/// <summary>Boards as games see them: who stands where, when a week ends, and what it brings.</summary>
public sealed class BoardTests : IAsyncLifetime
{
    private static readonly DateTimeOffset s_monday = new(2027, 1, 4, 0, 0, 0, TimeSpan.Zero);

    private readonly TemporaryFolder m_folder = new();
    private readonly HttpClient m_client = new();
    private GameServer m_server = null!;
    private Visitor m_anna = null!;
    private Visitor m_ben = null!;

    public async ValueTask InitializeAsync()
    {
        m_server = await GameServer.Start(m_folder.Path, seed: 1);
        m_server.Clock.Stop();
        // a week that began a day ago
        m_server.Calendar = m_server.Calendar with { Start = DateTimeOffset.FromUnixTimeMilliseconds(m_server.Clock.Now) - TimeSpan.FromDays(1 + (7 * 9)) };
        m_anna = await Visitor.Enter(m_server, "Anna");
        m_ben = await Visitor.Enter(m_server, "Ben");
    }

    public async ValueTask DisposeAsync()
    {
        m_anna.Dispose();
        m_ben.Dispose();
        m_client.Dispose();
        await m_server.DisposeAsync();
        m_folder.Dispose();
    }

    /// <summary>Games work out by themselves how a round is called; the number is what a platform's would be.</summary>
    [Fact]
    public void A_round_is_called_by_its_board_and_dates() =>
        Assert.Equal(99930128, new BoardRound(Board.TimeTrial, 51, s_monday.AddDays(-14), s_monday.AddDays(-7)).UniqueId);

    [Fact]
    public async Task The_fastest_leads_the_week_and_only_the_best_time_counts()
    {
        JsonElement week = await Look("grp.TimeTrial");
        int round = week.GetProperty("uniqueId").GetInt32();
        Assert.False(week.TryGetProperty("own", out _));

        await Drive(m_anna, 140, round);
        await Drive(m_ben, 130);
        await Drive(m_anna, 145);
        JsonElement friends = await Look("grp.TimeTrial", "&who=friends");
        Assert.Equal([(1, m_ben.AccountId, 13000), (2, m_anna.AccountId, 14000)], friends.GetProperty("entries").EnumerateArray().Select(Read));
        Assert.Equal((2, m_anna.AccountId, 14000), Read(friends.GetProperty("own")));
        Assert.Equal(140_000, (await AskFor(m_anna, round)).Score);

        // the course is the week's, whatever league the player is in, and another one comes with the next week
        AppleLeaderboardGetMetadataResult course = await Describe(round);
        m_server.Clock.Advance(TimeSpan.FromDays(6));
        await m_anna.Fail("/RaceStart", new StartRaceRequest { RaceMode = RaceMode.TimeTrial1P, LeaderboardUniqueId = round, Pings = [] }, ErrorCodes.RaceMissingLeaderboadUniqueId);
        JsonElement next = await Look("grp.TimeTrial");
        Assert.NotEqual(course.SceneName, (await Describe(next.GetProperty("uniqueId").GetInt32())).SceneName);
        Assert.InRange(next.GetProperty("total").GetInt32(), 0, 10);
        Assert.Equal(friends.GetProperty("entries").ToString(), (await Look("grp.TimeTrial", "&who=friends&round=previous")).GetProperty("entries").ToString());
    }

    [Fact]
    public async Task The_first_time_of_each_week_brings_what_is_offered_for_taking_part()
    {
        int prisms = m_anna.State.Resource(Resources.HardCurrencyA).Amount;
        for (int week = 1; week <= 2; week++)
        {
            int round = Round(Board.TimeTrial);
            AppleLeaderboardParticipationRewardInfo offer = (await Describe(round)).ParticipationReward!;
            Assert.Equal((StoreBundles)0, (await AskFor(m_anna, round)).ParticipationRewardIdClaimed);
            await Drive(m_anna, 140);
            await Drive(m_anna, 130);
            // a driver, and something else for those who have him
            Assert.Equal(week == 1 ? offer.Bundle : offer.BundleFallback, (await AskFor(m_anna, round)).ParticipationRewardIdClaimed);
            Assert.True(m_anna.State.Owns(Characters.ClassicZephro));
            Assert.Equal(prisms + (3 * (week - 1)), m_anna.State.Resource(Resources.HardCurrencyA).Amount);
            m_server.Clock.Advance(TimeSpan.FromDays(7));
        }
    }

    /// <summary>The place is the server's own: a request that names a better one gets no more.</summary>
    [Fact]
    public async Task A_week_pays_once_when_it_is_over_also_after_a_restart()
    {
        m_server.Accounts.Find(m_anna.AccountId)!.State.AppleLeaderboards = [new AppleLeaderboard { Type = "RunWins", Value = [new AppleLeaderboardEntry { LeaderboardUniqueId = Round(Board.RunWins), Score = 60 }] }];
        int won = Round(Board.RunWins);
        var collect = new AppleLeaderboardCollectRewardRequest { LeaderboardId = LeaderboardIdentifier.RunWins, LeaderboardUniqueId = won, Rank = 1 };
        await m_anna.Fail("/LeaderboardsCollectReward2", collect, ErrorCodes.InvalidParameters);
        m_server.Clock.Advance(TimeSpan.FromDays(7));
        Assert.Equal((StoreBundles.LeaderboardRaceWins2, 0), (await Reward(m_anna, won), (int)await Reward(m_ben, won)));

        PlayerStateUpdate update = await m_anna.Do("/LeaderboardsCollectReward2", collect, UpdateTypes.AppleLeaderboardCollectReward);
        Assert.NotEmpty(update.Updates!);
        TimeSpan ahead = TimeSpan.FromMilliseconds(m_server.Clock.Now - DateTimeOffset.UtcNow.ToUnixTimeMilliseconds());
        Game.EventCalendar calendar = m_server.Calendar;
        await m_server.DisposeAsync();
        m_server = await GameServer.Start(m_folder.Path);
        m_server.Calendar = calendar;
        m_server.Clock.Advance(ahead);
        using Visitor again = await Visitor.Enter(m_server, "Anna");
        Assert.Equal(0, (int)await Reward(again, won));
        await again.Fail("/LeaderboardsCollectReward2", collect, ErrorCodes.EventRewardClaimNotFound);
        m_server.Clock.Advance(TimeSpan.FromDays(7));
        await again.Fail("/LeaderboardsCollectReward2", collect, ErrorCodes.InvalidParameters);
    }

    [Fact]
    public async Task Invented_drivers_fill_the_boards_and_stay_who_they_are()
    {
        JsonElement[] early = [.. (await Look("grp.RaceWins")).GetProperty("entries").EnumerateArray()];
        m_server.Clock.Advance(TimeSpan.FromDays(5.9));
        JsonElement late = await Look("grp.RaceWins", "&count=100");
        JsonElement[] entries = [.. late.GetProperty("entries").EnumerateArray()];
        Assert.Equal(100, entries.Length);
        Assert.InRange(entries[0].GetProperty("score").GetInt32(), 90, 115);
        Assert.InRange(early[0].GetProperty("score").GetInt32(), 10, 20);
        // the last ones win their only race at the very end, some twenty in most weeks
        Assert.InRange(late.GetProperty("total").GetInt32(), 340, 400);
        Assert.Equal(entries.Select(one => one.GetProperty("score").GetInt32()).OrderDescending(), entries.Select(one => one.GetProperty("score").GetInt32()));

        PlayerState shown = (await m_anna.Ask("/PlayerProfile", new PlayerProfileRequest { AccountId = entries[0].GetProperty("player").GetInt64() })).PlayerProfileResult!.PlayerState!;
        Assert.Equal(entries[0].GetProperty("name").GetString(), shown.PlayerName);

        // whoever has as many trophies as an invented driver stands before them
        JsonElement rival = (await Look("grp.Prestige", "&from=50&count=1")).GetProperty("entries")[0];
        m_server.Accounts.Find(m_anna.AccountId)!.State.Resource(Resources.Trophies).Amount = rival.GetProperty("score").GetInt32();
        Assert.InRange((await Look("grp.Prestige")).GetProperty("own").GetProperty("rank").GetInt32(), 1, 50);
    }

    [Theory]
    [InlineData("grp.Nothing", HttpStatusCode.NotFound)]
    [InlineData("grp.TimeTrial&from=-5&count=9999999", HttpStatusCode.OK)]
    public async Task A_wish_that_makes_no_sense_does_no_harm(string id, HttpStatusCode status)
    {
        using HttpResponseMessage answer = await Get(id);
        Assert.Equal(status, answer.StatusCode);
    }

    private static (int Rank, long Player, int Score) Read(JsonElement entry) => (entry.GetProperty("rank").GetInt32(), entry.GetProperty("player").GetInt64(), entry.GetProperty("score").GetInt32());

    private int Round(Board board) => board.RoundAt(m_server, m_server.Clock.Now)!.UniqueId;

    private async Task Drive(Visitor player, int seconds, int round = 0)
    {
        using var driver = new Driver(m_server, player) { BoardRound = round };
        await driver.Drive(RaceMode.TimeTrial1P, [seconds]);
    }

    private async Task<JsonElement> Look(string id, string wish = "")
    {
        using HttpResponseMessage answer = await Get(id + wish);
        return JsonSerializer.Deserialize<JsonElement>(await answer.Content.ReadAsByteArrayAsync());
    }

    private async Task<HttpResponseMessage> Get(string id)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, $"{m_server.Url}/board?id={id}");
        request.Headers.TryAddWithoutValidation("Authorization", m_anna.Token);
        return await m_client.SendAsync(request, TestContext.Current.CancellationToken);
    }

    private async Task<AppleLeaderboardGetMetadataResult> Describe(int round) =>
        (await m_anna.Ask("/LeaderboardGetMetadata", new AppleLeaderboardGetMetadataRequest { LeaderboardId = LeaderboardIdentifier.TimeTrial, LeaderboardUniqueId = round })).AppleLeaderboardGetMetadataResult!;

    private static async Task<AppleLeaderboardGetPlayerDataResult> AskFor(Visitor player, int round) =>
        (await player.Ask("/LeaderboardGetPlayerData", new AppleLeaderboardGetPlayerDataRequest { LeaderboardId = LeaderboardIdentifier.TimeTrial, LeaderboardUniqueId = round })).AppleLeaderboardGetPlayerDataResult!;

    private static async Task<StoreBundles> Reward(Visitor player, int round) =>
        (await player.Ask("/LeaderboardsGetCurrentReward", new AppleLeaderboardGetCurrentRewardRequest { LeaderboardId = LeaderboardIdentifier.RunWins, LeaderboardUniqueId = round })).AppleLeaderboardGetCurrentRewardResult!.Bundle;
}
