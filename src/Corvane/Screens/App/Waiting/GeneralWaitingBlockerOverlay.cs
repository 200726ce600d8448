using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>Keeps the player from pressing anything while something has to finish, and says what.</summary>
public sealed class GeneralWaitingBlockerOverlay : GuiPageContent
{
    public Bindable<bool> IsPurchasing { get; } = new();

    public Bindable<bool> IsUnloadingRace { get; } = new();

    public Bindable<bool> IsPreparingReplay { get; } = new();

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        OnEnter(parameters);
    }

    public override void OnEnter(GuiPageParameters? parameters)
    {
        WaitingBlockerType type = (parameters as GeneralWaitingBlockerOverlayParameters)?.BlockerType ?? WaitingBlockerType.None;
        IsPurchasing.Value = type == WaitingBlockerType.PurchaseBlocker;
        IsUnloadingRace.Value = type == WaitingBlockerType.RaceUnloader;
        IsPreparingReplay.Value = type == WaitingBlockerType.RaceReplayInitialiser;
    }

    /// <summary>What is waited for takes the page away.</summary>
    public override void OnBack() { }
}
