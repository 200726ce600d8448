using Corvane.Data;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Seasons;

/// <summary>The league that the player has reached.</summary>
public sealed class TierUnlockedDialogParameters(TierDefinition selectedTierDef) : GuiPageParameters
{
    public TierDefinition SelectedTierDef => selectedTierDef;

    /// <summary>Who has come with this league and those on the way to it. They show themselves afterwards.</summary>
    public IReadOnlyList<Characters> NewDrivers { get; init; } = [];
}
