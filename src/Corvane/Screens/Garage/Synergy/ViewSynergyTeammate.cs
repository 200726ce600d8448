using Corvane.Ui.Framework;
using Corvane.Ui.Kit;

namespace Corvane.Screens.Garage;

/// <summary>The face of somebody who goes together with a driver.</summary>
public sealed class ViewSynergyTeammate : ViewBase<ViewSynergyTeammateParameters>
{
    private readonly Sprite? m_hiddenTeammateIcon;

    public Bindable<Sprite?> Icon { get; } = new();

    public Bindable<bool> Available { get; } = new();

    public Bindable<bool> IncludesVariants { get; } = new();

    protected override void OnSetup(ViewSynergyTeammateParameters parameters)
    {
        Icon.Value = parameters.Available ? DriverPortraits.GetFace(parameters.Character) : m_hiddenTeammateIcon;
        (Available.Value, IncludesVariants.Value) = (parameters.Available, parameters.IncludesVariants);
    }
}
