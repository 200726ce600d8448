using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>The pages of the menus.</summary>
public sealed class MenuSystem : PageStackSystem<MenuPage>
{
    private MenuSystem() => OnGUIPageClosing += _ => ShowBackgroundOfNext();

    public static MenuSystem Instance { get; private set; } = new();

    /// <summary>Shows a page over the current one, or in place of it. One that lies further down is gone back to.</summary>
    public void MoveToPage(MenuPageIdentifier page, GuiPageParameters? data = null, bool replaceCurrent = false, Action<MenuPage>? onLoaded = null) =>
        AddPage((int)page, data, onLoaded, replaceCurrent);

    /// <summary>The same behind a cover, which opens when the page is there.</summary>
    public void MoveToPage(TransitionVisualVariant cover, MenuPageIdentifier page, GuiPageParameters? data = null)
    {
        GuiPageRegistry.Instance.PrimePage((int)page);
        FullScreenTransitionManager.ChangeBehind(cover, () => MoveToPage(page, data));
    }

    /// <summary>Lays a page under the current one, to which the way back leads.</summary>
    public void AddPageBeforeCurrent(MenuPageIdentifier page, GuiPageParameters? data = null, Action<MenuPage>? onLoaded = null) =>
        AddPageBeforeCurrent((int)page, data, onLoaded);

    /// <summary>Lays a page under all others, to which the way back leads in the end.</summary>
    public void AddPageAtBase(MenuPageIdentifier page, GuiPageParameters? data = null) => AddPageAtBase((int)page, data);

    internal static void Reset() => Instance = new MenuSystem();

    /// <summary>Between two pages that show the world no other background blinks up. What a page wants is known once it is loaded.</summary>
    private void ShowBackgroundOfNext()
    {
        GuiPageContent? next = GuiPageRegistry.Instance.GetGuiPageIfLoaded(NextPageID).OrNull()?.Content.FirstOrDefault();
        GuiBackgroundManager.Instance.OrNull()?.SetBackgroundActive(next.OrNull()?.Background ?? GuiBackgroundManager.Active.Default);
    }
}
