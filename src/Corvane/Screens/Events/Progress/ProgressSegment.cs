namespace Corvane.Screens.Events;

/// <summary>The part of a count that lies within one step.</summary>
/// <param name="StartValue">Where the count enters the step.</param>
/// <param name="TargetValue">Where it leaves the step, or ends.</param>
/// <param name="MinValue">Where the step begins.</param>
/// <param name="MaxValue">Where it is reached.</param>
/// <param name="ThresholdIndex">Which step it is.</param>
internal readonly record struct ProgressSegment(int StartValue, int TargetValue, int MinValue, int MaxValue, int ThresholdIndex)
{
    public int Delta => TargetValue - StartValue;

    /// <summary>Cuts a count at the steps that it passes.</summary>
    public static ProgressSegment[] Cut(int[] thresholds, int start, int target)
    {
        int last = thresholds.Length - 1, first = IndexOr(last, one => one > start), end = Math.Max(first, IndexOr(last, one => one >= target));
        return [.. Enumerable.Range(first, end - first + 1).Select(i =>
            new ProgressSegment(i == first ? start : thresholds[i - 1], Math.Min(thresholds[i], target), i == 0 ? 0 : thresholds[i - 1], thresholds[i], i))];

        int IndexOr(int otherwise, Predicate<int> isMeant) => Array.FindIndex(thresholds, isMeant) is >= 0 and var found ? found : otherwise;
    }
}
