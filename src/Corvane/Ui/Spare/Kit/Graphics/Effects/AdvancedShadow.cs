using System.Runtime.InteropServices;

namespace Corvane.Ui.Kit;

/// <summary>Draws its graphic once more in one colour, behind it and a little aside.</summary>
public class AdvancedShadow : MeshEffect
{
    private readonly Colour m_effectColour = Colour.Parse("#0C2C36");

    /// <summary>In the graphic's units.</summary>
    protected Vector2 EffectDistance { get; private set; } = new(4, -4);

    protected override void Change(UiMesh mesh) => AddBehind(mesh, EffectDistance);

    /// <summary>Puts a copy of the whole graphic behind it for each of the ways; the last one lies deepest.</summary>
    protected void AddBehind(UiMesh mesh, params ReadOnlySpan<Vector2> ways)
    {
        UiVertex[] vertices = [.. mesh.Vertices];
        int[] indices = [.. mesh.Indices];
        mesh.Vertices.Clear();
        mesh.Indices.Clear();
        uint colour = m_effectColour.ToRgba() & 0xFFFFFF;
        for (int i = ways.Length - 1; i >= -1; i--)
        {
            int first = mesh.Vertices.Count;
            mesh.Vertices.AddRange(vertices);
            mesh.Indices.AddRange(indices.Select(index => first + index));
            for (int vertex = first; i >= 0 && vertex < mesh.Vertices.Count; vertex++)
            {
                ref UiVertex corner = ref CollectionsMarshal.AsSpan(mesh.Vertices)[vertex];
                (corner.Position, corner.Colour) = (corner.Position + ways[i], colour | (corner.Colour & 0xFF000000));
            }
        }
    }
}
