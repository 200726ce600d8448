using Corvane.Data;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Seasons;

/// <summary>The league to tell about.</summary>
public sealed class TierDetailsDialogParameters(TierDefinition selectedTierDef) : GuiPageParameters
{
    public TierDefinition SelectedTierDef => selectedTierDef;
}
