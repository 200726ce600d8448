using Corvane.Backend.Player;
using Corvane.Data.Racing;
using Corvane.Race.Net;
using Tarvo.Enums;

namespace Corvane.Screens.Profile;

/// <summary>A dressed banner, and whose it is.</summary>
/// <param name="playerName">Who stands on it.</param>
/// <param name="captain">The driver beside the name.</param>
/// <param name="loadout">What dresses it.</param>
public sealed class ViewPlayerProfileParameters(string playerName, Characters captain, ProfileLoadoutState loadout) : ViewParameters
{
    /// <summary>The banner that a player has chosen.</summary>
    public ViewPlayerProfileParameters(PlayerState player) : this(player.PlayerName, player.SelectedCharacter, player.ProfileLoadout)
    {
    }

    /// <summary>The banner of a racer.</summary>
    public ViewPlayerProfileParameters(SessionPlayer racer) : this(racer.Name, racer.CharacterId, ReadLoadout(racer.ProfileLoadout))
    {
    }

    public string PlayerName => playerName;

    public Characters Captain => captain;

    public ProfileLoadoutState Loadout => loadout;

    private static ProfileLoadoutState ReadLoadout(RaceDataDefinition.ProfileLoadout loadout) => new()
    {
        Title = loadout.Title,
        Frame = loadout.Frame,
        FrameColour = loadout.FrameColour,
        Pattern = loadout.Pattern,
        PatternColour = loadout.PatternColour,
        Badges = loadout.Badges ?? [],
        BadgeTiers = loadout.BadgeTiers ?? [],
    };
}
