namespace Engine;

/// <summary>A flame that streams out behind its object, with a white core.</summary>
public sealed class Flame : SoftEffect
{
    private const int Around = 9;

    /// <summary>From the nozzle to the tip: share of the length, share of the radius, share of the strength.</summary>
    private static readonly (float Along, float Radius, float Strength)[] s_rings = [(0, 0.75f, 1), (0.12f, 1, 0.95f), (0.45f, 0.72f, 0.6f), (1, 0.05f, 0)];

    public float Length { get; set; } = 1.8f;

    public float Radius { get; set; } = 0.26f;

    internal override void AddTo(DynamicMesh mesh, Vector3 eye)
    {
        float strength = StrengthAt(Vector3.Distance(eye, Transform.Position)), length = Length * (0.88f + (0.12f * MathF.Sin((float)Time.Now * 61)));
        if (strength > 0)
        {
            AddCone(mesh, length, Radius, strength, Colour);
            AddCone(mesh, length * 0.5f, Radius * 0.6f, strength, Colour.White);
        }
    }

    private void AddCone(DynamicMesh mesh, float length, float radius, float strength, Colour colour)
    {
        (Vector3 nozzle, Vector3 back, Vector3 right, Vector3 up) = (Transform.Position, -Transform.Forward, Transform.Right, Transform.Up);
        var paint = new Vector3(colour.R, colour.G, colour.B);
        for (int ring = 0; ring < s_rings.Length; ring++)
        {
            for (int i = 0; i < Around; i++)
            {
                (float sin, float cos) = MathF.SinCos(i * MathF.Tau / Around);
                Vector3 place = nozzle + (back * (length * s_rings[ring].Along)) + (((right * cos) + (up * sin)) * (radius * s_rings[ring].Radius));
                int a = mesh.Add(new MeshVertex(place, Vector3.UnitY, paint, LightCover, strength * s_rings[ring].Strength)), b = i + 1 < Around ? a + 1 : a + 1 - Around;
                if (ring > 0)
                {
                    mesh.Triangle(a - Around, a, b);
                    mesh.Triangle(a - Around, b, b - Around);
                }
            }
        }
    }
}
