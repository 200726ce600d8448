using Corvane.Data;
using Corvane.Data.Progress;
using Corvane.Localisation;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Quests;

/// <summary>Dresses a card as a definition wants it, with the pictures, texts, colours and letters for which the card keeps places.</summary>
public sealed class UIMetaDataComponent : Component
{
    private readonly Image[] m_images = [];
    private readonly LocalisedUIString[] m_strings = [];
    private readonly UIMetaDataColor[] m_colors = [];
    private readonly TextMaterialSwitcher[] m_textMaterialSwitchers = [];

    /// <summary>A place for which the definition names nothing stays as it is.</summary>
    public void Setup(UIMetaData data)
    {
        foreach ((Image image, string? name) in m_images.Zip(data.Sprites))
        {
            image.Sprite = name?.Asset<Sprite>().OrNull() ?? image.Sprite;
        }
        foreach ((LocalisedUIString text, Strings? id) in m_strings.Zip(data.Strings))
        {
            text.Identifier = id ?? text.Identifier;
        }
        foreach ((UIMetaDataColor part, Colour? colour) in m_colors.Zip(data.Colors))
        {
            Array.ForEach(part.Images, image => image.Colour = colour ?? image.Colour);
        }
        foreach ((TextMaterialSwitcher letters, string?[] names) in m_textMaterialSwitchers.Zip(data.Materials))
        {
            letters.Materials = [.. names.Select(static name => name?.Asset<TextPalette>()).OfType<TextPalette>()];
        }
    }
}
