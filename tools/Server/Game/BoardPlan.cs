using Tarvo.Enums;

namespace Server.Game;

/// <param name="Results">Places and what invented drivers have there at the end of a round; for time trials a part of the clean drive.</param>
/// <param name="Rewards">From the first place down.</param>
/// <param name="ForTakingPart">What the first time trial of a round brings at once; 0 for nothing.</param>
/// <param name="DriverForTakingPart">A driver who comes in its place to those who do not have him yet; 0 for nobody.</param>
public sealed record BoardPlan(IReadOnlyList<double[]> Results, IReadOnlyList<BoardReward>? Rewards, StoreBundles ForTakingPart = 0, StoreBundles DriverForTakingPart = 0)
{
    /// <summary>What a driver has at a place, which may lie between two.</summary>
    public double ResultAt(double place)
    {
        int next = 1;
        while (next < Results.Count - 1 && Results[next][0] < place)
        {
            next++;
        }
        (double[] before, double[] after) = (Results[next - 1], Results[next]);
        return before[1] + ((after[1] - before[1]) * (Math.Min(place, after[0]) - before[0]) / (after[0] - before[0]));
    }
}
