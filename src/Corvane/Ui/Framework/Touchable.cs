namespace Corvane.Ui.Framework;

/// <summary>Catches presses and drags in its place, and shows nothing.</summary>
public sealed class Touchable : Graphic
{
    protected override void Populate(UiMesh mesh) { }
}
