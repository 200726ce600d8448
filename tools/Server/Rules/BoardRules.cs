using Protocol.Generator;
using Server.Accounts;
using Server.Boards;
using Server.Game;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>Results on boards, what a player knows of their rounds, and what places bring.</summary>
internal static class BoardRules
{
    /// <summary>Adds a race that was won.</summary>
    public static void CountWin(Call call)
    {
        if (Board.RunWins.RoundAt(call.Server, call.Now) is { } round)
        {
            Keep(call, round, before => before + 1);
        }
    }

    /// <summary>Keeps what the player has altogether, so that the game hears of it with the race.</summary>
    public static void CountPrestige(Call call) =>
        Keep(call, Board.Prestige.RoundAt(call.Server, call.Now)!, _ => call.State.Resource(Resources.Trophies).Amount + call.State.Resource(Resources.Prestige).Amount);

    /// <summary>Keeps a time if it is the player's best one in the round in which the run began.</summary>
    public static void CountTime(Call call, int uniqueId, long milliseconds)
    {
        // a run that began two weeks ago counts for nothing
        if (Board.TimeTrial.FindRound(call.Server, call.Now, uniqueId) is { } round)
        {
            Keep(call, round, before => before == 0 ? milliseconds : Math.Min(before, milliseconds));
        }
    }

    /// <summary>Hands over what driving a time trial to its end brings, once for each round.</summary>
    public static void GiveForTakingPart(Call call, int uniqueId)
    {
        BoardPlan plan = call.Game.Online.Boards.TimeTrial;
        StoreBundles reward = plan.DriverForTakingPart != 0 && !Belongings.HasDriverOf(call, plan.DriverForTakingPart) ? plan.DriverForTakingPart : plan.ForTakingPart;
        if (reward != 0 && Board.TimeTrial.FindRound(call.Server, call.Now, uniqueId) is { } round && Note(call, round) is { ForTakingPart: 0 } seen)
        {
            call.Give(reward);
            seen.ForTakingPart = reward;
        }
    }

    /// <summary>Tells where a round is driven and what its places bring.</summary>
    public static Result Describe(Call call, AppleLeaderboardGetMetadataRequest request)
    {
        BoardRound round = Find(call, request.LeaderboardId, request.LeaderboardUniqueId);
        bool isTrial = round.Board == Board.TimeTrial;
        IReadOnlyList<BoardReward> rewards = RewardsOf(call, round.Board);
        BoardPlan plan = round.Board.PlanIn(call.Game.Online.Boards);
        return new Result
        {
            AppleLeaderboardGetMetadataResult = new AppleLeaderboardGetMetadataResult
            {
                TrackId = isTrial ? (int)Trials.CourseOf(call.Game, round).Track : 0,
                SceneName = isTrial ? Trials.SceneOf(call.Game, round) : null,
                LapCount = isTrial ? Trials.LapsOf(call.Game, round) : 0,
                Rewards = [.. rewards.Select((reward, index) => new AppleLeaderboardRewardInfo
                {
                    Type = (int)AppleLeaderboardRewardBasis.Rank,
                    Bundle = reward.Bundle,
                    MinRange = index == 0 ? 1 : rewards[index - 1].Last + 1,
                    MaxRange = reward.Last,
                    StringId = (Strings)Hashes.OfMember(reward.Last > 0 ? "LABEL_BOARD_PLACES" : "LABEL_BOARD_OTHER_PLACES"),
                })],
                ParticipationReward = plan.ForTakingPart == 0 ? null : new AppleLeaderboardParticipationRewardInfo { Bundle = plan.DriverForTakingPart, BundleFallback = plan.ForTakingPart },
            },
        };
    }

    /// <summary>Tells what the player has in a round.</summary>
    public static Result ShowPlayer(Call call, AppleLeaderboardGetPlayerDataRequest request)
    {
        BoardRound round = Find(call, request.LeaderboardId, request.LeaderboardUniqueId);
        AppleLeaderboardEntry? entry = call.State.ScoreIn(round);
        SeenRound? seen = call.Account.Rounds.Find(one => IsOf(one, round));
        return new Result
        {
            AppleLeaderboardGetPlayerDataResult = new AppleLeaderboardGetPlayerDataResult
            {
                Score = entry?.Score ?? 0,
                ScoreIsSet = entry is not null,
                DiscoveredTimeMs = seen?.Discovered ?? 0,
                RewardIdClaimed = (int)(seen?.Collected ?? 0),
                ParticipationRewardIdClaimed = seen?.ForTakingPart ?? 0,
            },
        };
    }

    /// <summary>Takes which round the player looks at, and tells whether it is news.</summary>
    public static Result Visit(Call call, AppleLeaderboardSetCurrentLeaderboardRequest request)
    {
        BoardRound round = Find(call, request.LeaderboardId, request.LeaderboardUniqueId);
        bool isNew = !call.Account.Rounds.Exists(one => IsOf(one, round) && one.Discovered > 0);
        SeenRound seen = Note(call, round);
        seen.Discovered = isNew ? call.Now : seen.Discovered;
        return new Result { AppleLeaderboardSetCurrentLeaderboardResult = new AppleLeaderboardSetCurrentLeaderboardResult { IsNew = isNew } };
    }

    /// <summary>Tells what the last round has brought the player and is not collected yet.</summary>
    public static Result ShowReward(Call call, AppleLeaderboardGetCurrentRewardRequest request) => new()
    {
        AppleLeaderboardGetCurrentRewardResult = new AppleLeaderboardGetCurrentRewardResult { Bundle = RewardFor(call, FindPrevious(call, request.LeaderboardId, request.LeaderboardUniqueId)) },
    };

    /// <summary>Hands over what the last round has brought, once.</summary>
    public static void Collect(Call call, AppleLeaderboardCollectRewardRequest request)
    {
        BoardRound round = FindPrevious(call, request.LeaderboardId, request.LeaderboardUniqueId);
        StoreBundles reward = RewardFor(call, round);
        Call.Require(reward != 0, ErrorCodes.EventRewardClaimNotFound);
        call.Give(reward);
        Note(call, round).Collected = reward;
    }

    /// <summary>What a player's place in a round that is over brings; 0 for nothing, or if it is collected.</summary>
    private static StoreBundles RewardFor(Call call, BoardRound round)
    {
        int place = Standings.Of(call.Server, round).PlaceOf(call.Account.Id);
        return place == 0 || call.Account.Rounds.Exists(one => IsOf(one, round) && one.Collected != 0)
            ? 0
            : RewardsOf(call, round.Board).FirstOrDefault(reward => place <= reward.Last || reward.Last == 0)?.Bundle ?? 0;
    }

    private static IReadOnlyList<BoardReward> RewardsOf(Call call, Board board) => board.PlanIn(call.Game.Online.Boards).Rewards ?? [];

    /// <summary>Changes what the player has in a round. Results of the last two rounds are kept.</summary>
    private static void Keep(Call call, BoardRound round, Func<long, long> change)
    {
        string name = $"{round.Board.Identifier}";
        AppleLeaderboard? board = Array.Find(call.State.AppleLeaderboards ?? [], one => one?.Type == name);
        if (board is null)
        {
            call.State.AppleLeaderboards = [.. call.State.AppleLeaderboards ?? [], board = new AppleLeaderboard { Type = name }];
        }
        AppleLeaderboardEntry entry = call.State.ScoreIn(round) ?? new AppleLeaderboardEntry { LeaderboardUniqueId = round.UniqueId };
        entry.Score = change(entry.Score);
        board.Value = [.. (board.Value ?? []).Where(one => one != entry && round.Board.FindRound(call.Server, call.Now, one!.LeaderboardUniqueId) is not null), entry];
    }

    /// <summary>What is noted of the player and a round. Notes of older rounds go.</summary>
    private static SeenRound Note(Call call, BoardRound round)
    {
        List<SeenRound> rounds = call.Account.Rounds;
        rounds.RemoveAll(one => one.Board == round.Board.Identifier && round.Board.FindRound(call.Server, call.Now, one.UniqueId) is null);
        if (rounds.Find(one => IsOf(one, round)) is { } known)
        {
            return known;
        }
        var seen = new SeenRound { Board = round.Board.Identifier, UniqueId = round.UniqueId };
        rounds.Add(seen);
        return seen;
    }

    private static bool IsOf(SeenRound seen, BoardRound round) => seen.Board == round.Board.Identifier && seen.UniqueId == round.UniqueId;

    private static BoardRound Find(Call call, LeaderboardIdentifier board, int uniqueId) => Call.Require(Board.Find(board)?.FindRound(call.Server, call.Now, uniqueId), ErrorCodes.InvalidParameters);

    private static BoardRound FindPrevious(Call call, LeaderboardIdentifier board, int uniqueId)
    {
        BoardRound round = Find(call, board, uniqueId);
        Call.Require(round != round.Board.RoundAt(call.Server, call.Now), ErrorCodes.InvalidParameters);
        return round;
    }
}
