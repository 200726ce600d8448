namespace Corvane.Screens.Garage;

/// <summary>The card in the garage that shows the same place.</summary>
public sealed class ViewGlimletSwapHighlightParameters(ViewGlimletState glimletStateView) : ViewParameters
{
    public ViewGlimletState GlimletStateView => glimletStateView;
}
