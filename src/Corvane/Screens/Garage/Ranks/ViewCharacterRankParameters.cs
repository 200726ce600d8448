using Corvane.Backend.Player;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>A driver's rank.</summary>
public class ViewCharacterRankParameters(Characters characterID, CharacterRank characterRank) : ViewParameters
{
    public Characters CharacterID => characterID;

    public CharacterRank CharacterRank => characterRank;
}
