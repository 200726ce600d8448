using Corvane.Data.Chests;
using Corvane.Data.Store;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Rewards;

/// <summary>The box or the bundle that is shown from outside.</summary>
public sealed class ViewContentVisualsParameters : ViewParameters
{
    public ViewContentVisualsParameters(ChestTypeDefinition chest) => ChestDefinition = chest;

    public ViewContentVisualsParameters(StoreBundleDefinition bundle) => StoreBundleDefinition = bundle;

    public ChestTypeDefinition? ChestDefinition { get; }

    public StoreBundleDefinition? StoreBundleDefinition { get; }

    /// <summary>Whether the player has looked into it.</summary>
    public bool IsOpen { get; init; }
}
