using System.Collections;

namespace Corvane.Ui.Framework;

/// <summary>
/// Knows the loaded pages by the hashes of their names, and loads and unloads them. Whoever asks for one is always answered, with null when
/// it cannot be had.
/// </summary>
public sealed class GuiPageRegistry
{
    private readonly LoadedPages<GuiPage> m_menuPages = new();
    private readonly LoadedPages<SubPage> m_subPages = new();
    private readonly Dictionary<int, AsyncOperation?> m_loadingScenes = [];

    /// <summary>Comes each time somebody wants a page that nobody can have, with the reason.</summary>
    public event Action<int, Exception>? OnMissing;

    public static GuiPageRegistry Instance { get; private set; } = new();

    public static int IdentifierToCRC(string identifier) => QXCRC32.GenerateInt(identifier);

    public GuiPage? GetGuiPageIfLoaded(int identifier) => m_menuPages.Find(identifier);

    public T? GetGuiPageIfLoaded<T>(int identifier) where T : GuiPage => GetGuiPageIfLoaded(identifier) as T;

    public T? GetGuiPageIfLoaded<T>() where T : GuiPage => m_menuPages.All.OfType<T>().FirstOrDefault();

    public List<T> GetGuiPages<T>() where T : GuiPage => [.. m_menuPages.All.OfType<T>()];

    public SubPage? GetSubPageIfLoaded(int identifier) => m_subPages.Find(identifier);

    public bool IsLoaded(int identifier) => GetGuiPageIfLoaded(identifier) != null || GetSubPageIfLoaded(identifier) != null;

    public bool IsLoading(int identifier) => m_loadingScenes.ContainsKey(identifier);

    public bool IsUnloading(int identifier) => m_menuPages.IsUnloading(identifier) || m_subPages.IsUnloading(identifier);

    /// <summary>Hands over the page, at once if it is loaded.</summary>
    /// <param name="loadAsync">The page is not urgent: others may load before it.</param>
    public void LoadGuiPage(int identifier, Action<GuiPage?> onComplete, bool loadAsync = false) => Load(m_menuPages, identifier, onComplete, loadAsync);

    /// <summary>The same for a page that belongs into a <see cref="HubPage"/>.</summary>
    public void LoadSubPage(int identifier, Action<SubPage?> onComplete) => Load(m_subPages, identifier, onComplete, loadAsync: true);

    /// <summary>Begins to load a page that will be wanted soon.</summary>
    public void PrimePage(int identifier)
    {
        if (identifier != 0 && !IsLoaded(identifier))
        {
            LoadScene(identifier, loadAsync: true);
        }
    }

    /// <summary>Unloads a page, unless it is one that stays. One that is on its way for nobody goes as soon as it has come.</summary>
    public void UnloadPage(int identifier)
    {
        if (IsLoaded(identifier))
        {
            GuiPageLoader.UnloadSceneFromValue(identifier, unloadPermanentScenes: false);
        }
        else if (!IsWanted(identifier) && !GuiPageLoader.IsPermanentScene(identifier) && m_loadingScenes.Remove(identifier, out AsyncOperation? load) && load is not null)
        {
            Scenes.UnloadAsync(GuiPageLoader.GetSceneFromID(identifier));
        }
    }

    /// <summary>Takes note that somebody wants a page that cannot be had.</summary>
    /// <param name="why">What went wrong as it was loaded, if that is known.</param>
    internal void ReportMissing(int identifier, Exception? why = null)
    {
        QXOutput.LogError($"There is no page '{GuiPageLoader.GetSceneFromID(identifier)}'");
        OnMissing?.Invoke(identifier, why ?? (GuiPageLoader.HasScene(identifier) ? new InvalidDataException("it shows no page") : new FileNotFoundException("it is missing")));
    }

    internal static void Reset()
    {
        Instance = new GuiPageRegistry();
        GuiPageLoader.Reset();
    }

    internal void RegisterGuiPage(GuiPage page) => Register(m_menuPages, IdentifierToCRC(page.Identifier), page);

    internal void UnregisterGuiPage(GuiPage page) => m_menuPages.Remove(IdentifierToCRC(page.Identifier), page);

    internal void RegisterSubPage(SubPage subPage) => Register(m_subPages, IdentifierToCRC(subPage.Identifier), subPage);

    internal void UnregisterSubPage(SubPage subPage) => m_subPages.Remove(IdentifierToCRC(subPage.Identifier), subPage);

    private bool IsWanted(int identifier) => m_menuPages.IsWanted(identifier) || m_subPages.IsWanted(identifier);

    private void Register<T>(LoadedPages<T> pages, int identifier, T page) where T : Component
    {
        m_loadingScenes.Remove(identifier);
        pages.Add(identifier, page);
    }

    private void Load<T>(LoadedPages<T> pages, int identifier, Action<T?> onComplete, bool loadAsync) where T : Component
    {
        if (pages.Find(identifier) is { } page)
        {
            onComplete(page);
            return;
        }
        pages.WaitFor(identifier, onComplete);
        LoadScene(identifier, loadAsync);
    }

    /// <summary>One loading serves all who ask meanwhile.</summary>
    private void LoadScene(int identifier, bool loadAsync)
    {
        if (!IsLoading(identifier))
        {
            AsyncOperation? load = loadAsync ? GuiPageLoader.LoadSceneFromValueAsync(identifier) : GuiPageLoader.LoadSceneFromValue(identifier);
            m_loadingScenes.Add(identifier, load);
            RoutineUtils.RunRoutine(Watch(identifier, load));
        }
    }

    /// <summary>A page registers in the frame in which its scene has loaded; one that has not by the next frame never will.</summary>
    private IEnumerator Watch(int identifier, AsyncOperation? load)
    {
        yield return load;
        yield return null;
        if (!m_loadingScenes.TryGetValue(identifier, out AsyncOperation? current) || current != load)
        {
            yield break;
        }
        m_loadingScenes.Remove(identifier);
        if (IsWanted(identifier))
        {
            ReportMissing(identifier, load?.Failure);
        }
        m_menuPages.Answer(identifier, null);
        m_subPages.Answer(identifier, null);
    }
}
