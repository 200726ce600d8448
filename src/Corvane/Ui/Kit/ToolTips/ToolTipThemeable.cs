/*
 * Restyles one tool tip: ApplyTheme hands its parts to Paint and Write, which pass over a part the
 * template does without. A missing sprite or text style leaves the template's own, while colours
 * and icon padding overwrite it even at the theme's defaults.
 */
namespace Corvane.Ui.Kit;

/// <summary>The parts of a tool tip that a theme changes.</summary>
public sealed class ToolTipThemeable : Component
{
    private readonly Image? m_arrow;
    private readonly Image? m_background;
    private readonly Image? m_divider;
    private readonly Text? m_header;
    private readonly Text? m_message;
    private readonly RectTransform? m_icon;

    public void ApplyTheme(ToolTipThemeAsset theme)
    {
        Paint(m_arrow, theme.ArrowSprite, theme.ArrowColour);
        Paint(m_background, theme.BackgroundSprite, theme.BackgroundColour);
        Paint(m_divider, null, theme.DividerColour);
        Write(m_header, theme.HeaderFont);
        Write(m_message, theme.MessageFont);
        // A padding of 8 gives offsets (8, 8) and (-8, -8), which draws each edge in by 8 from its
        // anchor.
        if (m_icon.OrNull() is { } icon)
        {
            (icon.OffsetMin, icon.OffsetMax) = (new Vector2(theme.IconPadding), new Vector2(-theme.IconPadding));
        }
    }

    private static void Paint(Image? image, Sprite? sprite, Colour colour)
    {
        if (image.OrNull() is { } painted)
        {
            (painted.Sprite, painted.Colour) = (sprite.OrNull() ?? painted.Sprite, colour);
        }
    }

    private static void Write(Text? text, TextStyle? style)
    {
        if (text.OrNull() is { } written && style != null)
        {
            written.Style = style;
        }
    }
}
