using System.Text.Json;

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

    public static QuakePatterns Load(string file)
    {
        using JsonDocument document = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(Paths.Shipped, file)));
        return new QuakePatterns([.. document.RootElement.GetProperty("Patterns").EnumerateArray().Select(pattern => new QuakePattern(
            pattern.GetProperty("RowSpacing").GetSingle(),
            [.. pattern.GetProperty("ObstacleList").EnumerateArray().Select(row => row.EnumerateArray().Select(slot => slot.GetInt32()).ToArray())]))]);
    }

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
}
