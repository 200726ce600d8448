using Corvane.Ui.Framework;

namespace Corvane.Screens.App;

/// <summary>The document that is seen first.</summary>
public sealed class DialogLegalParameters(LegalDocumentType document) : GuiPageParameters
{
    public LegalDocumentType Document => document;
}
