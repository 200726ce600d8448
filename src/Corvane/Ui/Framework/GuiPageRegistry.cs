using System.Collections;

namespace Corvane.Ui.Framework;

/// <summary>Knows the loaded pages by their scenes, and loads and unloads them. Whoever asks is always answered, with null when there is no such page.</summary>
public sealed class GuiPageRegistry
{
    private readonly Dictionary<string, GuiPage> m_pages = [];

    /// <summary>The scenes being loaded, each with those who wait for its page.</summary>
    private readonly Dictionary<string, List<Action<GuiPage?>>> m_pendingGuiPageDelegates = [];

    public static GuiPageRegistry Instance { get; private set; } = new();

    public GuiPage? GetGuiPageIfLoaded(string scene) => m_pages.GetValueOrDefault(scene).OrNull();

    /// <summary>Hands over the page, at once if it is loaded.</summary>
    public void LoadGuiPage(string scene, Action<GuiPage?> onComplete)
    {
        if (GetGuiPageIfLoaded(scene) is { } page)
        {
            onComplete(page);
            return;
        }
        PrimePage(scene);
        m_pendingGuiPageDelegates[scene].Add(onComplete);
    }

    /// <summary>Begins to load a page that will be wanted soon.</summary>
    public void PrimePage(string scene)
    {
        if (GetGuiPageIfLoaded(scene) == null && m_pendingGuiPageDelegates.TryAdd(scene, []))
        {
            RoutineUtils.RunRoutine(Load(scene));
        }
    }

    public void UnloadPage(string scene)
    {
        if (m_pages.Remove(scene, out GuiPage? page) && page.OrNull() is { SceneObject.Scene.IsLoaded: true })
        {
            Scenes.UnloadAsync(page.SceneObject.Scene);
        }
    }

    internal static void Reset() => Instance = new GuiPageRegistry();

    internal void RegisterGuiPage(GuiPage page)
    {
        m_pages[page.SceneName] = page;
        Answer(page.SceneName, page);
    }

    internal void UnregisterGuiPage(GuiPage page)
    {
        if (ReferenceEquals(m_pages.GetValueOrDefault(page.SceneName), page))
        {
            m_pages.Remove(page.SceneName);
        }
    }

    /// <summary>A page registers in the frame in which its scene has loaded; one that has not by the next frame never will.</summary>
    private IEnumerator Load(string scene)
    {
        if (Scenes.Source?.IndexOf(scene) >= 0)
        {
            yield return Scenes.LoadAsync(scene);
        }
        yield return null;
        if (m_pendingGuiPageDelegates.TryGetValue(scene, out List<Action<GuiPage?>>? waiting))
        {
            if (waiting.Count > 0)                                          // whoever only prepared it asks again
            {
                QXOutput.LogError($"There is no page in '{scene}'");
            }
            Answer(scene, null);
        }
    }

    private void Answer(string scene, GuiPage? page)
    {
        if (m_pendingGuiPageDelegates.Remove(scene, out List<Action<GuiPage?>>? waiting))
        {
            waiting.ForEach(callback => callback(page));
        }
    }
}
