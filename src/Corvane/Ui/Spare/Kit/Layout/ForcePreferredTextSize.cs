namespace Corvane.Ui.Kit;

/// <summary>Lets an element in a layout be as large as a text that lies in it.</summary>
public sealed class ForcePreferredTextSize : Component, ILayoutElement
{
    private readonly Text? m_text;
    private readonly bool m_forceMinWidth;
    private readonly bool m_forceMinHeight;

    public float PreferredSize(int axis) => (axis == 0 ? m_forceMinWidth : m_forceMinHeight) ? m_text.OrNull()?.PreferredSize(axis) ?? -1 : -1;
}
