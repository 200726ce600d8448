using Corvane.Backend.Player;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The driver whose ranks are listed, and the one that it has.</summary>
public sealed class RankDetailsDialogParameters(Characters characterID, CharacterRank characterRank) : GuiPageParameters
{
    public Characters CharacterID => characterID;

    public CharacterRank CharacterRank => characterRank;
}
