namespace Corvane.Ui.Kit;

/// <summary>Gives a text one of several ways in which its letters are drawn.</summary>
public sealed class TextMaterialSwitcher : GraphicParameterSwitcher
{
    private readonly Text m_targetText = null!;
    private readonly TextPalette[] m_materials = [];

    protected override int Count => m_materials.Length;

    protected override void Show(int index) => m_materials[index].ApplyToText(m_targetText, TextPalette.Parameters.Material);
}
