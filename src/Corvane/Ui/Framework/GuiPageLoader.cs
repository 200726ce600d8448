using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Knows the scene of each page: its kind, then its name.</summary>
public static class GuiPageLoader
{
    public static string SceneOf(MenuPageIdentifier page) => $"s_menu_{page}";

    public static string SceneOf(DialogPageIdentifier page) => $"s_dialog_{page}";

    public static string SceneOf(OverlayPageIdentifier page) => $"s_overlay_{page}";
}
