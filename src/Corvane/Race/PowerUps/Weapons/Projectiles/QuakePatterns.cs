namespace Corvane.Race.PowerUps;

/// <summary>The shipped patterns by the number of their lanes.</summary>
public sealed class QuakePatterns
{
    private readonly List<(int Lanes, List<QuakePattern> Patterns)> m_byLanes = [];

    private QuakePatterns(IEnumerable<QuakePattern> patterns)
    {
        foreach (QuakePattern pattern in patterns)
        {
            int lanes = pattern.ObstacleList[0].Length;
            if (!m_byLanes.Exists(entry => entry.Lanes == lanes))
            {
                m_byLanes.Add((lanes, []));
            }
            m_byLanes.Find(entry => entry.Lanes == lanes).Patterns.Add(pattern);
            (MostLanes, MostObstacles) = (Math.Max(MostLanes, lanes), Math.Max(MostObstacles, lanes * pattern.ObstacleList.Length));
        }
    }

    public int MostLanes { get; }

    /// <summary>The most obstacles that one pattern can raise.</summary>
    public int MostObstacles { get; }

    public static QuakePatterns Load(string file) => new(JSONSerializer.Decode<PatternFile>(File.ReadAllText(Path.Combine(Paths.Shipped, file)))!.Patterns);

    /// <summary>The patterns for so many lanes, or for the nearest number; of two equally near ones, the one that the file has first.</summary>
    public List<QuakePattern> For(int lanes)
    {
        (int Lanes, List<QuakePattern> Patterns) nearest = m_byLanes[0];
        foreach ((int Lanes, List<QuakePattern> Patterns) entry in m_byLanes)
        {
            nearest = Math.Abs(entry.Lanes - lanes) < Math.Abs(nearest.Lanes - lanes) ? entry : nearest;
        }
        return nearest.Patterns;
    }

    private sealed class PatternFile
    {
        public QuakePattern[] Patterns = [];
    }
}
