namespace Corvane.Ui.Kit;

/// <summary>How letters are drawn, apart from what they say and how large they are.</summary>
public sealed class TextPalette : DataAsset
{
    private readonly TextStyle? m_textMaterial;
    private readonly Gradient? m_textGradient;

    [Flags]
    public enum Parameters { None = 0, Material = 1, Gradient = 2, All = 3 }

    /// <summary>Strokes, outline and shadow.</summary>
    public TextStyle? FontAsset => m_textMaterial;

    /// <summary>Colours from the upper end of the letters to the lower one.</summary>
    public Gradient? TextGradient => m_textGradient;

    public void ApplyToText(Text? text, Parameters parameters)
    {
        if (text.OrNull() is null)
        {
            return;
        }
        if ((parameters & Parameters.Material) != 0 && m_textMaterial is { } style)
        {
            (text!.Weight, text.AddedWeight, text.Outline, text.Shadow) = (style.Weight, style.AddedWeight, style.Outline, style.Shadow);
        }
        if ((parameters & Parameters.Gradient) != 0 && m_textGradient is { } gradient)
        {
            Paint(text!, gradient);
        }
    }

    /// <summary>Gives letters their colours, from the upper end to the lower one; without any they are white.</summary>
    public static void Paint(Text text, Gradient? colours) => (text.Colour, text.LowerColour) = (colours?.Evaluate(0) ?? Colour.White, colours?.Evaluate(1));
}
