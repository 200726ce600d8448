using StateServerApi;
using Tarvo.Enums;
using Record = StateServerApi.PlayerState;

namespace Corvane.Backend.Player;

/// <summary>What the player chooses without the server.</summary>
public sealed partial class PlayerStateManager
{
    /// <summary>Makes teams of drivers the player's own, and keeps them on this device.</summary>
    public void KeepCharacterLoadouts(CharacterLoadout active, LoadoutsCharacter?[] loadouts)
    {
        Record kept = LocalPlayerState.OfflinePlayerData.PlayerState;
        (kept.ActiveCharacterLoadout, kept.CharacterLoadouts) = (active, loadouts);
        LocalPlayerState.RepopulateCharacterLoadouts(kept);
        PlayerStateFile.Save(kept);
    }

    /// <summary>Makes sets of power-ups the player's own, and keeps them on this device.</summary>
    public void KeepGlimletLoadouts(GlimletLoadout active, LoadoutsGlimlet?[] loadouts)
    {
        Record kept = LocalPlayerState.OfflinePlayerData.PlayerState;
        (kept.ActiveGlimletLoadout, kept.GlimletLoadouts) = (active, loadouts);
        LocalPlayerState.RepopulateGlimletLoadouts(kept);
        PlayerStateFile.Save(kept);
    }
}
