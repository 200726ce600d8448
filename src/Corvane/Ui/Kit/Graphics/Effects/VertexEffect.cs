using System.Runtime.InteropServices;

namespace Corvane.Ui.Kit;

/// <summary>Changes how graphics are drawn corner by corner.</summary>
public abstract class VertexEffect : MeshEffect
{
    protected sealed override void Change(UiMesh mesh)
    {
        Span<UiVertex> vertices = CollectionsMarshal.AsSpan(mesh.Vertices);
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

    /// <param name="vertex">The corner.</param>
    /// <param name="bounds">What the whole graphic covers.</param>
    protected abstract void Change(ref UiVertex vertex, Rect bounds);
}
