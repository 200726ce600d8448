using Corvane.Backend.Player;

namespace Corvane.Screens.Garage;

/// <summary>What somebody else has made of a power-up.</summary>
public sealed class ViewRemoteGlimletStateParameters(GlimletState glimletState) : ViewGlimletDefinitionParameters(glimletState.Type)
{
    public GlimletState GlimletState => glimletState;
}
