using Corvane.Backend.Player;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>A driver's rank before a race, and the experience that the race brought.</summary>
public sealed class ViewCharacterRankWithDeltaParameters(Characters characterID, CharacterRank before, int deltaXP) : ViewCharacterRankParameters(characterID, before)
{
    public int DeltaXP => deltaXP;
}
