namespace Engine;

/// <summary>A soft light: a halo that faces the eye, or a disc that lies flat on the ground.</summary>
public sealed class Glow : SoftEffect
{
    private const int Around = 14;

    /// <summary>From the middle outwards: share of the radius, share of the strength.</summary>
    private static readonly (float Radius, float Strength)[] s_rings = [(0.3f, 0.62f), (0.62f, 0.2f), (1, 0)];

    private static readonly Vector2[] s_circle = [.. Enumerable.Range(0, Around).Select(i => new Vector2(MathF.Cos(i * MathF.Tau / Around), MathF.Sin(i * MathF.Tau / Around)))];

    public float Radius { get; set; } = 1;

    /// <summary>Lies in the object's own plane.</summary>
    public bool Flat { get; set; }

    /// <summary>The share of its strength that comes and goes many times a second.</summary>
    public float Flicker { get; set; }

    internal override void AddTo(DynamicMesh mesh, Vector3 eye)
    {
        Transform place = Transform;
        Vector3 way = eye - place.Position, toEye = Maths.Normalise(way);
        float strength = StrengthAt(way.Length()) * (1 - (Flicker * (0.5f + (0.5f * MathF.Sin((float)Time.Now * 53)))));
        if (strength <= 0)
        {
            return;
        }
        Vector3 right = Flat ? place.Right : Maths.Normalise(Vector3.Cross(Vector3.UnitY, toEye)), up = Flat ? place.Forward : Vector3.Cross(toEye, right);
        Vector3 centre = place.Position + (Flat ? place.Up * 0.04f : toEye * (Radius * 0.35f));             // before the thing that glows
        int middle = mesh.Add(Point(centre, strength));
        for (int ring = 0; ring < s_rings.Length; ring++)
        {
            for (int i = 0; i < Around; i++)
            {
                Vector2 away = s_circle[i] * (s_rings[ring].Radius * Radius);
                int a = mesh.Add(Point(centre + (right * away.X) + (up * away.Y), strength * s_rings[ring].Strength)), b = i + 1 < Around ? a + 1 : a + 1 - Around;
                if (ring == 0)
                {
                    mesh.Triangle(middle, a, b);
                }
                else
                {
                    mesh.Triangle(a - Around, a, b);
                    mesh.Triangle(a - Around, b, b - Around);
                }
            }
        }
    }
}
