using Corvane.Backend.Player;
using Corvane.Data.Courses;
using Corvane.Data.Drivers;
using Corvane.Data.PowerUps;
using Corvane.Data.Racing;
using Corvane.Meta.Profile;
using Corvane.Meta.Progress;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Screens.Flow;

/// <summary>A race of the player's team against the rivals that it chose, all with what the player owns or practice lends.</summary>
public static class PracticeRace
{
    public static void Start(string track, params GameplayModifier[] modifiers) => Start(TrackDefinition.Get(track)!, RaceMode.Team2P, modifiers);

    public static void Start(PracticeRaceChoice choice) => Start(choice.Track, RaceMode.Team2P, [], choice.Laps, choice.HasEqualLevels, choice);

    public static void Start(TrackDefinition track, RaceMode mode, GameplayModifier[] modifiers, int laps = LocalSetupData.UsualLaps, bool hasEqualLevels = false, PracticeRaceChoice? teams = null)
    {
        int level = hasEqualLevels ? RaceBalanceDefinition.GetEqualLevel(RaceType.Practice) : 0;
        RaceModeDefinition rules = RaceModeDefinition.Get(mode)!;
        RaceServerAPI.ProfileLoadout banner = PlayerProfileManager.GetOwnRaceLoadout();
        LocalSetupData.CharacterData[] team = [.. DriversOf(teams?.Team ?? CharactersManager.PlayerLoadout).Select(driver => driver with { ProfileLoadout = banner })], rivals = DriversOf(teams?.RivalTeam ?? CharactersManager.PracticeRivalLoadout);
        Glimlet[] own = PowerupsOf(teams?.PowerUps ?? GlimletManager.PlayerLoadout), theirs = PowerupsOf(teams?.RivalPowerUps ?? GlimletManager.PracticeRivalLoadout);
        GameFlow.Instance!.StartLocalRace(new LocalSetupData
        {
            TrackDefinition = track,
            Laps = laps,
            RaceMode = mode,
            GameplayModifiers = modifiers,
            CharactersTeamA = team[..rules.CharactersPerTeam],
            CharactersTeamB = rules.Teams > 1 ? rivals[..rules.CharactersPerTeam] : [],
            GlimletsTeamA = own,
            GlimletsTeamB = theirs,
            TeamAPowerups = [.. own.Select(powerUp => CardOf(powerUp, level))],
            TeamBPowerups = [.. theirs.Select(powerUp => CardOf(powerUp, level))],
            PlayerLevel = PlayerStateManager.Instance!.LocalPlayerState.GetResourceAmount(Tarvo.Enums.Resources.Level),
            HostTier = mode == RaceMode.TimeTrial1P ? Tiers.Tier0 : TiersManager.CurrentTier,
        });
    }

    /// <summary>A driver as the player owns it, with its cards, its rank and the parts of its kart.</summary>
    public static LocalSetupData.CharacterData DriverOf(Characters driver)
    {
        CharacterState state = CharactersManager.GetCharacterState(driver);
        return new LocalSetupData.CharacterData(state.Type)
        {
            SpeedLevel = Math.Max(1, state.Speed.Level),
            PowerLevel = Math.Max(1, state.Power.Level),
            TechniqueLevel = Math.Max(1, state.Technique.Level),
            CharacterRank = state.Rank.Level,
            NameID = CharacterDefinition.Get(state.Type)?.NameStringID ?? 0,
            CarParts = [.. state.CarParts.Select(part => new CarPartTypePair { CarPartType = part.Key, CarPart = part.Value })],
        };
    }

    private static LocalSetupData.CharacterData[] DriversOf(CharacterLoadout loadout) =>
        [.. CharactersManager.Instance!.GetCachedCharacterSlots(loadout).Select(slot => DriverOf(slot.Character))];

    private static Glimlet[] PowerupsOf(GlimletLoadout loadout) => [.. GlimletManager.Instance!.GetCachedGlimletSlots(loadout).Select(slot => slot.Glimlet)];

    private static PlayerPowerup CardOf(Glimlet glimlet, int equalLevel)
    {
        GlimletDefinition definition = GlimletDefinition.Get(glimlet)!;
        int level = PracticeLoan.GetRaceLevel(glimlet, equalLevel);
        Data.Cards.GlimletUpgradeDataDefinition? upgrade = definition.GlimletUpgradeDataDefinitions.ElementAtOrDefault(level);
        return new PlayerPowerup
        {
            Type = GlimletManager.MapTypePowerupToServer(glimlet),
            Level = level,
            ChanceDouble = upgrade?.ChanceDouble ?? 0,
            ChanceTriple = upgrade?.ChanceTriple ?? 0,
            DurationMs = definition.DurationMs,
            DeploySequential = definition.DeploySequential,
        };
    }
}
