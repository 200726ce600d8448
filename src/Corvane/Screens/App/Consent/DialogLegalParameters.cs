using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>The document that is seen first, and what follows the player's answer. Without both answers he only reads.</summary>
public sealed class DialogLegalParameters(LegalDocumentType document, Action? onConfirm = null, Action? onDecline = null) : GuiPageParameters
{
    public LegalDocumentType Document => document;

    public Action? OnConfirm => onConfirm;

    public Action? OnDecline => onDecline;
}
