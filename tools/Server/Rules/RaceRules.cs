using ClientDataApi;
using RaceServerAPI;
using Server.Accounts;
using Server.Races;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>Finding a race, and what it brings.</summary>
internal static class RaceRules
{
    private const long Minute = 60_000;

    /// <summary>Milliseconds after "Go!" in which leaving a race against computer drivers alone costs nothing, and those that the news of it may take.</summary>
    private const long SecondThoughts = 10_000, LongestNews = 1000;

    /// <summary>What a race against strangers, the clock and friends brings: all else of a race is the same.</summary>
    private static readonly Gains
        s_public = new(Pay: true, Quests: true, Races: true, Driving: true, Time: false),
        s_trial = new(Pay: false, Quests: false, Races: false, Driving: true, Time: true),
        s_room = new(Pay: false, Quests: true, Races: false, Driving: false, Time: false);

    /// <summary>Counters and the statistics that they add up.</summary>
    private static readonly (Counters Counter, string Statistic)[] s_counted =
    [
        (Counters.DistanceDriven, "Distance.Driven"), (Counters.TimeInSlipstream, "Slipstream.TimeInSeconds"), (Counters.TimeDriftBoosting, "DriftBoost.TimeInSeconds"),
        (Counters.TimeDrifting, "Drifting.TimeInSeconds"), (Counters.GlimletsActivated, "Activated"), (Counters.HitByGlimlet, "HitBy"), (Counters.ChargedDashPadUses, "Use.Dashpad.Charged"),
        (Counters.SkimBoostsReceived, "Trigger.SkimBoost"), (Counters.SuperDamageHits, "Use.SuperDamage"), (Counters.CapsuleGiftsReceived, "Collected.Gifts"), (Counters.GlimletHits, "Hit"),
    ];

    public static Result Search(Call call, StartRaceRequest request)
    {
        Call.Require(call.Game.Definitions.RaceMode!.Any(mode => mode!.RaceMode == request.RaceMode), ErrorCodes.RaceUnsupportedMode);
        return new Result { StartRaceResult = call.Server.Matchmaker.Search(call.Account, request, NameRule.Take(call, request.PlayerName)) };
    }

    public static Result Cancel(Call call, CancelRaceRequest request)
    {
        Call.Require(call.Server.Matchmaker.Cancel(call.Account), ErrorCodes.RaceFailedCancel);
        return new Result();
    }

    /// <summary>Gives the players of a race what it brings them; when this is done, it is safe.</summary>
    public static async Task Reward(GameServer server, Race race)
    {
        foreach (RaceTeam team in race.Setup.Teams.Where(team => !team.IsComputer))
        {
            if (server.Accounts.Find(team.AccountId) is not { } account)
            {
                continue;
            }
            using (await account.Turn.Take())
            {
                try
                {
                    Reward(new Call(server, account), race, team);
                }
                catch (Exception failure)                                   // the others have driven, too
                {
                    Console.Error.WriteLine($"The race brings {account.Id} nothing: {failure}");
                }
                server.Accounts.Save(account);
            }
        }
    }

    /// <summary>Brings a player everything or, if something is wrong with it, nothing. The game hears of either, since it waits for that.</summary>
    private static void Reward(Call call, Race race, RaceTeam team)
    {
        TimeRules.CatchUp(call);
        int[] places = [.. race.Results.Skip(team.First).Take(team.Racers.Length).Select(result => result.Position)];
        int teamPlace = race.Setup.Teams.Count(other => other != team && race.Results[other.First].Position < places[0]);
        var change = new StateChange(call.Account);
        bool isWhole = false;
        try
        {
            Give(call, race, team, places, teamPlace);
            isWhole = true;
        }
        finally
        {
            if (!isWhole)
            {
                change.Undo();
            }
            change.Finish(teamPlace switch { 0 => UpdateTypes.RaceResultFirst, 1 => UpdateTypes.RaceResultSecond, _ => UpdateTypes.RaceResultOther }, call.Now, evenIfEmpty: true, race.Setup.Id);
        }
    }

    private static void Give(Call call, Race race, RaceTeam team, int[] places, int teamPlace)
    {
        Gains gains = GainsOf(race.Setup);
        gains = gains with { Quests = gains.Quests && QuestRules.AreSeen(call) };
        bool hasTime = !race.Results[team.First].Dnf;
        if (gains.Pay)
        {
            if (!HasLeftInTime(race.Setup, team))
            {
                TrophyRules.Apply(call, team.Racers[0].TrophyProjection, race.Results, hasWon: teamPlace == 0 && hasTime, hasLeft: team.HasLeft, canWin: hasTime || race.IsCutShort(team));
                if (team.HasLeft)
                {
                    call.State.Counter(Counters.WinStreak).Value = 0;
                }
            }
            if (!team.HasLeft)
            {
                SeasonRules.Count(call);
                Pay(call, team, places);
                if (places[0] == 0 && hasTime)
                {
                    GiveVictoryBox(call);
                }
            }
            BoardRules.CountPrestige(call);
        }
        if (!team.HasLeft)
        {
            Count(call, race, team, gains, places, teamPlace);
        }
        GoalRules.CatchUp(call);
        // the reward page counts things up itself, but for what lay on the way and what taking part brings
        call.State.LastChest = null;
        if (gains.Pay && !team.HasLeft && places[0] > 0 && hasTime)
        {
            GiveFind(call);
        }
        if (gains.Time && !team.HasLeft && hasTime)
        {
            BoardRules.GiveForTakingPart(call, race.Setup.BoardRound);
        }
    }

    /// <summary>Whether a player left a race that had hardly begun: one more press of a key costs no trophies. Other players are not left for nothing once it has.</summary>
    private static bool HasLeftInTime(RaceSetup race, RaceTeam team) =>
        team.HasLeft && team.LeftAfter <= LongestNews + (race.Teams.Any(other => other != team && !other.IsComputer) ? 0 : SecondThoughts);

    private static Gains GainsOf(RaceSetup race) => race switch
    {
        { Type: not RaceType.Online } => s_room,
        { Mode: RaceMode.TimeTrial1P } => s_trial,
        _ => s_public,
    };

    /// <summary>Coins and experience by place, coins for the podium and for rings, and rank experience for every driver.</summary>
    private static void Pay(Call call, RaceTeam team, int[] places)
    {
        SynergyTeam[] synergies = SynergiesOf(call, team);
        bool learnsQuickly = call.Game.Definitions.SynergyTeam!.Any(one => one!.FullTeamPerk == SynergyFullTeamPerk.MultipliedXP && synergies.Contains(one.SynergyTeam));
        for (int i = 0; i < places.Length; i++)
        {
            CharacterRoles role = i == 0 ? CharacterRoles.FriendlyDominant : CharacterRoles.FriendlySupportive;
            foreach (RacePlacementRewardDefinition reward in call.Game.Definitions.RacePlacementReward!.OfType<RacePlacementRewardDefinition>().Where(one => one.CharacterRole == role))
            {
                int amount = (reward.Amount ?? []).ElementAtOrDefault(places[i]);
                if (reward.Resource != 0)
                {
                    call.Give(reward.Resource, amount * (learnsQuickly && reward.Resource == Resources.XP ? reward.SynergyMultiplier : 1));
                }
                else if (GrowthRules.NextRank(call, team.Racers[i].Character) is not null)
                {
                    // what is more than the next rank takes counts for the one after it
                    CharacterRank rank = call.State.Character(team.Racers[i].Character).Rank ??= new CharacterRank();
                    rank.Xp += amount * (synergies.Length > 0 ? reward.SynergyMultiplier : 1);
                }
            }
            call.Give(Resources.SoftCurrencyA, PodiumCoins(call, places[i]));
        }
        call.Give(Resources.SoftCurrencyA, team.Statistics.Count("Collected.Rings") / call.Game.Online.RingsForACoin);
    }

    private static int PodiumCoins(Call call, int place) =>
        Array.Find(call.Game.Definitions.RaceCoinAllocations ?? [], one => one!.IsRacePositionAllocation && one.RacePosition == place)?.RaceCoins ?? 0;

    /// <summary>Nobody drives to the end for nothing: who wins no box finds a card of a power-up in their set.</summary>
    private static void GiveFind(Call call)
    {
        Glimlet[] set = [.. call.State.GlimletLoadouts!.First(set => set!.Type == call.State.ActiveGlimletLoadout)!.GlimletSlots!.Select(slot => slot!.Glimlet).Where(one => Cards.StillNeeded(call, one) > 0)];
        if (set.Length > 0)
        {
            call.GiveCards(call.Chance.Pick(set), 1);
        }
    }

    /// <summary>Whoever is first across the line finds a box, if there is room for it and the day has not brought too many.</summary>
    private static void GiveVictoryBox(Call call)
    {
        PlayerTimeStamp began = call.State.TimeStamp(TimeStamps.LastVictoryChestLimitResetTime);
        PlayerCounter count = call.State.Counter(Counters.VictoryChestCount), cycle = call.State.Counter(Counters.ChestCycleIndex);
        if (began.Value > call.Now || began.Value + (call.Game.Settings.VictoryChestResetTimeMinutes * Minute) <= call.Now)
        {
            (began.Value, count.Value) = (call.Now, 0);
        }
        int limit = call.Game.Settings.VictoryChestDailyLimit;
        Chest? free = Chests.VictorySlots.Select(call.State.Chest).FirstOrDefault(chest => chest.Status == ChestStatus.Inactive);
        if (free is not null && (limit == 0 || count.Value < limit))
        {
            IReadOnlyList<ChestCategory> kinds = call.Game.Online.VictoryBoxes;
            Chests.Fill(call, free, Chests.TypeOf(call, kinds[cycle.Value % kinds.Count]), ChestStatus.Locked);
            cycle.Value++;
            count.Value++;
        }
    }

    /// <summary>Adds the race to everything that counts races or what happened in them.</summary>
    private static void Count(Call call, Race race, RaceTeam team, Gains gains, int[] places, int teamPlace)
    {
        bool hasFinished = !race.Results[team.First].Dnf;
        if (gains.Time && hasFinished)
        {
            call.State.Counter(Counters.TimeTrialsCompleted).Value++;
            BoardRules.CountTime(call, race.Setup.BoardRound, race.TimeOf(team.First));
        }
        if (gains.Races)
        {
            CountRace(call, team, places, hasWon: hasFinished && teamPlace == 0);
            EventRules.Count(call, Happened);
        }
        if (gains.Driving)
        {
            CountDriving(call, team);
        }
        if (gains.Quests)
        {
            QuestRules.Count(call, Happened, [.. team.Racers.Select(racer => racer.Character)]);
        }

        int Happened(string statistic) => statistic switch
        {
            "Race.Finished" => hasFinished ? 1 : 0,
            "Race.First" => hasFinished && places[0] == 0 ? 1 : 0,
            "Race.Synergy" => hasFinished && SynergiesOf(call, team).Length > 0 ? 1 : 0,
            _ when statistic.StartsWith("Race.Driver.", StringComparison.Ordinal) => hasFinished && team.Racers.Any(racer => $"Race.Driver.{call.Game.BaseOf(racer.Character)}" == statistic) ? 1 : 0,
            _ => team.Statistics.Count(statistic),
        };
    }

    /// <summary>Races, wins and places, the drivers' own included.</summary>
    private static void CountRace(Call call, RaceTeam team, int[] places, bool hasWon)
    {
        PlayerState state = call.State;
        if (hasWon)
        {
            BoardRules.CountWin(call);
        }
        state.Counter(Counters.RacesRun).Value++;
        state.Counter(Counters.RacesWon).Value += hasWon ? 1 : 0;
        state.Counter(Counters.WinStreak).Value = hasWon ? state.Counter(Counters.WinStreak).Value + 1 : 0;
        state.Counter(Counters.FirstPlaceFinishes).Value += hasWon && places[0] == 0 ? 1 : 0;
        state.Counter(Counters.PodiumHatTricks).Value += places.Length == 3 && places.Max() == 2 ? 1 : 0;
        state.Counter(Counters.FullSynergyRaces).Value += SynergiesOf(call, team).Length > 0 ? 1 : 0;
        for (int i = 0; i < places.Length; i++)
        {
            state.Character(team.Racers[i].Character).Wins += places[i] == 0 ? 1 : 0;
        }
    }

    /// <summary>How far and how the player drove, and with whom and what.</summary>
    private static void CountDriving(Call call, RaceTeam team)
    {
        PlayerState state = call.State;
        foreach ((Counters counter, string statistic) in s_counted)
        {
            state.Counter(counter).Value += team.Statistics.Count(statistic);
        }
        foreach (PlayerInformation racer in team.Racers)
        {
            state.Character(racer.Character).Uses++;
        }
        foreach (SlotsGlimlet? slot in state.GlimletLoadouts!.First(set => set!.Type == state.ActiveGlimletLoadout)!.GlimletSlots!)
        {
            PlayerGlimlet powerUp = state.Glimlet(slot!.Glimlet);
            (powerUp.Uses, powerUp.Activated) = (powerUp.Uses + 1, powerUp.Activated + team.Statistics.Count($"Activated.{slot.Glimlet}"));
            powerUp.EffectTriggered += team.Statistics.Count($"Hit.{slot.Glimlet}");
        }
    }

    /// <summary>The synergy teams to which all drivers of a team belong; none unless they all go together.</summary>
    private static SynergyTeam[] SynergiesOf(Call call, RaceTeam team) => team.Racers.Length < 2 ? [] : [.. team.Racers
        .Select(racer => Array.Find(call.Game.Definitions.CharacterCards!, one => one!.Character == racer.Character)!)
        .Select(driver => driver.SynergyTeams is { Length: > 0 } teams ? teams : [driver.SynergyTeam])
        .Aggregate((common, teams) => [.. common.Intersect(teams)]).Where(one => one != 0)];

    /// <param name="Pay">Coins, experience, ranks, trophies, the season's progress and a victory box.</param>
    /// <param name="Quests">Progress of quests.</param>
    /// <param name="Races">Events, and all that counts races, wins and places, boards included.</param>
    /// <param name="Driving">Distance, drifting and the like, and uses of drivers and power-ups.</param>
    /// <param name="Time">The time is for the board of time trials, and the first one of a week brings something.</param>
    private sealed record Gains(bool Pay, bool Quests, bool Races, bool Driving, bool Time);
}
