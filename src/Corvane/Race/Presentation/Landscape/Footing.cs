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

    private readonly Dictionary<(string Road, double S), RoadCut> m_cuts = [];

    public float At(double x, double z)
    {
        float land = ground?.HeightAt((float)x, (float)z) ?? terrain.At(x, z).Height;
        NearRoad road = terrain.RoadAt(x, z);
        return road.Away > VergeEnd || !CutAt(road).HasVergeUpTo(road.Side, road.Away) ? land : Math.Max(land, road.Height - (Math.Max(road.Away - VergeLevel, 0) * VergeFall));
    }

    private RoadCut CutAt(in NearRoad road)
    {
        if (!m_cuts.TryGetValue((road.Road, road.S), out RoadCut? cut))
        {
            m_cuts.Add((road.Road, road.S), cut = cuts.At(road.Road, road.S, road.S));
        }
        return cut;
    }

    /// <summary>The lowest place under a round thing: nothing hovers over a slope.</summary>
    public float Under(double x, double z, float radius)
    {
        float lowest = At(x, z);
        for (int i = 0; i < Places; i++)
        {
            (double sin, double cos) = Math.SinCos(i * Math.Tau / Places);
            lowest = Math.Min(lowest, At(x + (radius * sin), z + (radius * cos)));
        }
        return lowest;
    }
}
