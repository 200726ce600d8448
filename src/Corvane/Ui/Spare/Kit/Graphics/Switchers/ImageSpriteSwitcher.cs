/*
 * Puts the sprite at the chosen index on one image; the number of sprites is the number of
 * choices.
 */
namespace Corvane.Ui.Kit;

/// <summary>Shows one of several sprites.</summary>
public sealed class ImageSpriteSwitcher : GraphicParameterSwitcher
{
    private readonly Image m_targetGraphic = null!;
    private readonly Sprite[] m_sprites = [];

    protected override int Count => m_sprites.Length;

    protected override void Show(int index) => m_targetGraphic.Sprite = m_sprites[index];
}
