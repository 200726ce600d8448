namespace Corvane.Ui.Kit;

/// <summary>Changes how the graphics on its object are drawn.</summary>
public abstract class MeshEffect : Component, IMeshModifier
{
    public void ModifyMesh(UiMesh mesh)
    {
        if (mesh.Vertices.Count > 0 && IsActiveAndEnabled)
        {
            Change(mesh);
        }
    }

    /// <summary>What a graphic covers.</summary>
    protected static Rect BoundsOf(UiMesh mesh)
    {
        (Vector2 min, Vector2 max) = (mesh.Vertices[0].Position, mesh.Vertices[0].Position);
        foreach (UiVertex vertex in mesh.Vertices)
        {
            (min, max) = (Vector2.Min(min, vertex.Position), Vector2.Max(max, vertex.Position));
        }
        return Rect.Between(min, max);
    }

    protected override void OnEnable() => Redraw();

    protected override void OnDisable() => Redraw();

    protected abstract void Change(UiMesh mesh);

    /// <summary>Lets the graphics be drawn anew when a setting has changed.</summary>
    protected void Redraw()
    {
        foreach (Component component in SceneObject.Components)
        {
            (component as Graphic).OrNull()?.SetDirty();
        }
    }
}
