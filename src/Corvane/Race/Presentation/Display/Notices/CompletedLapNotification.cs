using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>What announces a new lap.</summary>
public sealed class CompletedLapNotification : FlashedItem
{
    private readonly Text m_text = null!;

    public Text Text => m_text;
}
