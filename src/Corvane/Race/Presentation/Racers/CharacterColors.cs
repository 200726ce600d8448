namespace Corvane.Race.Presentation;

/// <summary>The colours of a racer, for the effects that show them.</summary>
public sealed class CharacterColors
{
    private readonly Colour m_colorPrimary = Colour.White;
    private readonly Colour m_colorSecondary = Colour.White;
    private readonly Colour m_colorShoes = Colour.White;
    private readonly Colour m_colorPFX = Colour.White;

    public Colour PrimaryColor => m_colorPrimary;

    public Colour SecondaryColor => m_colorSecondary;

    public Colour TertiaryColor => m_colorShoes;

    /// <summary>The colour of its light.</summary>
    public Colour PFXColor => m_colorPFX;
}
