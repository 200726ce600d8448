namespace Corvane.Ui.Kit;

/// <summary>Takes the colour out of a graphic, for instance of what is locked.</summary>
public sealed class GreyscaleAndBrightnessModifier : VertexEffect
{
    private readonly float m_greyscaleFactor = 1;
    private readonly float m_brightness = 1;

    protected override void Change(ref UiVertex vertex, Rect bounds) => vertex.Tone = new Vector2(m_greyscaleFactor, m_brightness);
}
