namespace Corvane.Ui.Framework;

/// <summary>
/// A way through pages: only the last one is shown, and closing it leads back to the one before. What is asked for while a page comes or
/// goes waits until then, and a page that cannot be loaded is left out.
/// </summary>
public abstract class PageStackSystem<T> where T : GuiPage
{
    private readonly List<Record> m_pageQueue = [];
    private readonly Queue<Action> m_pendingPageStackCommands = [];
    private Record? m_pending;
    private T? m_currentPage;

    /// <summary>Tells an opening that still counts from one that everything was closed over.</summary>
    private int m_opening;
    private State m_state;
    private bool m_systemFrozen;

    public enum State { Empty, Open, OpeningPage, ClosingPage }

    /// <summary>Comes when the first page is asked for, before it is loaded.</summary>
    public event Action? OnSystemOpened;

    /// <summary>Comes when the last page has gone.</summary>
    public event Action? OnSystemClosed;

    public event Action<T>? OnGUIPageOpened;

    /// <summary>Comes when a page begins to fade out.</summary>
    public event Action<T>? OnGUIPageClosing;

    public event Action<T>? OnGUIPageClosed;

    public T? CurrentPage => m_currentPage.OrNull();

    public State CurrentState => m_state;

    public bool Empty => m_pageQueue.Count == 0;

    public bool CanMoveBack => m_pageQueue.Count > 1;

    public bool IsTransitioning => m_state is State.OpeningPage or State.ClosingPage;

    /// <summary>Refuses new pages until it is unfrozen.</summary>
    public void FreezeSystem() => m_systemFrozen = true;

    public void UnfreezeSystem() => m_systemFrozen = false;

    /// <summary>Closes this very page, wherever it is; nothing when it has gone.</summary>
    public void ClosePage(T page)
    {
        if (IsTransitioning)
        {
            m_pendingPageStackCommands.Enqueue(() => ClosePage(page));
        }
        else if (ReferenceEquals(page, CurrentPage))
        {
            CloseCurrent(removeFromStack: true);
        }
        else if (page.OrNull() is not null && m_pageQueue.RemoveAll(record => record.Scene == page.SceneName) > 0)
        {
            GuiPageRegistry.Instance.UnloadPage(page.SceneName);
        }
    }

    /// <summary>Closes all pages: the one that is seen fades out, or goes at once, with whatever was still asked for, when the app restarts.</summary>
    public void CloseAllPages(UISystemClosureReason reason)
    {
        if (reason == UISystemClosureReason.AppRestartClose)
        {
            CloseAtOnce();
        }
        else if (IsTransitioning)
        {
            m_pendingPageStackCommands.Enqueue(() => CloseAllPages(reason));
        }
        else if (!Empty)
        {
            m_pageQueue[..^1].ForEach(record => GuiPageRegistry.Instance.UnloadPage(record.Scene));
            m_pageQueue.RemoveRange(0, m_pageQueue.Count - 1);
            CloseCurrent(removeFromStack: true);
        }
    }

    protected bool IsInStack(string scene) => m_pageQueue.Exists(record => record.Scene == scene);

    /// <summary>Shows a page over the current one, or in place of it. The page that is shown already stays as it is.</summary>
    protected void AddPage(string scene, GuiPageParameters? data, Action<T>? onLoaded, bool replaceCurrent)
    {
        if (IsRefused())
        {
            return;
        }
        if (IsTransitioning)
        {
            m_pendingPageStackCommands.Enqueue(() => AddPage(scene, data, onLoaded, replaceCurrent));
            return;
        }
        var record = new Record(scene, data, onLoaded);
        if (Empty)
        {
            m_pageQueue.Add(record);
            OnSystemOpened?.Invoke();
            OpenNext();
        }
        else if (m_pageQueue[^1].Scene != scene)
        {
            m_pending = record;
            CloseCurrent(replaceCurrent);
        }
    }

    /// <summary>Has a page wait beneath others: so many of the last ones, or all of them.</summary>
    protected void InsertPage(string scene, GuiPageParameters? data, Action<T>? onLoaded, bool atBase)
    {
        if (Empty)
        {
            AddPage(scene, data, onLoaded, replaceCurrent: false);
        }
        else if (!IsRefused())
        {
            m_pageQueue.Insert(atBase ? 0 : m_pageQueue.Count - 1, new Record(scene, data, onLoaded));
        }
    }

    private bool IsRefused()
    {
        if (m_systemFrozen)
        {
            QXOutput.LogError("Cannot AddPage while the Page Stack System is frozen");
        }
        return m_systemFrozen;
    }

    private void CloseCurrent(bool removeFromStack)
    {
        T page = m_currentPage!;
        Record closing = m_pageQueue[^1];
        m_state = State.ClosingPage;
        if (m_pending is { } next || (m_pageQueue.Count > 1 && (next = m_pageQueue[^2]) is not null))
        {
            GuiPageRegistry.Instance.PrimePage(next.Scene);
        }
        OnGUIPageClosing?.Invoke(page);
        page.Hide(UISystemClosureReason.StandardClose, () => OnClosed(page, removeFromStack ? closing : null));
    }

    private void OnClosed(T page, Record? removed)
    {
        if (removed is not null)
        {
            m_pageQueue.Remove(removed);
            GuiPageRegistry.Instance.UnloadPage(removed.Scene);
        }
        m_currentPage = null;
        OnGUIPageClosed?.Invoke(page);
        if (m_pending is { } next)
        {
            m_pending = null;
            Put(next);
        }
        OpenNext();
    }

    /// <summary>A page that lies further down is gone back to: what lay over it leaves.</summary>
    private void Put(Record next)
    {
        int place = m_pageQueue.FindIndex(record => record.Scene == next.Scene);
        if (place >= 0)
        {
            m_pageQueue[(place + 1)..].ForEach(record => GuiPageRegistry.Instance.UnloadPage(record.Scene));
            m_pageQueue.RemoveRange(place, m_pageQueue.Count - place);
        }
        m_pageQueue.Add(next);
    }

    private void OpenNext()
    {
        if (Empty)
        {
            m_state = State.Empty;
            OnSystemClosed?.Invoke();
            RunPendingCommands();
            return;
        }
        m_state = State.OpeningPage;
        (Record record, int opening) = (m_pageQueue[^1], ++m_opening);
        GuiPageRegistry.Instance.LoadGuiPage(record.Scene, loaded =>
        {
            if (opening == m_opening)
            {
                OnLoaded(record, loaded as T);
            }
            else if (!IsInStack(record.Scene))
            {
                GuiPageRegistry.Instance.UnloadPage(record.Scene);
            }
        });
    }

    private void OnLoaded(Record record, T? page)
    {
        if (page == null)
        {
            m_pageQueue.Remove(record);
            OpenNext();
            return;
        }
        m_currentPage = page;
        record.OnLoaded?.Invoke(page);
        page.Show(record.Data, () =>
        {
            m_state = State.Open;
            OnGUIPageOpened?.Invoke(page);
            RunPendingCommands();
        });
    }

    private void CloseAtOnce()
    {
        (T? page, bool wasOpen) = (CurrentPage, !Empty);
        m_pendingPageStackCommands.Clear();
        (m_currentPage, m_pending, m_state) = (null, null, State.Empty);
        m_opening++;
        page.OrNull()?.Hide(UISystemClosureReason.AppRestartClose);
        m_pageQueue.ForEach(record => GuiPageRegistry.Instance.UnloadPage(record.Scene));
        m_pageQueue.Clear();
        if (wasOpen)
        {
            OnSystemClosed?.Invoke();
        }
    }

    private void RunPendingCommands()
    {
        while (!IsTransitioning && m_pendingPageStackCommands.TryDequeue(out Action? command))
        {
            command();
        }
    }

    private sealed record Record(string Scene, GuiPageParameters? Data, Action<T>? OnLoaded);
}
