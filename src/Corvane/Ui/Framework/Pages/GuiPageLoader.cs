using Tarvo.Enums;

namespace Corvane.Ui.Framework;

/// <summary>Knows the scene of each page by the hash of the page's name, and has the engine load and unload it.</summary>
public static class GuiPageLoader
{
    private static readonly Dictionary<int, string> s_sceneNames = [];
    private static readonly HashSet<int> s_permanentScenes = [];

    static GuiPageLoader()
    {
        AddAll<OverlayPageIdentifier>("s_overlay_");
        AddAll<MenuPageIdentifier>("s_menu_");
        AddAll<DialogPageIdentifier>("s_dialog_");
        AddAll<SubPageIdentifier>("s_subpage_");
    }

    /// <summary>The name of a page's scene, or an empty text when nobody knows the page.</summary>
    public static string GetSceneFromID(int identifier) => s_sceneNames.GetValueOrDefault(identifier, "");

    /// <summary>The name by which a page is known: that of its scene without the sort of page.</summary>
    public static string GetIdentifier(Scene scene) => scene.Name.Split('_', 3)[^1];

    /// <summary>Whether somebody has made the page.</summary>
    public static bool HasScene(int identifier) => Scenes.Source?.IndexOf(GetSceneFromID(identifier)) >= 0;

    /// <summary>Loads the scene of a page that is wanted now, before all that is only prepared; null when there is none.</summary>
    public static AsyncOperation? LoadSceneFromValue(int identifier) => Load(identifier, priority: 1);

    /// <summary>Loads the scene of a page that will be wanted soon; null when there is none.</summary>
    public static AsyncOperation? LoadSceneFromValueAsync(int identifier) => Load(identifier, priority: 0);

    /// <summary>Unloads the scene of a page, unless it is not there or is to stay.</summary>
    /// <returns>Whether it goes.</returns>
    public static bool UnloadSceneFromValue(int identifier, bool unloadPermanentScenes) =>
        (unloadPermanentScenes || !IsPermanentScene(identifier)) && UnloadSceneFromString(GetSceneFromID(identifier));

    public static bool UnloadSceneFromString(string name)
    {
        if (Scenes.Find(name) is not { } scene)
        {
            return false;
        }
        Scenes.UnloadAsync(scene);
        return true;
    }

    public static void UnloadAllScenes(bool unloadPermanentScenes)
    {
        foreach (int identifier in s_sceneNames.Keys)
        {
            UnloadSceneFromValue(identifier, unloadPermanentScenes);
        }
    }

    /// <summary>Loads a page that stays, hidden or not, until the interface itself goes.</summary>
    public static void LoadPermanently(int identifier)
    {
        s_permanentScenes.Add(identifier);
        GuiPageRegistry.Instance.PrimePage(identifier);
    }

    /// <summary>Lets a page go that was to stay; whoever calls unloads it if nobody needs it now.</summary>
    public static void ReleasePermanentScene(int identifier) => s_permanentScenes.Remove(identifier);

    public static bool IsPermanentScene(int identifier) => s_permanentScenes.Contains(identifier);

    internal static void Reset() => s_permanentScenes.Clear();

    private static void AddAll<T>(string prefix) where T : struct, Enum
    {
        foreach (T page in Enum.GetValues<T>())
        {
            if (Convert.ToInt32(page) != 0)
            {
                s_sceneNames.Add(Convert.ToInt32(page), $"{prefix}{page}");
            }
        }
    }

    private static AsyncOperation? Load(int identifier, int priority) => HasScene(identifier) ? Scenes.LoadAsync(GetSceneFromID(identifier), priority: priority) : null;
}
