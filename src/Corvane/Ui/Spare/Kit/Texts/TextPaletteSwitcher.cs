namespace Corvane.Ui.Kit;

/// <summary>Draws a text in one of two ways, as a bound value says.</summary>
public sealed class TextPaletteSwitcher : Component
{
    private readonly Text m_text = null!;
    private readonly TextPalette m_enabledPalette = null!;
    private readonly TextPalette m_disabledPalette = null!;
    private readonly TextPalette.Parameters m_paletteParams = TextPalette.Parameters.All;
    private bool m_isAwake;

    public bool IsOn
    {
        get;
        set
        {
            if (value != field)
            {
                field = value;
                if (m_isAwake)
                {
                    SetPalette(value);
                }
            }
        }
    } = true;

    public void SetPalette(bool isOn) => (isOn ? m_enabledPalette : m_disabledPalette).ApplyToText(m_text, m_paletteParams);

    /// <summary>A text that begins switched off looks so from its first frame; one that is on looks as it was authored.</summary>
    protected override void Awake()
    {
        m_isAwake = true;
        if (!IsOn)
        {
            SetPalette(isOn: false);
        }
    }
}
