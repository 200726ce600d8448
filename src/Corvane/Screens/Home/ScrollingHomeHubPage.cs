using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>The page on which the game opens, and to which every race leads back. The player's kart stands behind it; what lies over that is a page of its own.</summary>
public sealed class ScrollingHomeHubPage : HubPage
{
    private readonly HomeStage m_stage = null!;
    private SubPageContent? m_homeScreen;
    private bool m_isOpen;

    public HomeStage Stage => m_stage;

    protected internal override Selectable? FirstSelected => m_homeScreen.OrNull()?.FirstSelected;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        m_isOpen = true;
        MoveToSubPage(SubPageIdentifier.home_screen);
        QXEventDispatch.GenerateEvent(EventNames.ShowHomePage);
    }

    public override void ShowComplete(GuiPageParameters? parameters)
    {
        base.ShowComplete(parameters);
        m_homeScreen.OrNull()?.ShowComplete(parameters);
    }

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        m_isOpen = false;
        base.OnHide(parameters, reason);
        QXEventDispatch.GenerateEvent(EventNames.HideHomePage);
    }

    /// <summary>What comes after the page was opened is shown at once.</summary>
    public override void SubPageLoadComplete(int pageNumber, SubPageContent? subPage)
    {
        base.SubPageLoadComplete(pageNumber, subPage);
        m_homeScreen = subPage;
        if (!m_isOpen || subPage == null)
        {
            return;
        }
        MoveToSubPage(SubPageIdentifier.home_screen);
        if (IsShown)
        {
            subPage.ShowComplete(null);
        }
        if (DialogSystem.Instance.Empty && FirstSelected is { } first)
        {
            QXSelectableController.Instance.OrNull()?.SelectThis(first);
        }
    }
}
