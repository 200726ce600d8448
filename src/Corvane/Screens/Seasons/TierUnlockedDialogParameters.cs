using Corvane.Data;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Seasons;

/// <summary>The league that the player has reached.</summary>
public sealed class TierUnlockedDialogParameters(TierDefinition selectedTierDef) : GuiPageParameters
{
    public TierDefinition SelectedTierDef => selectedTierDef;
}
