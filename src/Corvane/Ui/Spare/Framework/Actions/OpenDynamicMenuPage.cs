using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Opens a certain part of a page when the scene says so.</summary>
public sealed class OpenDynamicMenuPage : OpenMenuPage
{
    private readonly DynamicPageEntry m_dynamicPageChoice;

    protected override GuiPageParameters Parameters => new DynamicPageLoadParameters { PageEntry = m_dynamicPageChoice };
}
