namespace Corvane.Meta.Achievements;

/// <summary>One step of a deed: so much of it is to be done. Once reached it stays so, whatever happens to the number behind it.</summary>
/// <param name="id">By which it is kept.</param>
/// <param name="target">How much is to be done.</param>
/// <param name="prerequisiteTarget">Before that much is done, it does not begin.</param>
/// <param name="tracker">How much is done.</param>
public sealed class Achievement(string id, int target, int prerequisiteTarget, Func<int> tracker)
{
    public const double MaxPercent = 100;

    public string Id => id;

    public int Target => target;

    public bool IsComplete => Percent >= MaxPercent;

    /// <summary>How much of it is done, as it was kept last.</summary>
    public double Percent { get; internal set; }

    /// <summary>Looks how much is done now, and tells whether that has changed.</summary>
    internal bool Evaluate()
    {
        int done = tracker();
        if (IsComplete || done < prerequisiteTarget)
        {
            return false;
        }
        double before = Percent;
        Percent = Math.Clamp((double)done / target, 0, 1) * MaxPercent;
        return Percent != before;
    }
}
