namespace Corvane.Screens.Developer;

/// <summary>Figures that belong together. Nothing is measured for a group that is hidden.</summary>
/// <param name="name">What they are about.</param>
/// <param name="isSlow">They are read only when they are written, since that takes its time.</param>
/// <param name="data">The figures.</param>
public sealed class QXProfilerGroup(string name, bool isSlow, params QXProfilerData[] data)
{
    public string Name => name;

    public bool IsSlow => isSlow;

    public IReadOnlyList<QXProfilerData> Data => data;

    public bool IsVisible { get; set; } = true;

    public void Sample()
    {
        foreach (QXProfilerData one in data)
        {
            if (one.IsVisible)
            {
                one.Sample();
            }
        }
    }
}
