using Corvane.Meta.Roster;

namespace Corvane.Screens.Garage;

/// <summary>The same with whether the player has the part.</summary>
public sealed class ViewCarPartState : ViewCarPartDefinition
{
    public Bindable<bool> Unlocked { get; } = new();

    protected override void OnSetup(ViewCarPartDefinitionParameters parameters)
    {
        base.OnSetup(parameters);
        Unlocked.Value = !CarPartsManager.GetCarPartState(parameters.CarPart).IsLocked;
    }
}
