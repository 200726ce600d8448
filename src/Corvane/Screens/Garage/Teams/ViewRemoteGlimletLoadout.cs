namespace Corvane.Screens.Garage;

/// <summary>Somebody else's set of power-ups.</summary>
public sealed class ViewRemoteGlimletLoadout : ViewLoadout<ViewRemoteGlimletLoadoutParameters, ViewRemoteGlimletState>
{
    protected override void OnSetup(ViewRemoteGlimletLoadoutParameters parameters) =>
        Show([.. parameters.Glimlets.Select(powerUp => new ViewRemoteGlimletStateParameters(parameters.PlayerState.GetGlimletState(powerUp)) { GlimletLevelOverride = parameters.GlimletLevelOverride })]);
}
