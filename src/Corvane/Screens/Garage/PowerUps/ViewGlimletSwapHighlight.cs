using Corvane.Ui.Framework;

namespace Corvane.Screens.Garage;

/// <summary>A place of the set that the player can choose for another power-up. One that cannot take it stays dark.</summary>
public sealed class ViewGlimletSwapHighlight : ViewBase<ViewGlimletSwapHighlightParameters>
{
    private readonly ViewGlimletState m_glimletView = null!;

    public Bindable<bool> IsOpen { get; } = new();

    /// <summary>It is the place that the power-up will have.</summary>
    public Bindable<bool> IsTarget { get; } = new();

    public QXButton Button => GetComponent<QXButton>()!;

    protected override void OnSetup(ViewGlimletSwapHighlightParameters parameters)
    {
        m_glimletView.Refresh(parameters.GlimletStateView.ViewParameters);
        IsOpen.Value = parameters.GlimletStateView.Button.Interactable;
    }
}
