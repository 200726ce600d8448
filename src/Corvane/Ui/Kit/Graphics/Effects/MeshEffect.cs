using System.Runtime.InteropServices;

namespace Corvane.Ui.Kit;

/// <summary>Changes how the graphics on its object are drawn, corner by corner.</summary>
public abstract class MeshEffect : Component, IMeshModifier
{
    public void ModifyMesh(UiMesh mesh)
    {
        Span<UiVertex> vertices = CollectionsMarshal.AsSpan(mesh.Vertices);
        if (vertices.Length == 0 || !IsActiveAndEnabled)
        {
            return;
        }
        (Vector2 min, Vector2 max) = (vertices[0].Position, vertices[0].Position);
        foreach (ref UiVertex vertex in vertices)
        {
            (min, max) = (Vector2.Min(min, vertex.Position), Vector2.Max(max, vertex.Position));
        }
        foreach (ref UiVertex vertex in vertices)
        {
            Change(ref vertex, Rect.Between(min, max));
        }
    }

    protected override void OnEnable() => Redraw();

    protected override void OnDisable() => Redraw();

    /// <param name="bounds">What the whole graphic covers.</param>
    protected abstract void Change(ref UiVertex vertex, Rect bounds);

    /// <summary>Lets the graphics be drawn anew when a setting has changed.</summary>
    protected void Redraw()
    {
        foreach (Component component in SceneObject.Components)
        {
            (component as Graphic).OrNull()?.SetDirty();
        }
    }
}
