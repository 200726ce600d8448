using Corvane.Localisation;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Aligns a text differently in some languages. Those that are read from the right are turned round without it.</summary>
public sealed class ChangeAlignmentOnLanguage : Component
{
    private readonly Text? m_text;
    private readonly LanguageAlignmentPairing[] m_languageAlignmentPairings = [];

    protected override void Awake()
    {
        if ((m_text.OrNull() ?? GetComponent<Text>()) is { } text && Array.FindLast(m_languageAlignmentPairings, static pair => pair.Language == Language.GetLanguage()) is { } found)
        {
            text.Alignment = found.Alignment;
        }
    }

    public sealed class LanguageAlignmentPairing
    {
        public Languages Language { get; private set; }

        public TextAlignment Alignment { get; private set; }
    }
}
