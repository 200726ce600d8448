using Corvane.Data.Store;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Shows one of two buttons for an offer: one for the player's money, one for what is earned in the game.</summary>
public sealed class StoreButtonStateSwitch : DualStateSwitch
{
    /// <summary>The offer.</summary>
    public StoreBundles StoreBundle
    {
        get;
        set
        {
            field = value;
            Evaluate();
        }
    }

    protected override bool EvaluateState() => StoreBundleDefinition.Get(StoreBundle)?.IsIAP == true;
}
