namespace Corvane.Screens.Developer;

/// <summary>The lengths of the last frames as a line that runs on, and where 60 and 120 frames a second are.</summary>
public sealed class FrameTimeLine : Graphic
{
    private const int Frames = 180;
    private const float Highest = 25, Thickness = 2;

    private static readonly float[] s_marks = [1000f / 60, 1000f / 120];
    private static readonly uint s_markColour = Colour.Parse("#2A6A79").ToRgba();

    private readonly float[] m_times = new float[Frames];
    private int m_next;

    protected override void Update()
    {
        m_times[m_next] = Time.UnscaledDelta * 1000;
        m_next = (m_next + 1) % Frames;
        SetDirty();
    }

    protected override void Populate(UiMesh mesh)
    {
        foreach (float mark in s_marks)
        {
            mesh.AddQuad(new Rect(Rect.X, HeightOf(mark), Rect.Width, 1), default, s_markColour);
        }
        uint colour = Colour.ToRgba();
        Vector2 last = PointOf(0);
        for (int i = 1; i < Frames; i++)
        {
            Vector2 point = PointOf(i), across = Vector2.Normalize(new Vector2(last.Y - point.Y, point.X - last.X)) * (Thickness / 2);
            foreach (Vector2 corner in (ReadOnlySpan<Vector2>)[last - across, last + across, point + across, point - across])
            {
                mesh.Vertices.Add(new UiVertex(corner, default, colour, 0, default));
            }
            mesh.CloseQuad();
            last = point;
        }
    }

    private Vector2 PointOf(int frame) => new(Rect.X + (Rect.Width * frame / (Frames - 1)), HeightOf(m_times[(m_next + frame) % Frames]));

    private float HeightOf(float milliseconds) => Rect.Y + (Rect.Height * Math.Clamp(milliseconds / Highest, 0, 1));
}
