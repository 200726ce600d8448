using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>A part of a page with the name by which it is opened.</summary>
public sealed class PageEnumPairing
{
    public DynamicPageEntry DynamicID { get; private set; }

    public GuiPageContent Page { get; private set; } = null!;

    /// <summary>Leads to the part, and is switched off while that is open.</summary>
    public QXButton? Header { get; private set; }
}
