using Corvane.Backend.Player;
using Corvane.Meta.Economy;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Net;

/// <summary>
/// The race that the player drove last, from the moment in which it begins to run: how it went, what it has brought, and what of that the
/// player has seen already. When the server has told what it has brought, the event "OnRaceResultUpdateReceived" comes.
/// </summary>
public sealed class LastRace
{
    /// <summary>Seconds after which a result is not worth waiting for: others may drive on for half a minute.</summary>
    private const double Patience = 60;

    private readonly HashSet<Part> m_shown = [];
    private readonly Characters[] m_drivers;

    /// <param name="run">What is recorded of it.</param>
    /// <param name="driver">The player's own driver.</param>
    /// <param name="player">The player before the race.</param>
    /// <param name="mates">Who drives with it.</param>
    public LastRace(RunData run, Characters driver, LocalPlayerState player, params IEnumerable<Characters> mates)
    {
        (Run, Driver) = (run, driver);
        m_drivers = [driver, .. mates];
        CountFrom(player);
    }

    /// <summary>What is shown of a race, each once.</summary>
    public enum Part
    {
        /// <summary>The page that counts up what the race has brought.</summary>
        Reward,

        /// <summary>The new ranks for which the drivers have enough experience now.</summary>
        Ranks,

        /// <summary>Coins and experience: the results tell them, or that page if the server was late.</summary>
        Gains,

        /// <summary>Whatever else may come between the race and the next page.</summary>
        WhatIsDue,
    }

    /// <summary>Who came when, and what happened on the way.</summary>
    public RunData Run { get; }

    /// <summary>What the server calls it; empty for a race on this device.</summary>
    public string Id { get; init; } = "";

    public RaceType Type { get; init; }

    public RaceMode Mode { get; init; }

    /// <summary>When it began, by the race's clock.</summary>
    public long StartTime { get; init; }

    /// <summary>Whether a server counts the race; one on this device alone brings nothing.</summary>
    public bool IsOnServer { get; init; }

    /// <summary>The driver that the player raced with.</summary>
    public Characters Driver { get; }

    /// <summary>What the race has done for the ranks of the player's drivers, the own one first.</summary>
    public IReadOnlyList<RankGain> Ranks { get; private set; } = [];

    /// <summary>How the player stood when the race began.</summary>
    public PlayerProgress Before { get; private set; }

    /// <summary>How the player stands with all that the race has brought; as before until the server has told it.</summary>
    public PlayerProgress After { get; private set; }

    /// <summary>Coins that the race has brought, with those of the ranks that its results have taken; 0 until the server has told it.</summary>
    public int Coins => After.Coins - Before.Coins;

    /// <summary>Where the box goes if the race is won; 0 when all places are taken.</summary>
    public ChestOrigin PlaceForBox { get; private set; }

    /// <summary>The place of the box that the race has brought; 0 without one.</summary>
    public ChestOrigin Box { get; private set; }

    /// <summary>A card that lay on the way, for those who win no box; after a time trial, what taking part has brought.</summary>
    public GatchaCardDelta? Found { get; private set; }

    /// <summary>The player was first across the line, which brings a box or a word on why it does not.</summary>
    public bool WasFirst => Run.LocalPlayerPositionData is { Position: RunData.FirstPlace, DidFinish: true };

    /// <summary>The race was won, and there was no free place for its box.</summary>
    public bool HadNoPlaceForBox { get; private set; }

    /// <summary>The trophies for the win were doubled.</summary>
    public bool HasDoubledTrophies { get; private set; }

    /// <summary>How far the race has moved each of the player's counters; nothing until the server has told it.</summary>
    public CounterCache Counters { get; } = new();

    /// <summary>What home tells of the race.</summary>
    public SessionResultsCache Results { get; } = new();

    /// <summary>The server has told what the race has brought.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>The player's race is over, and the server has not told yet what it was worth.</summary>
    public bool IsAwaited => IsOnServer && Run.RunHasEnded && !IsComplete && Time.UnscaledNow - Run.EndedAt < Patience;

    /// <summary>Whether there is a reward to look at as soon as the server has told it. Somebody who left before the line has none.</summary>
    public bool HasReward => this is { Type: RaceType.Online, Mode: not RaceMode.TimeTrial1P, Run.LocalPlayerPositionData: not null };

    /// <summary>The player came to the finish, and no other team's leader was before the own one.</summary>
    public bool HasTeamWon => Run.LocalPlayerPositionData is not null && Run.GetWinningTeam() == Run.LocalTeam;

    /// <summary>Whether a part has not been shown yet; from now on it has.</summary>
    public bool ShowOnce(Part part) => m_shown.Add(part);

    /// <summary>Takes the player as it is now for how it was before the race: what has come meanwhile is not of this race.</summary>
    public void CountFrom(LocalPlayerState player)
    {
        Ranks = [.. m_drivers.Select(one => new RankGain(one, player.GetCharacterState(one).Rank, player.GetCharacterState(one).Rank))];
        Before = After = PlayerProgress.Of(player);
        PlaceForBox = ChestsManager.FindEmptyVictoryChestSlot();
        Counters.Clear();
        Counters.TakeSnapshot(player);
    }

    /// <summary>Takes what the server has told of the race, after the player's state has changed by it.</summary>
    /// <param name="player">The player with all that the race has brought.</param>
    /// <param name="trophies">How many were won or, below zero, lost.</param>
    /// <param name="teamPosition">The place of the player's team, from 0.</param>
    /// <param name="box">The place of a new box; 0 without one.</param>
    /// <param name="found">A card in place of a box.</param>
    public void Complete(LocalPlayerState player, int trophies, int teamPosition, ChestOrigin box, GatchaCardDelta? found = null)
    {
        Found = found;
        Run.SetResult(trophies, teamPosition);
        ChestOrigin place = box == 0 && WasFirst ? PlaceForBox : box;
        (After, Box, HadNoPlaceForBox) = (PlayerProgress.Of(player), ChestsManager.GetChest(place) is null ? 0 : place, WasFirst && place == 0);
        Ranks = [.. Ranks.Select(rank => rank with { After = player.GetCharacterState(rank.Driver).Rank })];
        HasDoubledTrophies = trophies > 0 && player.IsLastTrophyRaceRewardDoubled;
        Counters.TakeSnapshot(player);
        (Results.ShouldPresent, Results.TrophyDelta, Results.TicketDelta) = (Type is not (RaceType.FTUE or RaceType.Practice), trophies, Coins);
        IsComplete = true;
        QXEventDispatch.GenerateEvent(EventNames.OnRaceResultUpdateReceived);
    }

    /// <summary>Counts to the race what a rank has brought that its results have taken.</summary>
    public void AddRank(LocalPlayerState player)
    {
        After = PlayerProgress.Of(player);
        Results.TicketDelta = Coins;
    }
}
