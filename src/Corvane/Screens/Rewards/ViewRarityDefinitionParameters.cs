using Tarvo.Enums;

namespace Corvane.Screens.Rewards;

/// <summary>The rarity whose look is shown.</summary>
public sealed class ViewRarityDefinitionParameters(Rarities rarity) : ViewParameters
{
    public Rarities Rarity => rarity;
}
