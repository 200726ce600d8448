namespace Engine;

/// <summary>A band through several points.</summary>
public abstract class RibbonRenderer : PaintedRenderer
{
    /// <summary>Metres from edge to edge.</summary>
    public float Width { get; set; } = 0.3f;

    /// <summary>Makes the whole band wider or thinner.</summary>
    public float WidthMultiplier { get; set; } = 1;

    /// <summary>Adds a band through the knots. Pictures lie along it, once from its beginning to its end.</summary>
    private protected void AddBand(PaintMesh mesh, Vector3 eye, List<Knot> knots)
    {
        for (int i = 0; i < knots.Count; i++)
        {
            Knot knot = knots[i];
            Vector3 way = knots[Math.Min(i + 1, knots.Count - 1)].Place - knots[Math.Max(i - 1, 0)].Place;
            Vector3 across = knot.Across == default ? Maths.Normalise(Vector3.Cross(way, eye - knot.Place)) : knot.Across;
            across *= Width * WidthMultiplier / 2;
            uint colour = Colour.WithAlpha(Colour.A * knot.Opacity).ToRgba();
            float along = (float)i / (knots.Count - 1);
            mesh.Add(knot.Place - across, new Vector2(along, 0), colour);
            int last = mesh.Add(knot.Place + across, new Vector2(along, 1), colour);
            if (i > 0)
            {
                mesh.Triangle(last - 3, last - 2, last);
                mesh.Triangle(last - 3, last, last - 1);
            }
        }
    }

    /// <summary>A point of the band.</summary>
    /// <param name="Across">The way to one side, of length 1; zero turns the band to the eye.</param>
    private protected readonly record struct Knot(Vector3 Place, Vector3 Across, float Opacity);
}
