namespace Corvane.Screens.Garage;

/// <summary>A power-up as somebody else has it. It is only to be looked at.</summary>
public sealed class ViewRemoteGlimletState : ViewGlimletDefinition
{
    private readonly ViewGlimletCard? m_viewGlimletCard;

    protected override void OnSetup(ViewGlimletDefinitionParameters parameters)
    {
        base.OnSetup(parameters);
        if (parameters is ViewRemoteGlimletStateParameters { GlimletState: var state })
        {
            m_viewGlimletCard.OrNull()?.Refresh(new ViewGlimletCardParameters(state, parameters.GlimletLevelOverride));
        }
    }
}
