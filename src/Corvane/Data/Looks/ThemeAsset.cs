namespace Corvane.Data.Looks;

/// <summary>The colours of one thing wherever it is shown: of a rarity, or of a colour that players choose for themselves.</summary>
public sealed class ThemeAsset : DataAsset
{
    public Colour MainColour { get; private set; } = Colour.White;

    /// <summary>How models and pictures of it look beyond their colour; null for nothing more.</summary>
    public Material? Material { get; private set; }

    /// <summary>Colours of its name, from the upper end of the letters to the lower one.</summary>
    public Gradient? PrimaryTextGradient { get; private set; }

    /// <summary>The same for what stands beside the name.</summary>
    public Gradient? SecondaryTextGradient { get; private set; }
}
