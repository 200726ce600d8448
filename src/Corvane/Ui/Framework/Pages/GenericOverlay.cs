namespace Corvane.Ui.Framework;

/// <summary>For pages that are only read.</summary>
public sealed class GenericOverlay : GuiPageContent;
