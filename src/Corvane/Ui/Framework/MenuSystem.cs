using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>The pages of the menus.</summary>
public sealed class MenuSystem : PageStackSystem<MenuPage>
{
    private MenuSystem() => OnGUIPageClosing += _ => GuiBackgroundManager.Instance.OrNull()?.SetBackgroundActive(GuiBackgroundManager.Active.Default);

    public static MenuSystem Instance { get; private set; } = new();

    /// <summary>Shows a page over the current one, or in place of it. One that lies further down is gone back to.</summary>
    public void MoveToPage(MenuPageIdentifier page, GuiPageParameters? data = null, bool replaceCurrent = false, Action<MenuPage>? onLoaded = null) =>
        AddPage((int)page, data, onLoaded, replaceCurrent);

    /// <summary>Lays a page under the current one, to which the way back leads.</summary>
    public void AddPageBeforeCurrent(MenuPageIdentifier page, GuiPageParameters? data = null, Action<MenuPage>? onLoaded = null) =>
        AddPageBeforeCurrent((int)page, data, onLoaded);

    /// <summary>Lays a page under all others, to which the way back leads in the end.</summary>
    public void AddPageAtBase(MenuPageIdentifier page, GuiPageParameters? data = null) => AddPageAtBase((int)page, data);

    internal static void Reset() => Instance = new MenuSystem();
}
