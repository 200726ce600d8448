using Corvane.Meta.Roster;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.Net;

/// <summary>A racer was hit and for how long it suffers.</summary>
public sealed class CharacterDamageExplosiveActionMessage(int playerIndex, bool canSend) : ActionMessage(ActionType.CharacterDamageExplosive, "CharacterDamageExplosive", playerIndex, canSend)
{
    /// <summary>Seconds.</summary>
    public float Duration { get; private set; }

    public int AggressorId { get; private set; }

    public Glimlet PowerupType { get; private set; }

    public void Send(float duration, int aggressorId, Glimlet powerupType)
    {
        if (Outgoing is { IntParams: { } ints, FloatParams: { } floats })
        {
            ints[Layout.SendInt.ArgPowerup] = (int)GlimletManager.MapTypePowerupToServer(powerupType);
            ints[Layout.SendInt.ArgOriginatorIndex] = aggressorId;
            floats[Layout.SendFloat.ArgModifier] = duration;
            SendMessage(Now);
        }
    }

    protected override void Read(PlayerAction action)
    {
        AggressorId = action.IntParams![Layout.ResultInt.ArgOriginatorIndex];
        PowerupType = PowerupOf(action.IntParams[Layout.ResultInt.ArgPowerup]);
        Duration = action.FloatParams![Layout.ResultFloat.ArgModifier];
    }
}
