using Corvane.Meta.Roster;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Net;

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
