using System.Runtime.InteropServices;

namespace Corvane.Ui.Kit;

/// <summary>Changes how graphics are drawn corner by corner.</summary>
public abstract class VertexEffect : MeshEffect
{
    protected sealed override void Change(UiMesh mesh)
    {
        Rect bounds = BoundsOf(mesh);
        foreach (ref UiVertex vertex in CollectionsMarshal.AsSpan(mesh.Vertices))
        {
            Change(ref vertex, bounds);
        }
    }

    /// <param name="vertex">The corner.</param>
    /// <param name="bounds">What the whole graphic covers.</param>
    protected abstract void Change(ref UiVertex vertex, Rect bounds);
}
