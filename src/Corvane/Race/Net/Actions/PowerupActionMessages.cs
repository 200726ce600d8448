using Corvane.Meta.Roster;
using Corvane.Race.Simulation;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Net.Actions;

/// <summary>A racer takes a box: the server picks what is in it.</summary>
public sealed class PowerupCollectActionMessage(int playerIndex, bool canSend) : ActionMessage(ActionType.PowerupCollect, "PowerupCollect", playerIndex, canSend)
{
    public Glimlet PowerupType { get; private set; }

    public int SpawnNumber { get; private set; }

    /// <summary>Asks for a power-up, or for a certain one, into the first or the second slot.</summary>
    public void Send(Glimlet powerup, bool isSecondary)
    {
        if (Outgoing is { IntParams: { } ints })
        {
            int number = powerup == 0 ? 0 : (int)GlimletManager.MapTypePowerupToServer(powerup);
            ints[Layout.SendInt.ArgPowerup] = isSecondary ? -1 : number;
            ints[Layout.SendInt.ArgSecondaryPowerup] = isSecondary ? number : -1;
            SendMessage(Now);
        }
    }

    public override void HandleLocalAction(PlayerAction action, ConnectionLocal server)
    {
        Glimlet wanted = PowerupOf(Math.Max(action.IntParams![Layout.SendInt.ArgPowerup], action.IntParams[Layout.SendInt.ArgSecondaryPowerup]));
        base.HandleLocalAction(action, server);
        Character racer = RaceCharactersManager.Instance!.GetCharacterFromSessionIndex(action.PlayerIndex)!;
        IReadOnlyList<Glimlet> choices = wanted != 0 ? [wanted] : racer.SessionPlayer!.TeamID == Team.TeamA ? server.SetupData.GlimletsTeamA : server.SetupData.GlimletsTeamB;
        if (choices.Count == 0)
        {
            return;
        }
        Glimlet pick = choices[Rng.Shared.Range(0, choices.Count)];
        action.IntParams![Layout.ResultInt.ArgPowerup] = (int)GlimletManager.MapTypePowerupToServer(pick);
        action.IntParams[Layout.ResultInt.ArgSpawnNumber] = GetGlimletSpawnCount(racer.Params.GetPowerupModifiers(pick));
    }

    protected override void Read(PlayerAction action)
    {
        (int[] ints, Data.RaceActionDefinition places) = (action.IntParams!, Layout.ResultInt);
        bool isPrimary = ints[places.ArgPowerup] != 0;
        PowerupType = PowerupOf(ints[isPrimary ? places.ArgPowerup : places.ArgSecondaryPowerup]);
        SpawnNumber = ChargesOf(ints[isPrimary ? places.ArgSpawnNumber : places.ArgSecondarySpawnNumber]);
    }

    private static int GetGlimletSpawnCount(CharacterParameters.PowerupModifier modifier)
    {
        float chance = Rng.Shared.Value();
        return chance < modifier.m_chanceDouble ? 2 : chance < modifier.m_chanceDouble + modifier.m_chanceTriple ? 3 : 1;
    }
}

/// <summary>A racer steals what one of several others holds.</summary>
public sealed class CharacterPowerupStealActionMessage(int playerIndex, bool canSend) : ActionMessage(ActionType.CharacterPowerupSteal, "PowerupSteal", playerIndex, canSend)
{
    /// <summary>The one it was taken from; -1 when nobody had anything.</summary>
    public int OpponentIndex { get; private set; } = -1;

    public Glimlet PowerupType { get; private set; }

    public int SpawnNumber { get; private set; }

    /// <summary>Names those it may be taken from, the best one first.</summary>
    public void Send(IEnumerable<int> characterIds)
    {
        if (Outgoing is not null)
        {
            Outgoing.IntParams = [.. characterIds];
            SendMessage(Now);
        }
    }

    public override void HandleLocalAction(PlayerAction action, ConnectionLocal server)
    {
        int[] candidates = action.IntParams ?? [];
        action.IntParams = null;
        foreach (int index in candidates)
        {
            if (RaceCharactersManager.Instance!.GetCharacterFromSessionIndex(index) is { PowerupReadyToDeploy: true } victim)
            {
                action.IntParams = new int[Layout.ResultInt.ArgumentCount];
                action.IntParams[Layout.ResultInt.ArgTargetIndex] = index;
                action.IntParams[Layout.ResultInt.ArgPowerup] = (int)GlimletManager.MapTypePowerupToServer(victim.Params.GetPowerupType());
                action.IntParams[Layout.ResultInt.ArgSpawnNumber] = victim.Params.GetPowerupSpawnCount();
                victim.Params.AssignPowerup(0, 0, steal: false);
                return;
            }
        }
    }

    protected override void Read(PlayerAction action)
    {
        (OpponentIndex, PowerupType, SpawnNumber) = action.IntParams is { } ints
            ? (ints[Layout.ResultInt.ArgTargetIndex], PowerupOf(ints[Layout.ResultInt.ArgPowerup]), ChargesOf(ints[Layout.ResultInt.ArgSpawnNumber]))
            : (-1, 0, 0);
    }
}

/// <summary>A team-mate hands its power-up to a racer.</summary>
public sealed class CharacterPowerupGiftActionMessage(int playerIndex, bool canSend) : ActionMessage(ActionType.CharacterPowerupGift, "PowerupGift", playerIndex, canSend)
{
    public int GiverIndex { get; private set; } = -1;

    public Glimlet PowerupType { get; private set; }

    public int SpawnNumber { get; private set; }

    public bool IsDebug { get; private set; }

    /// <summary>Whether the gift goes to the second slot.</summary>
    public bool SecondaryGift { get; private set; }

    public void Send(Glimlet powerupType, int spawnNumber, int giverIndex, bool isDebug, bool secondaryGift)
    {
        if (Outgoing is { IntParams: { } ints, BoolParams: { } bools })
        {
            int number = (int)GlimletManager.MapTypePowerupToServer(powerupType);
            ints[Layout.SendInt.ArgPowerup] = secondaryGift ? -1 : number;
            ints[Layout.SendInt.ArgSecondaryPowerup] = secondaryGift ? number : -1;
            ints[Layout.SendInt.ArgSpawnNumber] = spawnNumber;
            ints[Layout.SendInt.ArgOriginatorIndex] = giverIndex;
            bools[Layout.SendBool.ArgIsDebug] = isDebug;
            SendMessage(Now);
        }
    }

    protected override void Read(PlayerAction action)
    {
        IsDebug = action.BoolParams is { } bools && bools[Layout.ResultBool.ArgIsDebug];
        if (action.IntParams is not { } ints)
        {
            (PowerupType, SpawnNumber, GiverIndex, SecondaryGift) = (0, 0, -1, false);
            return;
        }
        SecondaryGift = ints[Layout.ResultInt.ArgPowerup] < 1;
        PowerupType = PowerupOf(ints[SecondaryGift ? Layout.ResultInt.ArgSecondaryPowerup : Layout.ResultInt.ArgPowerup]);
        (SpawnNumber, GiverIndex) = (ChargesOf(ints[Layout.ResultInt.ArgSpawnNumber]), ints[Layout.ResultInt.ArgOriginatorIndex]);
    }
}
