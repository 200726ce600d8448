namespace Engine;

/// <summary>A band through several points.</summary>
public abstract class RibbonRenderer : PaintedRenderer
{
    /// <summary>Metres from edge to edge.</summary>
    public float Width { get; set; } = 0.3f;

    /// <summary>Makes the whole band wider or thinner.</summary>
    public float WidthMultiplier { get; set; } = 1;

    /// <summary>How solid the band is from one edge at -1 to the other at 1.</summary>
    public Vector2[] Profile { get; set; } = [new(-1, 1), new(1, 1)];

    /// <summary>Adds a band through the knots. Pictures lie along it, once from its beginning to its end.</summary>
    private protected void AddBand(PaintMesh mesh, Vector3 eye, List<Knot> knots)
    {
        for (int i = 0; i < knots.Count; i++)
        {
            Knot knot = knots[i];
            Vector3 way = knots[Math.Min(i + 1, knots.Count - 1)].Place - knots[Math.Max(i - 1, 0)].Place;
            Vector3 across = knot.Across == default ? Maths.Normalise(Vector3.Cross(way, eye - knot.Place)) : knot.Across;
            across *= Width * WidthMultiplier / 2;
            float along = (float)i / (knots.Count - 1);
            for (int j = 0; j < Profile.Length; j++)
            {
                uint colour = Colour.WithAlpha(Colour.A * knot.Opacity * Profile[j].Y).ToRgba();
                int corner = mesh.Add(knot.Place + (across * Profile[j].X), new Vector2(along, (Profile[j].X + 1) / 2), colour);
                if (i > 0 && j > 0)
                {
                    int before = corner - Profile.Length;
                    mesh.Triangle(before - 1, before, corner);
                    mesh.Triangle(before - 1, corner, corner - 1);
                }
            }
        }
    }

    /// <summary>A point of the band.</summary>
    /// <param name="Across">The way to one side, of length 1; zero turns the band to the eye.</param>
    private protected readonly record struct Knot(Vector3 Place, Vector3 Across, float Opacity);
}
