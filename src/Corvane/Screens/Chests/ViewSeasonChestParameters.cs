using Corvane.Data.Chests;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Chests;

/// <summary>The box that a season brings as things stand, and the one that it can still become; null for none.</summary>
public sealed class ViewSeasonChestParameters(ChestTypeDefinition? currentChestDefinition, ChestTypeDefinition? upgradeChestDefinition) : ViewParameters
{
    public ChestTypeDefinition? CurrentChestDefinition => currentChestDefinition;

    public ChestTypeDefinition? UpgradeChestDefinition => upgradeChestDefinition;
}
