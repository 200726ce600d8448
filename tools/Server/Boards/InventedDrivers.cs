using ClientDataApi;
using Protocol;
using Server.Accounts;
using Server.Game;
using StateServerApi;
using Tarvo.Enums;
using PlayerState = StateServerApi.PlayerState;

namespace Server.Boards;

/// <summary>
/// Drivers who stand on the boards between the players, so that nobody races alone. Each has the same name, kart and banner for ever, and
/// is about as good in every round. Their accounts have the numbers −1, −2 and so on, from the one with the most trophies down; who is fastest alone is another matter.
/// </summary>
internal sealed class InventedDrivers
{
    /// <summary>By how much of their place the drivers are better or worse in some rounds.</summary>
    private const double Moods = 0.5;

    /// <summary>By how many hundredths of a second equally fast drivers differ at most.</summary>
    private const int Luck = 30;

    private readonly GameData m_game;
    private readonly string[] m_names;
    private readonly Characters[] m_drivers;

    /// <summary>Each driver's usual place in time trials.</summary>
    private readonly int[] m_placesInTrials;

    public InventedDrivers(GameData game)
    {
        m_game = game;
        // who has joined the others later is not among them, so that everybody keeps his face
        m_drivers = [.. game.MakeOfflinePlayer().Characters!.Select(driver => driver!.Type).Where(driver => game.Definitions.KartOwnerOf(driver) == driver)];
        LocalisedString[] texts = [.. LocalisationDefinitions.decode(game.Texts(Languages.EnglishUS)).StringTable!.Strings!.OfType<LocalisedString>()];
        string[] Words(string kind) => [.. texts.Where(text => text.Id!.StartsWith(kind, StringComparison.Ordinal)).Select(text => text.Content!)];
        (string[] first, string[] second) = (Words("NAME_PREFIX_"), Words("NAME_SUFFIX_"));
        m_names = [.. Enumerable.Range(0, int.MaxValue).Select(turn => $"{first[Draw(turn, 1) % first.Length]} {second[Draw(turn, 2) % second.Length]}")
            .Where(game.Names.Fits).Distinct().Take(game.Online.Boards.InventedDrivers)];
        m_placesInTrials = [.. Enumerable.Range(1, m_names.Length).OrderBy(place => Draw(place, 7))];
    }

    /// <summary>Their lines on a board at a time. Wins grow through the week, and each time trial is driven at a moment of its own.</summary>
    public IEnumerable<Standing> StandingsIn(BoardRound round, long time)
    {
        BoardPlan plan = round.Board.PlanIn(m_game.Online.Boards);
        double part = round.PartAt(time);
        bool isTrial = round.Board == Board.TimeTrial;
        for (int driver = 1; driver <= m_names.Length; driver++)
        {
            int place = isTrial ? m_placesInTrials[driver - 1] : driver;
            double result = plan.ResultAt(place * (1 + (Moods * (Chance(round.UniqueId, driver) - 0.5))));
            long score = !isTrial ? (long)(result * part)
                : part >= Chance(round.UniqueId, -driver) ? ((long)(result * Trials.CourseOf(m_game, round).Time) / Trials.Hundredth) + (Draw(round.UniqueId, m_names.Length + driver) % Luck)
                : 0;
            if (score > 0)
            {
                yield return new Standing(-driver, m_names[driver - 1], DriverOf(driver), score);
            }
        }
    }

    /// <summary>What others see of an invented driver; null if there is none with this number.</summary>
    public PlayerState? Find(long account)
    {
        if (account >= 0 || account < -m_names.Length)
        {
            return null;
        }
        int place = (int)-account;
        PlayerState state = m_game.MakeOfflinePlayer();
        (state.AccountId, state.PlayerName) = (account, m_names[place - 1]);
        state.CharacterLoadouts!.First(set => set!.Type == state.ActiveCharacterLoadout)!.CharacterSlots![0]!.Character = DriverOf(place);
        state.ProfileLoadout = new StateServerApi.ProfileLoadout
        {
            Badges = [],
            Title = state.ProfileLoadout?.Title ?? 0,
            Frame = new FrameLoadout { Frame = Pick(m_game.Definitions.ProfileFrames!, 3), Colour = Pick(m_game.Definitions.ProfileColours!, 4) },
            Pattern = new PatternLoadout { Pattern = Pick(m_game.Definitions.ProfilePatterns!, 5), Colour = Pick(m_game.Definitions.ProfileColours!, 6) },
        };
        int trophies = (int)m_game.Online.Boards.Prestige.ResultAt(place);
        state.Resource(Resources.Trophies).Amount = state.Counter(Counters.MaxTrophies).Value = trophies;

        // a win brings some 30 trophies, and a loss takes some
        int races = 20 + (trophies / 8), wins = races * (30 + Draw(place, 8) % 30) / 100;
        (state.Counter(Counters.RacesRun).Value, state.Counter(Counters.RacesWon).Value, state.Counter(Counters.FirstPlaceFinishes).Value) = (races, wins, wins);
        // power-ups that only events bring belong to nobody
        Glimlet[] powerUps = [.. m_game.Definitions.GachaCards!.Where(card => card!.GachaCardType == GachaCardType.Glimlet).Select(card => (Glimlet)card!.Target)];
        state.Counter(Counters.GlimletsUnlocked).Value = Math.Min(powerUps.Length, 5 + (trophies / 300));
        (state.Counter(Counters.DistanceDriven).Value, state.Counter(Counters.GlimletsActivated).Value) = (races * 3200, races * 14);
        state.Character(DriverOf(place)).Uses = races;
        state.Glimlet(powerUps[Draw(place, 9) % powerUps.Length]).Uses = races;
        state.Tier = m_game.Definitions.Tiers!.Where(tier => tier!.EntryTrophies <= trophies).MaxBy(tier => tier!.TierIndex)!.Tier;
        return state;

        ProfileItem Pick(ProfileItemDefinition?[] all, int what) => all[Draw(place, what) % all.Length]!.ProfileItem;
    }

    private Characters DriverOf(int place) => m_drivers[Draw(place, 0) % m_drivers.Length];

    private static double Chance(int round, int what) => Draw(round, what) / (double)int.MaxValue;

    /// <summary>A number that looks like luck, and is the same for ever.</summary>
    private static int Draw(int of, int what)
    {
        ulong mixed = ((ulong)(uint)of << 32 | (uint)what) + 0x9E3779B97F4A7C15;
        mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
        return (int)((mixed ^ (mixed >> 31)) >> 33);
    }
}
