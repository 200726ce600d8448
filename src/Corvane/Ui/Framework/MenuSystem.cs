using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>The pages of the menus.</summary>
public sealed class MenuSystem : PageStackSystem<MenuPage>
{
    /// <summary>Pages of the stack that came in a way of their own, with what lets them go in the same way.</summary>
    private readonly Dictionary<int, (int Side, Action<Action> Change)> m_waysBack = [];

    private MenuSystem()
    {
        OnGUIPageClosing += _ => ShowBackgroundOfNext();
        OnGUIPageClosed += _ => ForgetWaysBack();
        OnSystemClosed += ForgetWaysBack;
    }

    public static MenuSystem Instance { get; private set; } = new();

    /// <summary>On which side of the current page the one before lies: 1 where lines end, -1 where they begin, 0 on none.</summary>
    public int SideOfPageBefore => m_waysBack.GetValueOrDefault(CurrentPageID).Side;

    /// <summary>Shows a page over the current one, or in place of it. One that lies further down is gone back to.</summary>
    public void MoveToPage(MenuPageIdentifier page, GuiPageParameters? data = null, bool replaceCurrent = false, Action<MenuPage>? onLoaded = null) =>
        AddPage((int)page, data, onLoaded, replaceCurrent);

    /// <summary>The same behind a cover, which opens when the page is there.</summary>
    public void MoveToPage(TransitionVisualVariant cover, MenuPageIdentifier page, GuiPageParameters? data = null)
    {
        GuiPageRegistry.Instance.PrimePage((int)page);
        FullScreenTransitionManager.ChangeBehind(cover, () => MoveToPage(page, data, onLoaded: _ => m_waysBack[(int)page] = (0, change => FullScreenTransitionManager.ChangeBehind(Opposite(cover), change))));
    }

    /// <summary>The same for a page that lies beside the current one, and pushes it out of the picture.</summary>
    /// <param name="side">1 for a page that lies where lines end, -1 for one where they begin.</param>
    /// <param name="page">The page.</param>
    public void MoveToPageBeside(int side, MenuPageIdentifier page)
    {
        GuiPageRegistry.Instance.PrimePage((int)page);
        PageRow.Change(side, () => AddPageBeside(side, (int)page), undo: () => CloseCurrent(removeFromStack: true, UISystemClosureReason.StandardClose));
    }

    /// <summary>Leads back from a page in the way in which it came: a cover goes back to where it came from, and a page to its side.</summary>
    internal void GoBackFrom(MenuPage page)
    {
        if (ReferenceEquals(page, CurrentPage) && IsOpen && m_waysBack.Remove(CurrentPageID, out (int Side, Action<Action> Change) wayBack))
        {
            wayBack.Change(() => ClosePage(page));
        }
        else
        {
            ClosePage(page);
        }
    }

    /// <summary>Lays a page under the current one, to which the way back leads.</summary>
    public void AddPageBeforeCurrent(MenuPageIdentifier page, GuiPageParameters? data = null, Action<MenuPage>? onLoaded = null) =>
        AddPageBeforeCurrent((int)page, data, onLoaded);

    /// <summary>Lays a page under all others, to which the way back leads in the end.</summary>
    public void AddPageAtBase(MenuPageIdentifier page, GuiPageParameters? data = null) => AddPageAtBase((int)page, data);

    /// <summary>Each variant is followed, or preceded, by the same one the other way.</summary>
    private static TransitionVisualVariant Opposite(TransitionVisualVariant cover) => (TransitionVisualVariant)((int)cover ^ 1);

    internal static void Reset() => Instance = new MenuSystem();

    /// <summary>Who pulls the page away and lets go too early finds it as it was.</summary>
    private void AddPageBeside(int side, int page) =>
        AddPage(page, data: null, _ => m_waysBack[page] = (-side, change => PageRow.Change(-side, change, undo: () => AddPageBeside(side, page))), replaceCurrent: false);

    /// <summary>A page that comes again in another way goes back in that one.</summary>
    private void ForgetWaysBack()
    {
        foreach (int gone in m_waysBack.Keys.Where(page => !IsPageInStack(page)).ToArray())
        {
            m_waysBack.Remove(gone);
        }
    }

    /// <summary>Between two pages that show the world no other background blinks up. What a page wants is known once it is loaded.</summary>
    private void ShowBackgroundOfNext()
    {
        GuiPageContent? next = GuiPageRegistry.Instance.GetGuiPageIfLoaded(NextPageID).OrNull()?.Content.FirstOrDefault();
        GuiBackgroundManager.Instance.OrNull()?.SetBackgroundActive(next.OrNull()?.Background ?? GuiBackgroundManager.Active.Default);
    }
}
