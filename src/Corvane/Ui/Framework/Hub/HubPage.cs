using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>
/// A page that holds several others side by side, each from a scene of its own, which come and go with it. What is in their middle is moved by
/// somebody else, who tells which one has come there.
/// </summary>
public class HubPage : GuiPageContent
{
    private readonly SubPageRelocator[] m_subPageRelocators = [];
    private readonly SubPageIdentifier[] m_subpagesToEnableOnLoaded = [];
    private readonly EngineEvent m_onAllSubPagesLoaded = new();
    private readonly Dictionary<int, SubPageContent> m_subPages = [];
    private readonly HashSet<int> m_visibleSubPages = [];
    private readonly HashSet<int> m_loadingSubPages = [];

    /// <summary>Comes when no page is on its way any more.</summary>
    public EngineEvent OnAllSubPagesLoaded => m_onAllSubPagesLoaded;

    public bool IsLoadingSubPage => m_loadingSubPages.Count > 0;

    /// <summary>Whether the page has faded in.</summary>
    public bool IsShown { get; private set; }

    public IReadOnlyCollection<int> VisibleSubPages => m_visibleSubPages;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        SetActiveHub(this);
        IsShown = false;
    }

    public override void ShowComplete(GuiPageParameters? parameters)
    {
        base.ShowComplete(parameters);
        IsShown = true;
        foreach (SubPageContent subPage in m_subPages.Values)
        {
            subPage.OnHubPageShowComplete();
        }
    }

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        base.OnHide(parameters, reason);
        HideAllSubpages(reason);
        IsShown = false;
        if (ReferenceEquals(HubPageManager.Instance.OrNull()?.ActiveHubPage, this))
        {
            SetActiveHub(null);
        }
    }

    /// <summary>Fetches a page into its place; one that is there or on its way is not fetched again.</summary>
    public void LoadSubpage(SubPageIdentifier subPageToLoad, int pageNumber, Transform parent)
    {
        if (!m_subPages.ContainsKey(pageNumber) && m_loadingSubPages.Add(pageNumber))
        {
            GuiPageRegistry.Instance.LoadSubPage((int)subPageToLoad, subPage => Take(subPage, pageNumber, parent));
        }
    }

    public void ShowSubPage(int pageNumber, GuiPageParameters? parameters = null)
    {
        if (m_subPages.TryGetValue(pageNumber, out SubPageContent? subPage) && m_visibleSubPages.Add(pageNumber))
        {
            subPage.SceneObject.SetActive(true);
            subPage.OnShow(parameters);
        }
    }

    public void HideSubPage(int pageNumber, UISystemClosureReason reason)
    {
        if (m_visibleSubPages.Remove(pageNumber))
        {
            m_subPages[pageNumber].OnHide(null, reason);
            m_subPages[pageNumber].SceneObject.SetActive(false);
        }
    }

    public void HideAllSubpages(UISystemClosureReason reason)
    {
        foreach (int pageNumber in m_visibleSubPages.ToArray())
        {
            HideSubPage(pageNumber, reason);
        }
    }

    /// <summary>Tells a page that it was asked for.</summary>
    public void EnterSubPage(int pageNumber, GuiPageParameters? parameters = null) => m_subPages.GetValueOrDefault(pageNumber).OrNull()?.OnEnter(parameters);

    /// <summary>Tells a page that another one was asked for.</summary>
    public void ExitSubPage(int pageNumber, GuiPageParameters? parameters = null) => m_subPages.GetValueOrDefault(pageNumber).OrNull()?.OnExit(parameters);

    /// <summary>Shows this page alone.</summary>
    public void MoveToSubPage(int pageNumber, GuiPageParameters? parameters = null)
    {
        if (pageNumber >= 0 && !m_visibleSubPages.Contains(pageNumber))
        {
            HideAllSubpages(UISystemClosureReason.StandardClose);
            ShowSubPage(pageNumber, parameters);
        }
    }

    public virtual void MoveToSubPage(SubPageIdentifier subPage, GuiPageParameters? parameters = null) => MoveToSubPage(GetSubPageNumber(subPage), parameters);

    /// <summary>A page has come to rest in the middle.</summary>
    public virtual void SubPageCentered(int pageNumber)
    {
        m_subPages.GetValueOrDefault(pageNumber).OrNull()?.OnCenter();
        if (HubPageManager.Instance.OrNull() is { } manager)
        {
            manager.PageToLoadOnEnable = GetSubPageID(pageNumber);
        }
    }

    /// <summary>The player begins to move the pages.</summary>
    public void DragHasStarted()
    {
        foreach (SubPageContent subPage in m_subPages.Values)
        {
            subPage.DragHasStarted();
        }
    }

    public void AlterSubPageOpacity(int pageNumber, float opacity)
    {
        if (m_visibleSubPages.Contains(pageNumber))
        {
            m_subPages[pageNumber].SetOpacity(opacity);
        }
    }

    public bool IsSubPageLoaded(int pageNumber) => m_subPages.ContainsKey(pageNumber);

    public bool IsSubPageVisible(SubPageIdentifier subPage) => m_visibleSubPages.Contains(GetSubPageNumber(subPage));

    /// <summary>The place of a page, or -1.</summary>
    public int GetSubPageNumber(SubPageIdentifier subPage) => Array.Find(m_subPageRelocators, place => place.SubPageToLoad == subPage).OrNull()?.PageNumber ?? -1;

    public SubPageIdentifier GetSubPageID(int pageNumber) => Array.Find(m_subPageRelocators, place => place.PageNumber == pageNumber).OrNull()?.SubPageToLoad ?? default;

    /// <summary>Takes a page that has come, or null for one that cannot be had.</summary>
    public virtual void SubPageLoadComplete(int pageNumber, SubPageContent? subPage)
    {
        if (subPage != null)
        {
            m_subPages[pageNumber] = subPage;
            subPage.Join(this);
            subPage.SceneObject.SetActive(false);                           // until it is shown
        }
        m_loadingSubPages.Remove(pageNumber);
        if (!IsLoadingSubPage)
        {
            m_onAllSubPagesLoaded.Invoke();
            Array.ForEach(m_subpagesToEnableOnLoaded, wanted => ShowSubPage(GetSubPageNumber(wanted)));
        }
    }

    protected override void OnDestroy()
    {
        foreach (SubPageContent subPage in m_subPages.Values)
        {
            subPage.Leave();
        }
    }

    private static void SetActiveHub(HubPage? hub)
    {
        if (HubPageManager.Instance.OrNull() is { } manager)
        {
            manager.ActiveHubPage = hub;
        }
    }

    /// <summary>The page moves into the hub, so that it lives as long; the scene from which it came is empty then and goes.</summary>
    private void Take(SubPage? subPage, int pageNumber, Transform parent)
    {
        if (this != null)
        {
            SubPageLoadComplete(pageNumber, subPage.OrNull()?.RelocateToNewParent(parent));
        }
        if (subPage != null)
        {
            GuiPageRegistry.Instance.UnloadPage(GuiPageRegistry.IdentifierToCRC(subPage.Identifier));
        }
    }
}
