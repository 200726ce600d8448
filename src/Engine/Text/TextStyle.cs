namespace Engine;

/// <summary>How all texts of one kind look. A text that names it, before anything else, takes over every value.</summary>
public sealed class TextStyle : DataAsset
{
    public float Size { get; private set; } = 28;

    public FontWeight Weight { get; private set; } = FontWeight.Bold;

    public float AddedWeight { get; private set; }

    public Colour Colour { get; private set; } = Colour.White;

    public float Outline { get; private set; }

    public float Shadow { get; private set; }

    public float LineHeight { get; private set; } = 1.2f;
}
