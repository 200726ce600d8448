namespace Corvane.Ui.Kit;

/// <summary>Gives a text one of several ways in which its letters are drawn.</summary>
public sealed class TextMaterialSwitcher : GraphicParameterSwitcher
{
    private readonly Text m_targetText = null!;
    private readonly TextPalette[] m_materials = [];

    /// <summary>The ways among which the number chooses.</summary>
    public TextPalette[] Materials
    {
        get => field ?? m_materials;
        set
        {
            field = value;
            Refresh();
        }
    }

    protected override int Count => Materials.Length;

    protected override void Show(int index) => Materials[index].ApplyToText(m_targetText, TextPalette.Parameters.Material);
}
