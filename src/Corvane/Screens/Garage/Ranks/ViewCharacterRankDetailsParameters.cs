using Corvane.Data.Drivers;

namespace Corvane.Screens.Garage;

/// <summary>One rank of a driver.</summary>
public sealed class ViewCharacterRankDetailsParameters(CharacterRankDefinition rankDefinition) : ViewParameters
{
    public CharacterRankDefinition RankDefinition => rankDefinition;
}
