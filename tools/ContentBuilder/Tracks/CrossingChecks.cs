using System.Numerics;
using Corvane.Race.Track;

namespace ContentBuilder.Tracks;

/// <summary>Roads come near each other only with room to drive beneath.</summary>
internal sealed class CrossingChecks(Course course, double clearance, Func<string, double, string> where)
{
    private const int Spacing = 4;

    /// <summary>Parts of the lap that are this far apart do not count as one place.</summary>
    private const double Apart = 60;

    public IEnumerable<string> Run()
    {
        Sample[] samples = [.. course.Roads.Keys.SelectMany(SamplesOf)];
        RoadSpan[] carried = [.. course.Stretches.Where(stretch => stretch.Deck == "bridge"), .. course.Jumps];
        var told = new List<double>();
        foreach (Sample upper in samples)
        {
            foreach (Sample lower in samples)
            {
                if (!AreNear(upper, lower) || told.Any(lap => Math.Abs(course.Since(upper.Lap, lap)) < Apart))
                {
                    continue;
                }
                float above = upper.Position.Y - lower.Position.Y;
                (string place, string below) = (where(upper.Road, upper.S), where(lower.Road, lower.S));
                if (above < clearance)
                {
                    yield return $"{place} is only {above:F1} m above {below}, at least {clearance:F0}";
                    told.Add(upper.Lap);
                }
                else if (!course.IsWithin(carried, upper.Road, upper.S))
                {
                    yield return $"{place} crosses {below} and needs deck=\"bridge\"";
                    told.Add(upper.Lap);
                }
            }
        }
    }

    private bool AreNear(in Sample upper, in Sample lower)
    {
        if (upper.Position.Y < lower.Position.Y)
        {
            return false;
        }
        float x = upper.Position.X - lower.Position.X, z = upper.Position.Z - lower.Position.Z;
        double gap = Math.Sqrt((x * x) + (z * z)) - upper.HalfWidth - lower.HalfWidth;
        return (gap < 3 && Math.Abs(course.Since(upper.Lap, lower.Lap)) > Apart) || (gap < 1 && upper.Road != lower.Road && !upper.IsEnd && !lower.IsEnd);
    }

    /// <summary>Where a fork parts and joins, it is near the main road, of course.</summary>
    private IEnumerable<Sample> SamplesOf(string road)
    {
        RoadLine line = course.Roads[road];
        RoadFork? fork = course.Forks.Find(fork => fork.Name == road);
        for (int i = 0; i < line.Count; i += Spacing)
        {
            double s = i * line.Step, lap = fork is null ? s : fork.Start + ((fork.End - fork.Start) * s / line.Length);
            (double left, double right) = course.EdgesAt(road, s);
            bool isEnd = fork is not null && (s < fork.Part + 40 || s > line.Length - fork.Join - 40);
            yield return new Sample(road, s, lap, line.Frame(s, (left + right) / 2).Position, (right - left) / 2, isEnd);
        }
    }

    private readonly record struct Sample(string Road, double S, double Lap, Vector3 Position, double HalfWidth, bool IsEnd);
}
