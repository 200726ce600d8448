using System.Reflection;
using ClientDataApi;
using RaceServerAPI;
using Tarvo.Enums;

namespace Server.Races;

/// <summary>Decides what only a server can: what a box holds, from whom something is stolen, and the numbers of things that are new in the race.</summary>
/// <param name="definitions">Where actions have what they say.</param>
/// <param name="chance">Picks what boxes hold.</param>
/// <param name="racers">Who takes part.</param>
/// <param name="modifiers">What is special about the race.</param>
/// <param name="forAll">What each racer may ask for, also without a card of it; 0 for nothing.</param>
internal sealed class Referee(GameDefinitions definitions, Chance chance, IReadOnlyList<PlayerInformation> racers, GameplayModifier[] modifiers, PowerupServerMapping forAll = 0)
{
    /// <summary>No power-up places more at once. A game that asks for more must not use up the numbers of the others.</summary>
    private const int MostInARow = 16;

    /// <summary>A game may know of a power-up that got lost on the way here.</summary>
    private const int MostUnexplainedShots = 4;

    /// <summary>Boxes that a racer may open at once, and in each second after that.</summary>
    private const int BoxesAtOnce = 3, BoxesASecond = 1;

    private static readonly PropertyInfo[] s_places = [.. typeof(RaceActionDefinition).GetProperties().Where(place => place.Name.StartsWith("Arg", StringComparison.Ordinal))];

    /// <summary>What each racer fires next, and what some leaders carry behind it.</summary>
    private readonly Dictionary<int, (int Type, int Count)> m_held = [];
    private readonly Dictionary<int, (int Type, int Count)> m_second = [];

    /// <summary>How often each racer can still fire, with all that it was ever given.</summary>
    private readonly Dictionary<int, int> m_shots = [];
    private readonly Allowance[] m_boxes = [.. racers.Select(_ => new Allowance(BoxesAtOnce, BoxesASecond))];
    private readonly EventShots m_eventShots = new(definitions, modifiers, racers);

    /// <summary>No action has more arguments of a kind, but for those that name racers.</summary>
    private readonly int m_mostArguments = definitions.RaceActions!.Max(one => LengthOf(one!));
    private int m_lastNumber;

    /// <summary>What every racer holds.</summary>
    public RunningServerResynchronise Holdings => new()
    {
        Players = [.. racers.Select((_, index) => new RunningPlayerResynchronise
        {
            PlayerIndex = index,
            Powerup = (PowerupServerMapping)m_held.GetValueOrDefault(index).Type,
            SpawnNumber = m_held.GetValueOrDefault(index).Count,
            SecondaryPowerup = (PowerupServerMapping)m_second.GetValueOrDefault(index).Type,
        })],
    };

    /// <summary>Whether an action has arguments that no game sends. All other games would have to take them, too.</summary>
    public bool IsTooLong(PlayerAction action)
    {
        int most = action.ActionType == ActionType.CharacterPowerupSteal ? Math.Max(m_mostArguments, racers.Count) : m_mostArguments;
        return action.IntParams?.Length > most || action.FloatParams?.Length > most || action.BoolParams?.Length > most;
    }

    /// <summary>Turns an action as a game sends it into what all games get; false for a shot that the racer cannot have, and for what only the server says.</summary>
    public bool Judge(PlayerAction action, long now)
    {
        switch (action.ActionType)
        {
            case ActionType.PlayerFinished:
                return false;
            case ActionType.PowerupCollect:
                GiveFromBox(action, now);
                break;
            case ActionType.CharacterPowerupSteal:
                Steal(action);
                break;
            case ActionType.PowerupProjectileFire:
                return Fire(action, now);
            case ActionType.PowerupPatternSync:
                RaceActionDefinition pattern = Lengthen(action, RaceAction.ResultIntWeaponPatternSync);
                action.IntParams![pattern.ArgAbstractIDA] = TakeNumbers(Read(action, pattern.ArgSpawnNumber));
                break;
            case ActionType.CharacterPowerupGift:
                RaceActionDefinition gift = Lengthen(action, RaceAction.ResultIntPowerupGift);
                Keep(action.PlayerIndex, Math.Max(Read(action, gift.ArgPowerup), Read(action, gift.ArgSecondaryPowerup)), Read(action, gift.ArgSpawnNumber), Read(action, gift.ArgSecondaryPowerup) > 0);
                Empty(Read(action, gift.ArgOriginatorIndex));
                break;
        }
        return true;
    }

    /// <summary>A shot of the event costs nothing that is held. One that only says so is a shot like any other.</summary>
    private bool Fire(PlayerAction action, long now)
    {
        RaceActionDefinition places = Lengthen(action, RaceAction.ResultIntProjectileFire);
        int count = Math.Max(1, Read(action, places.ArgSpawnNumber));
        bool isForced = action.BoolParams?.ElementAtOrDefault(PlacesOf(RaceAction.SendBoolProjectileFire).ArgIsForced) == true;
        if (!(isForced && count == 1 && m_eventShots.Take(action.PlayerIndex, (PowerupServerMapping)Read(action, places.ArgPowerup), now)))
        {
            if (!MayFire(action.PlayerIndex))
            {
                return false;
            }
            Use(action.PlayerIndex, count);
        }
        action.IntParams![places.ArgNetworkID] = TakeNumbers(1);
        return true;
    }

    private bool MayFire(int index)
    {
        int left = m_shots.GetValueOrDefault(index, MostUnexplainedShots);
        m_shots[index] = Math.Max(0, left - 1);
        return left > 0;
    }

    /// <summary>One of the racer's own power-ups, sometimes two or three of them; or a weapon that its magnet drew in, which somebody else has.</summary>
    private void GiveFromBox(PlayerAction action, long now)
    {
        RaceActionDefinition places = Lengthen(action, RaceAction.ResultIntPowerupCollect);
        bool isSecondary = Read(action, places.ArgPowerup) < 0;
        int caught = Math.Max(Read(action, places.ArgPowerup), Read(action, places.ArgSecondaryPowerup));
        PlayerPowerup[] cards = [.. (caught > 0 ? racers.SelectMany(racer => racer.PlayerPowerups ?? []) : racers[action.PlayerIndex].PlayerPowerups ?? [])
            .OfType<PlayerPowerup>().Where(card => caught <= 0 || (int)card.Type == caught)];
        Array.Clear(action.IntParams!);
        if (!m_boxes[action.PlayerIndex].Take(now) || (cards.Length == 0 && (caught <= 0 || caught != (int)forAll)))
        {
            return;
        }
        PlayerPowerup card = cards.Length == 0 ? new PlayerPowerup { Type = forAll } : chance.Pick(cards);
        double draw = chance.Draw();
        int count = caught > 0 ? 1 : draw < card.ChanceDouble ? 2 : draw < card.ChanceDouble + card.ChanceTriple ? 3 : 1;
        action.IntParams![isSecondary ? places.ArgSecondaryPowerup : places.ArgPowerup] = (int)card.Type;
        action.IntParams[isSecondary ? places.ArgSecondarySpawnNumber : places.ArgSpawnNumber] = count;
        Keep(action.PlayerIndex, (int)card.Type, count, isSecondary);
    }

    /// <summary>Takes from the first of those named who holds anything.</summary>
    private void Steal(PlayerAction action)
    {
        int victim = (action.IntParams ?? []).FirstOrDefault(index => index != action.PlayerIndex && m_held.GetValueOrDefault(index).Count > 0, -1);
        action.IntParams = null;
        if (victim >= 0)
        {
            RaceActionDefinition places = Lengthen(action, RaceAction.ResultIntPowerupSteal);
            (int type, int count) = m_held[victim];
            Keep(action.PlayerIndex, type, count, isSecondary: false);
            Empty(victim);
            (action.IntParams![places.ArgTargetIndex], action.IntParams[places.ArgPowerup], action.IntParams[places.ArgSpawnNumber]) = (victim, type, count);
        }
    }

    private void Keep(int index, int type, int count, bool isSecondary)
    {
        m_shots[index] = m_shots.GetValueOrDefault(index, MostUnexplainedShots) + Math.Clamp(count, 0, MostInARow);
        bool isBehind = isSecondary && m_held.GetValueOrDefault(index).Count > 0;
        (isBehind ? m_second : m_held)[index] = (type, count);
    }

    private void Empty(int index)
    {
        m_held.Remove(index);
        m_second.Remove(index);
    }

    /// <summary>What is used up makes room for what the racer carries behind it.</summary>
    private void Use(int index, int count)
    {
        (int type, int left) = m_held.GetValueOrDefault(index);
        if (left > count)
        {
            m_held[index] = (type, left - count);
            return;
        }
        m_second.Remove(index, out (int Type, int Count) next);
        m_held[index] = next;
    }

    /// <summary>The first of so many numbers in a row.</summary>
    private int TakeNumbers(int count)
    {
        int first = m_lastNumber + 1;
        m_lastNumber += Math.Clamp(count, 1, MostInARow);
        return first;
    }

    private RaceActionDefinition Lengthen(PlayerAction action, RaceAction layout)
    {
        RaceActionDefinition places = PlacesOf(layout);
        int[] arguments = action.IntParams ?? [];
        Array.Resize(ref arguments, Math.Max(arguments.Length, LengthOf(places)));
        action.IntParams = arguments;
        return places;
    }

    private RaceActionDefinition PlacesOf(RaceAction layout) => Array.Find(definitions.RaceActions!, one => one!.RaceAction == layout)!;

    private static int LengthOf(RaceActionDefinition places) => s_places.Max(place => (int)place.GetValue(places)!) + 1;

    private static int Read(PlayerAction action, int place) => place >= 0 && place < action.IntParams!.Length ? action.IntParams[place] : 0;
}
