/*
 * Fills the space around and below the roads with square tiles of cloud and floor. Build takes the
 * extent and the lowest road from the terrain, lays tiles past the extent by a margin, and adds a
 * near mesh, a far mesh and a floor for each, so that the scenery can pick them by distance.
 */
namespace Corvane.Race.Presentation;

/// <summary>Where there is no land, clouds lie far below the road, and a white floor below them.</summary>
internal static class SeaOfClouds
{
    private const float BelowRoad = 22;
    private const float Margin = 220;
    private const float Spacing = 44;
    private const float FloorTile = 120;

    public static void Build(Terrain terrain, StaticScenery scenery)
    {
        (float west, float south, float east, float north) = terrain.Extent;
        float level = terrain.LowestRoad - BelowRoad;
        // The fixed seed gives the same clouds on each build, as long as the draws below keep
        // their number and order.
        var random = new Rng(3);
        Model cloud = Resources.Load<Model>("cloud")!;
        for (float x = west - Margin; x < east + Margin; x += FloorTile)
        {
            for (float z = south - Margin; z < north + Margin; z += FloorTile)
            {
                (MeshBuilder near, MeshBuilder far) = (new(), new());
                // Steps of 44 in a tile of 120 start at 0, 44 and 88, so a tile holds 3 × 3
                // clouds.
                for (float cx = x; cx < x + FloorTile; cx += Spacing)
                {
                    for (float cz = z; cz < z + FloorTile; cz += Spacing)
                    {
                        float scale = random.Range(1.9f, 3.6f);
                        Matrix4x4 place = Matrix4x4.CreateScale(scale, scale * 0.65f, scale) * Matrix4x4.CreateRotationY(random.Range(0f, MathF.Tau))
                            * Matrix4x4.CreateTranslation(cx + random.Range(0f, Spacing), level + random.Range(-5f, 2f), cz + random.Range(0f, Spacing));
                        // Both meshes share one placement, so a cloud stays put when they change
                        // over at 60 metres.
                        near.Model(cloud.Data(1), place, Vector3.One);
                        far.Model(cloud.Data(2), place, Vector3.One);
                    }
                }
                scenery.Add(near.Build(), farthest: 60, casts: false);
                scenery.Add(far.Build(), farthest: 420, casts: false, nearest: 60, fades: true);
                scenery.Add(Floor(x, z, level - 4), farthest: 460, casts: false, fades: true);
            }
        }
    }

    private static Mesh Floor(float x, float z, float level)
    {
        var mesh = new MeshBuilder();
        mesh.Quad(Corner(0, 0), Corner(0, 1), Corner(1, 1), Corner(1, 0));
        return mesh.Build();

        MeshVertex Corner(int east, int north) => new(new Vector3(x + (east * FloorTile), level, z + (north * FloorTile)), Vector3.UnitY, Vector3.One, (byte)Finish.Signal);
    }
}
