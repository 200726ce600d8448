namespace Corvane.Ui.Kit;

/// <summary>Offers the opposite of being shown, for clips and bindings that can only say yes.</summary>
public sealed class DeactivateObject : Component
{
    public bool Inactive
    {
        get => !SceneObject.ActiveSelf;
        set => SceneObject.SetActive(!value);
    }
}
