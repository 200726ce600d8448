namespace Corvane.Screens.Store;

/// <summary>A line of the offer that is shown at large: a kart part that is in it.</summary>
public sealed class StoreFrontLine : Component
{
    public Bindable<Sprite?> Sign { get; } = new();

    public Bindable<string> Label { get; } = new("");

    public void Show(Sprite? sign, string label)
    {
        SceneObject.SetActive(label.Length > 0);
        (Sign.Value, Label.Value) = (sign, label);
    }
}
