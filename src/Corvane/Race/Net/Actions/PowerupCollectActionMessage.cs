using Corvane.Meta.Roster;
using Corvane.Race.Simulation;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Net;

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
        Character racer = RaceScene.Racers.GetCharacterFromSessionIndex(action.PlayerIndex)!;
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
        (int[] ints, Data.Racing.RaceActionDefinition places) = (action.IntParams!, Layout.ResultInt);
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
