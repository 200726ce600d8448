namespace Corvane.Screens.Garage;

/// <summary>A set of the player's power-ups.</summary>
public sealed class ViewGlimletLoadout : ViewLoadout<ViewGlimletLoadoutParameters, ViewGlimletState>
{
    protected override void OnSetup(ViewGlimletLoadoutParameters parameters) =>
        Show([.. parameters.GlimletSlots.Select(slot => new ViewGlimletDefinitionParameters(slot.Glimlet))]);
}
