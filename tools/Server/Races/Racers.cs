using ClientDataApi;
using RaceServerAPI;
using Server.Accounts;
using Server.Game;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Races;

/// <summary>Makes the racers of a team from what its player has chosen.</summary>
internal static class Racers
{
    /// <summary>A player's active set: its leader alone, or with all who help.</summary>
    public static PlayerInformation[] From(GameData game, PlayerState state, int count, string? name)
    {
        PlayerPowerup[] powerUps = [.. state.GlimletLoadouts!.First(set => set!.Type == state.ActiveGlimletLoadout)!.GlimletSlots!.Select(slot => MakePowerUp(game, state, slot!.Glimlet))];
        return [.. state.CharacterLoadouts!.First(set => set!.Type == state.ActiveCharacterLoadout)!.CharacterSlots!.Take(count).Select((slot, index) =>
        {
            PlayerCharacter driver = state.Character(slot!.Character);
            int LevelOf(GachaCardType kind) => driver.Stashes?.FirstOrDefault(stash => stash!.Type == kind)?.Level ?? 0;
            return new PlayerInformation
            {
                Online = true,
                IsParticipant = true,
                Name = index == 0 ? name : null,
                PlayerId = state.AccountId,
                PlayerLevel = state.Resource(Resources.Level).Amount,
                Trophies = state.Resource(Resources.Trophies).Amount,
                Character = slot.Character,
                CharacterRank = driver.Rank?.Level ?? 0,
                SpeedLevel = LevelOf(GachaCardType.CharacterSpeed),
                PowerLevel = LevelOf(GachaCardType.CharacterPower),
                TechniqueLevel = LevelOf(GachaCardType.CharacterTechnique),
                CarParts = [.. (driver.CarParts ?? []).Select(part => new RaceServerAPI.CarPartTypePair { CarPartType = part!.Type, CarPart = part.Value })],
                PlayerPowerups = powerUps,
                ProfileLoadout = MakeBanner(state.ProfileLoadout),
                TeamMemberStatus = index == 0 ? TeamMemberStatus.Dominant : TeamMemberStatus.Subservient,
                IndexInTeam = index,
            };
        })];
    }

    /// <summary>Adds teams of computers until a race has all that it needs.</summary>
    /// <param name="server">Where it is driven.</param>
    /// <param name="teams">Those of its players.</param>
    /// <param name="leader">Whom all others follow, and who cannot be a rival as well; null for nobody.</param>
    /// <param name="mode">How many teams of how many drivers there are.</param>
    /// <param name="like">As strong as whom they are.</param>
    public static void FillUp(GameServer server, List<RaceTeam> teams, PlayerInformation? leader, RaceModeDefinition mode, PlayerState like)
    {
        HashSet<Characters> taken = [.. teams.SelectMany(team => team.Racers).Select(racer => racer.Character), .. leader is null ? Array.Empty<Characters>() : [leader.Character]];
        while (teams.Count < mode.Teams)
        {
            PlayerInformation[] racers = Invent(server.Game, server.Chance, like, mode.CharactersPerTeam, taken);
            RaceServerAPI.ProfileLoadout banner = DrawBanner(server.Game.Definitions, server.ChanceOfLooks);
            Array.ForEach(racers, racer => racer.ProfileLoadout = banner);
            teams.Add(new RaceTeam(0, isComputer: true, racers));
        }
    }

    /// <summary>Drivers of a computer who are about as strong as a player, and none of those who are taken.</summary>
    public static PlayerInformation[] Invent(GameData game, Chance chance, PlayerState like, int count, HashSet<Characters> taken)
    {
        PlayerState state = game.MakeOfflinePlayer();
        foreach (SlotsCharacter? slot in state.CharacterLoadouts!.First(set => set!.Type == state.ActiveCharacterLoadout)!.CharacterSlots!)
        {
            Characters[] all = [.. state.Characters!.Select(one => one!.Type)], free = [.. all.Where(one => !taken.Any(other => game.BaseOf(other) == game.BaseOf(one)))];
            slot!.Character = chance.Pick(free.Length > 0 ? free : all);
            taken.Add(slot.Character);
        }
        Glimlet[] owned = [.. like.Glimlets!.Select(one => one!.Type).Where(like.Owns)];
        List<Glimlet> left = [.. owned];
        foreach (SlotsGlimlet? slot in state.GlimletLoadouts!.First(set => set!.Type == state.ActiveGlimletLoadout)!.GlimletSlots!)
        {
            slot!.Glimlet = chance.Pick<Glimlet>(left.Count > 0 ? left : owned);
            left.Remove(slot.Glimlet);
            state.Cards(slot.Glimlet).Level = like.Cards(slot.Glimlet).Level;
        }
        (state.Resource(Resources.Level).Amount, state.Resource(Resources.Trophies).Amount) = (like.Resource(Resources.Level).Amount, AboutAsMany(game, chance, like.Resource(Resources.Trophies).Amount));
        return From(game, state, count, null);
    }

    /// <summary>Up to a tenth more trophies than a player has, or fewer, as long as they belong to the same league.</summary>
    private static int AboutAsMany(GameData game, Chance chance, int trophies)
    {
        int[] leagues = [.. game.Definitions.Tiers!.Select(tier => tier!.EntryTrophies)];
        int next = leagues.Where(entry => entry > trophies).DefaultIfEmpty(int.MaxValue).Min();
        return chance.Between(Math.Max(trophies - (trophies / 10), leagues.Where(entry => entry <= trophies).Max()), Math.Min(trophies + (trophies / 10), next - 1));
    }

    /// <summary>The driver whom all others follow where that is the task, or null.</summary>
    public static PlayerInformation? FindLeader(GameData game, GameplayModifier[] modifiers) => !modifiers.Contains(GameplayModifier.SlipstreamMayhem) ? null : new PlayerInformation
    {
        Character = Array.Find(game.Definitions.GameplayModifiers!, one => one!.GameplayModifier == GameplayModifier.SlipstreamMayhem)!.Properties!.Character,
        Team = Team.TeamSlipstreamMayhem,
        TeamMemberStatus = TeamMemberStatus.Neutral,
        Online = true,
        PlayerLevel = 1,
    };

    private static PlayerPowerup MakePowerUp(GameData game, PlayerState state, Glimlet type)
    {
        GlimletDefinition definition = Array.Find(game.Definitions.Glimlets!, one => one!.Glimlet == type)!;
        int level = state.Cards(type).Level;
        GlimletUpgrades? upgrade = definition.UpgradeData?.ElementAtOrDefault(level);
        return new PlayerPowerup
        {
            Type = Enum.Parse<PowerupServerMapping>(type.ToString()),
            Level = level,
            ChanceDouble = upgrade?.ChanceDouble ?? 0,
            ChanceTriple = upgrade?.ChanceTriple ?? 0,
            DeploySequential = definition.DeploySequential,
        };
    }

    /// <summary>One of the banners that are prepared for rivals.</summary>
    private static RaceServerAPI.ProfileLoadout DrawBanner(GameDefinitions definitions, Chance chance)
    {
        ProfileLoadoutDefinition banner = chance.Pick(Array.FindAll(definitions.ProfileLoadouts!, one => one!.ProfileLoadout != Tarvo.Enums.ProfileLoadout.Default))!;
        return new()
        {
            Badges = banner.Badges ?? [],
            BadgeTiers = banner.BadgeTiers ?? [],
            Title = banner.Title,
            Frame = banner.Frame,
            FrameColour = banner.FrameColour,
            Pattern = banner.Pattern,
            PatternColour = banner.PatternColour,
        };
    }

    private static RaceServerAPI.ProfileLoadout? MakeBanner(StateServerApi.ProfileLoadout? banner) => banner is null ? null : new RaceServerAPI.ProfileLoadout
    {
        Badges = [.. (banner.Badges ?? []).OfType<BadgeLoadout>().Select(badge => badge.Badge)],
        BadgeTiers = [.. (banner.Badges ?? []).OfType<BadgeLoadout>().Select(badge => badge.Tier)],
        Title = banner.Title,
        Frame = banner.Frame?.Frame ?? 0,
        FrameColour = banner.Frame?.Colour ?? 0,
        Pattern = banner.Pattern?.Pattern ?? 0,
        PatternColour = banner.Pattern?.Colour ?? 0,
    };
}
