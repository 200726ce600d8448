using Corvane.Ui.Framework;

namespace Corvane.Screens.Garage;

/// <summary>The cap of a power-up, by which one sees from afar whether it is taken along.</summary>
public sealed class ViewGlimletCap : ViewBase<ViewGlimletCapParameters>
{
    public Bindable<bool> IsLit { get; } = new();

    public Bindable<bool> IsActivated { get; } = new();

    public Bindable<bool> Unlocked { get; } = new();

    protected override void OnSetup(ViewGlimletCapParameters parameters) =>
        (IsLit.Value, IsActivated.Value, Unlocked.Value) = (parameters.IsLit, parameters.IsActivated, parameters.Unlocked);
}
