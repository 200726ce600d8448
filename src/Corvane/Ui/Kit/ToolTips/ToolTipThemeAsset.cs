namespace Corvane.Ui.Kit;

/// <summary>How a tool tip looks, if not as all others do. What is not set stays as the template has it.</summary>
public sealed class ToolTipThemeAsset : DataAsset
{
    public Sprite? ArrowSprite { get; private set; }

    public Colour ArrowColour { get; private set; } = Colour.White;

    public Sprite? BackgroundSprite { get; private set; }

    public Colour BackgroundColour { get; private set; } = Colour.White;

    public Colour DividerColour { get; private set; } = Colour.Parse("#DBE4E7");

    public TextStyle? HeaderFont { get; private set; }

    public TextStyle? MessageFont { get; private set; }

    /// <summary>Room around the picture.</summary>
    public float IconPadding { get; private set; }
}
