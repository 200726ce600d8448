namespace Engine;

/// <summary>Draws a band through points that somebody else keeps, each with its own side and colour.</summary>
public sealed class BandRenderer : PaintedRenderer
{
    private readonly List<(Vector3 Place, Vector3 Across, Colour Colour)> m_points = new(64);

    /// <summary>How solid the band is from its left edge at -1 to its right edge at 1; gaps make it several bands.</summary>
    public Vector2[] Profile { get; set; } = [new(-1, 1), new(1, 1)];

    public void Clear() => m_points.Clear();

    /// <param name="place">The middle of the band.</param>
    /// <param name="across">From there to its right edge.</param>
    /// <param name="colour">Its colour there.</param>
    public void Add(Vector3 place, Vector3 across, Colour colour) => m_points.Add((place, across, colour));

    internal override void AddTo(PaintMesh mesh, Vector3 eye)
    {
        for (int i = 0; i < m_points.Count; i++)
        {
            (Vector3 place, Vector3 across, Colour colour) = m_points[i];
            for (int j = 0; j < Profile.Length; j++)
            {
                int corner = mesh.Add(place + (across * Profile[j].X), new Vector2((float)i / m_points.Count, (Profile[j].X + 1) / 2), (Colour * colour.WithAlpha(colour.A * Profile[j].Y)).ToRgba());
                if (i > 0 && j > 0 && Profile[j].Y + Profile[j - 1].Y > 0)
                {
                    int before = corner - Profile.Length;
                    mesh.Triangle(before - 1, before, corner);
                    mesh.Triangle(before - 1, corner, corner - 1);
                }
            }
        }
    }

    protected internal override void OnDisable()
    {
        Clear();
        base.OnDisable();
    }
}
