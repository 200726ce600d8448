namespace Corvane.Ui.Kit;

/// <summary>Takes the colour out of a graphic, for instance of what is locked.</summary>
public sealed class GreyscaleAndBrightnessModifier : VertexEffect
{
    /// <summary>0 leaves the colours, 1 takes them all.</summary>
    public float GreyscaleFactor
    {
        get;
        set
        {
            field = value;
            Redraw();
        }
    } = 1;

    /// <summary>How bright the grey is.</summary>
    public float Brightness
    {
        get;
        set
        {
            field = value;
            Redraw();
        }
    } = 1;

    protected override void Change(ref UiVertex vertex, Rect bounds) => vertex.Tone = new Vector2(GreyscaleFactor, Brightness);
}
