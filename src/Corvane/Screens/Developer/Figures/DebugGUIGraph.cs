namespace Corvane.Screens.Developer;

/// <summary>Named lines of samples, and the axes along which they are drawn.</summary>
public sealed class DebugGUIGraph
{
    private readonly List<Line> m_graphLines = [];

    public IReadOnlyList<Line> GraphLines => m_graphLines;

    public Axes GraphAxes { get; private set; }

    public void SetAxisX(string label, float min, float max, int steps, int subSteps, bool showLabels) => GraphAxes = GraphAxes with { X = new Axis(label, min, max, steps, subSteps, showLabels) };

    public void SetAxisY(string label, float min, float max, int steps, int subSteps, bool showLabels) => GraphAxes = GraphAxes with { Y = new Axis(label, min, max, steps, subSteps, showLabels) };

    /// <summary>Gives the line of this label other samples and another colour, or adds it behind the others.</summary>
    public void SetLine(string label, Sample[]? samples, Colour colour)
    {
        if (GetLine(label) is not { } line)
        {
            m_graphLines.Add(line = new Line(label));
        }
        (line.Samples, line.Colour) = (samples, colour);
    }

    public void RemoveLine(string label) => m_graphLines.RemoveAll(line => line.Label == label);

    /// <summary>Null when there is none. Asking takes no new memory, so that it can be done in each frame.</summary>
    public Line? GetLine(string label)
    {
        foreach (Line line in m_graphLines)
        {
            if (line.Label == label)
            {
                return line;
            }
        }
        return null;
    }

    public readonly record struct Sample(float X, float Y);

    public readonly record struct Axes(Axis X, Axis Y);

    /// <summary>A range of values, divided into steps, and each of these into smaller ones.</summary>
    public readonly record struct Axis(string Label, float Min, float Max, int Steps, int SubSteps, bool ShowLabels)
    {
        /// <summary>How far along the axis a value lies, from 0 to 1.</summary>
        public float ShareOf(float value) => Max > Min ? Maths.Clamp01((value - Min) / (Max - Min)) : 0;
    }

    public sealed class Line(string label)
    {
        public string Label => label;

        /// <summary>From left to right; null until somebody has said how many there are.</summary>
        public Sample[]? Samples { get; internal set; }

        public Colour Colour { get; internal set; }
    }
}
