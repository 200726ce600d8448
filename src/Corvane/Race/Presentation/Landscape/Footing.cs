namespace Corvane.Race.Presentation;

/// <summary>What things beside the road stand on: the land as it is drawn, or the verge that lies on it.</summary>
/// <param name="terrain">Knows where the roads are.</param>
/// <param name="ground">The land, if there is any.</param>
/// <param name="cuts">Know how broad the verges are.</param>
internal sealed class Footing(Terrain terrain, GroundMesh? ground, RoadCuts cuts)
{
    /// <summary>A verge is level up to here, then it falls towards the ground.</summary>
    private const float VergeLevel = 4.6f;
    private const float VergeEnd = 7.2f;
    private const float VergeFall = 0.5f;

    /// <summary>Around a thing that is not small, the land is asked at so many places.</summary>
    private const int Places = 6;

    public float At(double x, double z) => At(x, z, terrain.RoadAt(x, z));

    /// <summary>The same, or the height of a road that lies over the place.</summary>
    public float Above(double x, double z)
    {
        NearRoad road = terrain.RoadAt(x, z);
        float land = At(x, z, road);
        return road.Away < 0 ? Math.Max(land, road.Height) : land;
    }

    /// <summary>The lowest place under a round thing: nothing hovers over a slope.</summary>
    public float Under(double x, double z, float radius)
    {
        NearRoad road = terrain.RoadAt(x, z);
        float lowest = At(x, z, road);
        for (int i = 0; i < Places; i++)
        {
            (double sin, double cos) = Math.SinCos(i * Math.Tau / Places);
            lowest = Math.Min(lowest, At(x + (radius * sin), z + (radius * cos), road));
        }
        return lowest;
    }

    private float At(double x, double z, in NearRoad road)
    {
        float land = ground?.HeightAt((float)x, (float)z) ?? terrain.At(x, z).Height;
        return road.Away > VergeEnd || !cuts.At(road.Road, road.S, road.S).HasVergeUpTo(road.Side, road.Away) ? land : Math.Max(land, road.Height - (Math.Max(road.Away - VergeLevel, 0) * VergeFall));
    }
}
