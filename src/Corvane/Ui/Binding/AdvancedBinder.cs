namespace Corvane.Ui.Binding;

/// <summary>Switches all nodes on its object on and off together.</summary>
public sealed class AdvancedBinder : Component
{
    protected override void OnEnable() => Switch(on: true);

    protected override void OnDisable() => Switch(on: false);

    /// <summary>Bindings that stand alone are none of its nodes.</summary>
    private void Switch(bool on)
    {
        foreach (Component component in SceneObject.Components)
        {
            if (component is BinderNode and not SimpleBinder)
            {
                component.Enabled = on;
            }
        }
    }
}
