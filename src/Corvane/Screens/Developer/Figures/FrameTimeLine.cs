using System.Globalization;

namespace Corvane.Screens.Developer;

/// <summary>The lengths of the last frames as a line that runs on, and where 120 and 60 frames a second are.</summary>
public sealed class FrameTimeLine : Graphic
{
    private const string LineLabel = "frame";
    private const int Frames = 180;
    private const float Highest = 25, Thickness = 2;

    private static readonly uint s_markColour = Colour.Parse("#2A6A79").ToRgba();

    /// <summary>What is written at the marks, from below. They divide the height evenly.</summary>
    private readonly Text[] m_markLabels = [];
    private readonly GraphSamplerComponent m_sampler = new();

    /// <summary>The line stands still, so that one can look at what has just happened.</summary>
    public bool IsPaused { get; set; }

    private DebugGUIGraph Graph => m_sampler.GUIGraph;

    protected override void Awake()
    {
        Graph.SetAxisX("frames", 0, Frames - 1, steps: 1, subSteps: 0, showLabels: false);
        Graph.SetAxisY("ms", 0, Highest, steps: m_markLabels.Length + 1, subSteps: 0, showLabels: true);
        Graph.SetLine(LineLabel, null, Colour);
        m_sampler.ResizeSampleArrays(Frames);
        DebugGUIGraph.Axis height = Graph.GraphAxes.Y;
        for (int step = 1; step < height.Steps; step++)
        {
            m_markLabels[step - 1].Content = string.Create(CultureInfo.InvariantCulture, $"{height.Max * step / height.Steps:0.0} {height.Label}");
        }
    }

    protected override void Update()
    {
        if (!IsPaused)
        {
            m_sampler.PushSample(LineLabel, Time.UnscaledDelta * 1000);
            SetDirty();
        }
    }

    protected override void Populate(UiMesh mesh)
    {
        int steps = Graph.GraphAxes.Y.Steps;
        for (int step = 1; step < steps; step++)
        {
            mesh.AddQuad(new Rect(Rect.X, Rect.Y + (Rect.Height * step / steps), Rect.Width, 1), default, s_markColour);
        }
        if (Graph.GetLine(LineLabel) is { Samples: { } samples } line)
        {
            for (int i = 1; i < samples.Length && samples[i].X > samples[i - 1].X; i++)
            {
                AddStroke(mesh, PointOf(samples[i - 1]), PointOf(samples[i]), line.Colour.ToRgba());
            }
        }
    }

    private static void AddStroke(UiMesh mesh, Vector2 from, Vector2 to, uint colour)
    {
        Vector2 across = Vector2.Normalize(new Vector2(from.Y - to.Y, to.X - from.X)) * (Thickness / 2);
        foreach (Vector2 corner in (ReadOnlySpan<Vector2>)[from - across, from + across, to + across, to - across])
        {
            mesh.Vertices.Add(new UiVertex(corner, default, colour, 0, default));
        }
        mesh.CloseQuad();
    }

    private Vector2 PointOf(DebugGUIGraph.Sample sample) => Rect.Min + (Rect.Size * new Vector2(Graph.GraphAxes.X.ShareOf(sample.X), Graph.GraphAxes.Y.ShareOf(sample.Y)));
}
