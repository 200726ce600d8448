using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Meta.Roster;

public sealed partial class GlimletManager
{
    /// <summary>No power-up.</summary>
    public const Glimlet PowerupNone = 0;

    /// <summary>The power-up that the race server's numbers stand for, from 1 on.</summary>
    private static readonly Glimlet[] s_serverNumbers =
        [.. Enum.GetValues<PowerupServerMapping>().Order().Select(number => Enum.Parse<Glimlet>(number.ToString()))];

    public static Glimlet MapTypeServerToPowerups(PowerupServerMapping number)
    {
        if ((uint)((int)number - 1) < (uint)s_serverNumbers.Length)
        {
            return s_serverNumbers[(int)number - 1];
        }
        QXOutput.LogError($"Unable to find powerup type matching the server type {number}");
        return PowerupNone;
    }

    public static PowerupServerMapping MapTypePowerupToServer(Glimlet glimlet)
    {
        int place = Array.IndexOf(s_serverNumbers, glimlet);
        if (place < 0)
        {
            QXOutput.LogError($"Unable to find server powerup matching the type {glimlet}");
        }
        return (PowerupServerMapping)(place + 1);
    }
}
