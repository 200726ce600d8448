using static Corvane.Screens.Developer.DebugGUIGraph;

namespace Corvane.Screens.Developer;

/// <summary>Keeps each line of a graph as a window on a value: it fills from the left, and then runs on. A label without a line is passed over.</summary>
public sealed class GraphSamplerComponent
{
    private readonly Dictionary<string, int> m_lastSampleIndexPerLine = [];

    public DebugGUIGraph GUIGraph { get; } = new();

    /// <summary>Adds a value whose place is that of its slot.</summary>
    public void PushSample(string lineLabel, float y) => PushSample(lineLabel, new Sample(GetLastSampleIndex(lineLabel), y), fixedSampling: true);

    /// <summary>Adds a value that keeps its own place while the window runs on.</summary>
    public void PushSample(string lineLabel, float x, float y) => PushSample(lineLabel, new Sample(x, y), fixedSampling: false);

    /// <summary>Has a line take these very samples, as a window that is full.</summary>
    public void OverrideSamples(string lineLabel, Sample[] samples)
    {
        if (GUIGraph.GetLine(lineLabel) is { } line)
        {
            line.Samples = samples;
            SetLastSampleIndex(lineLabel, samples.Length - 1);
        }
    }

    public void ResizeSampleArrays(int size)
    {
        foreach (Line line in GUIGraph.GraphLines)
        {
            ResizeSampleArray(line, size);
        }
    }

    /// <summary>Gives a line so many slots. It keeps the first samples, as many as fit.</summary>
    public void ResizeSampleArray(Line line, int size)
    {
        Sample[]? samples = line.Samples;
        if (samples?.Length != size)
        {
            int kept = Math.Min(samples?.Length ?? 0, size);
            Array.Resize(ref samples, size);
            line.Samples = samples;
            SetLastSampleIndex(line.Label, kept - 1);
        }
    }

    /// <summary>The slot that the next sample goes to.</summary>
    public int GetLastSampleIndex(string lineLabel) => m_lastSampleIndexPerLine.GetValueOrDefault(lineLabel);

    public void SetLastSampleIndex(string lineLabel, int index)
    {
        if (GUIGraph.GetLine(lineLabel) is not null)
        {
            m_lastSampleIndexPerLine[lineLabel] = Math.Max(0, index);
        }
    }

    private void PushSample(string lineLabel, Sample sample, bool fixedSampling)
    {
        if (GUIGraph.GetLine(lineLabel)?.Samples is not { Length: > 0 } samples)
        {
            return;
        }
        int last = samples.Length - 1, slot = Math.Min(GetLastSampleIndex(lineLabel), last);
        if (slot == last)
        {
            for (int i = 0; i < last; i++)
            {
                samples[i] = fixedSampling ? samples[i] with { Y = samples[i + 1].Y } : samples[i + 1];
            }
        }

        // the slots that are still to come repeat it, so that the line does not fall to nothing there
        samples.AsSpan(slot).Fill(sample);
        m_lastSampleIndexPerLine[lineLabel] = Math.Min(slot + 1, last);
    }
}
