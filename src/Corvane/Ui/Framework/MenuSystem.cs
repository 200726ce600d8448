using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>The pages of the menus.</summary>
public sealed class MenuSystem : PageStackSystem<MenuPage>
{
    private MenuSystem() => OnGUIPageClosing += _ => GuiBackgroundManager.Instance.OrNull()?.SetBackgroundActive(GuiBackgroundManager.Active.Default);

    public static MenuSystem Instance { get; private set; } = new();

    /// <summary>Shows a page over the current one, or in place of it. One that lies further down is gone back to.</summary>
    public void MoveToPage(MenuPageIdentifier page, GuiPageParameters? data = null, bool replaceCurrent = false, Action<MenuPage>? onLoaded = null) =>
        AddPage(GuiPageLoader.SceneOf(page), data, onLoaded, replaceCurrent);

    /// <summary>Lays a page under all others, to which the way back leads in the end.</summary>
    public void AddPageAtBase(MenuPageIdentifier page, GuiPageParameters? data = null) => InsertPage(GuiPageLoader.SceneOf(page), data, null, atBase: true);

    internal static void Reset() => Instance = new MenuSystem();
}
