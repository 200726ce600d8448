namespace Corvane.Ui.Kit;

/// <summary>Puts a canvas on the layer of the one above it, wherever its template is used.</summary>
public sealed class InheritCanvasSortingLayer : Component
{
    protected override void Start()
    {
        if (GetComponent<Canvas>() is { } own && Transform.Parent.OrNull()?.SceneObject.GetComponentInParent<Canvas>() is { } above)
        {
            own.SortingLayer = above.SortingLayer;
        }
    }
}
