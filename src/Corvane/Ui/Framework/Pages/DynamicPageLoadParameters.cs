using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>With which of its parts a page opens.</summary>
public class DynamicPageLoadParameters : GuiPageParameters
{
    public DynamicPageEntry PageEntry { get; init; } = DynamicPageEntry.Garage;
}
