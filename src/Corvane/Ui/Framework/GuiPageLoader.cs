using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Knows the scene of each page: its kind, then its name.</summary>
public static class GuiPageLoader
{
    public static string SceneOf(MenuPageIdentifier page) => Names<MenuPageIdentifier>.Of("s_menu_", page);

    public static string SceneOf(DialogPageIdentifier page) => Names<DialogPageIdentifier>.Of("s_dialog_", page);

    public static string SceneOf(OverlayPageIdentifier page) => Names<OverlayPageIdentifier>.Of("s_overlay_", page);

    /// <summary>Keeps the names that were asked for: some are looked at in every frame.</summary>
    private static class Names<T> where T : struct, Enum
    {
        private static readonly Dictionary<T, string> s_names = [];

        public static string Of(string kind, T page)
        {
            if (!s_names.TryGetValue(page, out string? name))
            {
                s_names[page] = name = $"{kind}{page}";
            }
            return name;
        }
    }
}
