namespace Corvane.Race.Presentation;

/// <summary>What always stays far away: a ring of hills, already mixed with the fog, and clouds above it.</summary>
internal static class Backdrop
{
    private const int Around = 140;
    private const float Radius = 420;
    private const float Base = -20;
    private const float Height = 60;
    private const int Clouds = 26;

    public static Mesh Build(ZoneLook zone, int seed)
    {
        var mesh = new MeshBuilder();
        AddHills(mesh, zone, seed);
        AddClouds(mesh, zone, new Rng(seed));
        return mesh.Build();
    }

    private static void AddHills(MeshBuilder mesh, ZoneLook zone, int seed)
    {
        Vector3 low = Vector3.Lerp(zone.Soil.First, zone.Light.Fog, 0.8f), high = Vector3.Lerp(zone.Soil.Second, zone.Light.Fog, 0.6f);
        Vector3[] colours = [low, Vector3.Lerp(low, high, 0.5f), high], before = Column(0);
        for (int i = 1; i <= Around; i++)
        {
            Vector3[] after = Column(i % Around);
            for (int k = 0; k < 2; k++)
            {
                mesh.Quad(Vertex(before[k], colours[k]), Vertex(before[k + 1], colours[k + 1]), Vertex(after[k + 1], colours[k + 1]), Vertex(after[k], colours[k]));
            }
            before = after;
        }

        Vector3[] Column(int i)
        {
            (float x, float z) = MathF.SinCos(i * MathF.Tau / Around);
            float height = Math.Max(2, Height * (0.55f + (Noise.At((x * 3) + (seed * 7), seed, z * 3) * 0.5f) + (Noise.At((x * 9) + (seed * 3), seed, z * 9) * 0.25f)));
            return [new(x * Radius, Base, z * Radius), new(x * Radius * 1.02f, Base + (height * 0.55f), z * Radius * 1.02f), new(x * Radius * 1.05f, Base + height, z * Radius * 1.05f)];
        }

        static MeshVertex Vertex(Vector3 place, Vector3 colour) => new(place, Vector3.UnitY, colour, 0);
    }

    private static void AddClouds(MeshBuilder mesh, ZoneLook zone, Rng random)
    {
        if (zone.Light.SkyShape.Z > 0)
        {
            return;                                             // stars instead
        }
        Model cloud = Resources.Load<Model>("cloud")!;
        for (int i = 0; i < Clouds; i++)
        {
            float turn = (i + random.Range(-0.3f, 0.3f)) * MathF.Tau / Clouds, scale = random.Range(0.9f, 1.9f);
            Matrix4x4 place = Matrix4x4.CreateScale(scale * 1.35f, scale * 0.8f, scale) * Matrix4x4.CreateTranslation(0, random.Range(60f, 150f), 410) * Matrix4x4.CreateRotationY(turn);
            mesh.Model(cloud.Data(1), place, Vector3.Lerp(Vector3.One, zone.Light.Horizon, 0.25f));
        }
    }
}
