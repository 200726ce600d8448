using Corvane.Meta.Roster;

namespace Corvane.Screens.Garage;

/// <summary>A set of the player's power-ups, each at the level that it races with.</summary>
public sealed class ViewGlimletLoadout : ViewLoadout<ViewGlimletLoadoutParameters, ViewGlimletState>
{
    protected override void OnSetup(ViewGlimletLoadoutParameters parameters) =>
        Show([.. parameters.GlimletSlots.Select(slot => new ViewGlimletDefinitionParameters(slot.Glimlet) { GlimletLevelOverride = PracticeLoan.GetRaceLevel(slot.Glimlet, parameters.GlimletLevelOverride) })]);
}
