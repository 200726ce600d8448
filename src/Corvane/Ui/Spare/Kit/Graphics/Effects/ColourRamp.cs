/*
 * Replaces the graphic's mesh with a row of quads, one for each stretch between neighbouring key
 * times of the gradient. Each quad starts in the colour at its near edge and has two corners
 * recoloured for its far edge. Without a gradient the mesh stays as it was.
 */
namespace Corvane.Ui.Kit;

/// <summary>Fills a graphic's place with a run of any number of colours, from left to right or from below.</summary>
public sealed class ColourRamp : MeshEffect
{
    private readonly bool m_vertical;

    public Gradient? Gradient
    {
        get;
        set
        {
            field = value;
            Redraw();
        }
    }

    protected override void Change(UiMesh mesh)
    {
        if (Gradient is not { } gradient)
        {
            return;
        }
        Rect bounds = BoundsOf(mesh);
        mesh.Clear();
        Vector2 along = m_vertical ? Vector2.UnitY : Vector2.UnitX;
        float from = 0;
        // The added 1 carries the last colour to the edge. Keys at 0, 0.3 and 1 give strips 0 to
        // 0.3 and 0.3 to 1; the first 0 and the second 1 add nothing.
        foreach (float to in gradient.Keys.Select(static key => key.Time).Append(1))
        {
            if (to <= from)
            {
                continue;
            }
            uint start = gradient.Evaluate(from).ToRgba(), end = gradient.Evaluate(to).ToRgba();
            mesh.AddQuad(Rect.Between(bounds.Min + (bounds.Size * along * from), bounds.Max - (bounds.Size * along * (1 - to))), default, start);
            // Corners 1 and 2 are the far edge of a vertical strip, 2 and 3 that of a horizontal
            // one.
            for (int corner = m_vertical ? 1 : 2; corner < (m_vertical ? 3 : 4); corner++)
            {
                int place = mesh.Vertices.Count - 4 + corner;
                mesh.Vertices[place] = mesh.Vertices[place] with { Colour = end };
            }
            from = to;
        }
    }
}
