namespace Corvane.Ui.Framework;

/// <summary>
/// A way through pages: only the last one is shown, and closing it leads back to the one before. What is asked for while a page comes or
/// goes waits until then, and a page that cannot be loaded is left out.
/// </summary>
public abstract class PageStackSystem<T> where T : GuiPage
{
    private readonly List<GuiPageRecord<T>> m_pageQueue = [];
    private readonly Queue<Action> m_pendingPageStackCommands = [];

    /// <summary>What opens once the current page has gone.</summary>
    private GuiPageRecord<T>? m_pending;
    private T? m_currentPage;

    /// <summary>The page that is closing does not come back.</summary>
    private bool m_removeFromStack;

    /// <summary>Tells an opening that still counts from one that everything was closed over.</summary>
    private int m_opening;
    private State m_state;
    private bool m_systemFrozen;

    public enum State { Empty, Open, OpeningPage, ClosingPage }

    /// <summary>Comes when the first page is asked for, before it is loaded.</summary>
    public event Action? OnSystemOpened;

    /// <summary>Comes when the last page has gone.</summary>
    public event Action? OnSystemClosed;

    /// <summary>Comes when a page cannot be loaded, and no other is left to show in its place.</summary>
    public event Action<int>? OnNothingToShow;

    /// <summary>Comes when a page begins to fade in.</summary>
    public event Action<T>? OnGUIPageOpening;

    public event Action<T>? OnGUIPageOpened;

    /// <summary>Comes when a page begins to fade out.</summary>
    public event Action<T>? OnGUIPageClosing;

    public event Action<T>? OnGUIPageClosed;

    public T? CurrentPage => m_currentPage.OrNull();

    /// <summary>The page on top, also while it still loads.</summary>
    public GuiPageRecord<T>? CurrentPagePair => m_pageQueue.LastOrDefault();

    public int CurrentPageID => CurrentPagePair?.Identifier ?? 0;

    /// <summary>The page that opens after the current one, or 0.</summary>
    public int NextPageID => m_pending?.Identifier ?? (CanMoveBack ? m_pageQueue[^2].Identifier : 0);

    public State CurrentState => m_state;

    public int PageCount => m_pageQueue.Count;

    public bool Empty => PageCount == 0;

    public bool CanMoveBack => PageCount > 1;

    public bool IsOpen => m_state == State.Open;

    public bool IsOpening => m_state == State.OpeningPage;

    public bool IsTransitioning => m_state is State.OpeningPage or State.ClosingPage;

    /// <summary>Whether the page on top lets the player go.</summary>
    public bool CanLeaveCurrentPage => CurrentPage is not { CanLeavePage: false };

    public bool IsPageInStack(int identifier) => m_pageQueue.Exists(record => record.Identifier == identifier);

    /// <summary>Lets no page come or go until it is unfrozen, except that all are closed for a restart.</summary>
    public void FreezeSystem() => m_systemFrozen = true;

    public void UnfreezeSystem()
    {
        m_systemFrozen = false;
        if (m_state == State.ClosingPage && m_currentPage == null)          // the last one went while nothing could open
        {
            OpenNext();
        }
    }

    /// <summary>Shows a page over the current one, or in place of it. The page that is shown already stays as it is.</summary>
    public void AddPage(int identifier, GuiPageParameters? data, Action<T>? onLoaded, bool replaceCurrent)
    {
        if (IsRefused("AddPage"))
        {
            return;
        }
        if (IsTransitioning)
        {
            m_pendingPageStackCommands.Enqueue(() => AddPage(identifier, data, onLoaded, replaceCurrent));
            return;
        }
        if (identifier == CurrentPageID || IsMissing(identifier))
        {
            return;
        }
        var record = new GuiPageRecord<T>(identifier, data, onLoaded);
        if (Empty)
        {
            m_pageQueue.Add(record);
            OnSystemOpened?.Invoke();
            OpenNext();
        }
        else
        {
            m_pending = record;
            CloseCurrent(replaceCurrent, UISystemClosureReason.StandardClose);
        }
    }

    /// <summary>Has a page wait beneath the current one.</summary>
    public void AddPageBeforeCurrent(int identifier, GuiPageParameters? data, Action<T>? onLoaded = null) => Insert(PageCount - 1, identifier, data, onLoaded);

    /// <summary>Has a page wait beneath all others.</summary>
    public void AddPageAtBase(int identifier, GuiPageParameters? data, Action<T>? onLoaded = null) => Insert(0, identifier, data, onLoaded);

    /// <summary>Leads back to the page before; from the first one out of the menus.</summary>
    public void MoveToPreviousPage()
    {
        if (!IsRefused("Move To Previous Page"))
        {
            CloseCurrent(removeFromStack: true, UISystemClosureReason.StandardClose);
        }
    }

    /// <summary>Closes the page on top.</summary>
    /// <param name="removeFromStack">It does not come back when what lies over it has gone.</param>
    public void CloseCurrent(bool removeFromStack, UISystemClosureReason reasonForClosure)
    {
        if (reasonForClosure != UISystemClosureReason.AppRestartClose && IsRefused("Close Current Page"))
        {
            return;
        }
        if (IsTransitioning)
        {
            m_pendingPageStackCommands.Enqueue(() => CloseCurrent(removeFromStack, reasonForClosure));
            return;
        }
        if (CurrentPage is not { } page)
        {
            return;
        }
        (m_state, m_removeFromStack) = (State.ClosingPage, removeFromStack);
        GuiPageRegistry.Instance.PrimePage(NextPageID);
        OnGUIPageClosing?.Invoke(page);
        page.Hide(reasonForClosure, () => PageClosedHandler(page));
    }

    /// <summary>Closes this very page, wherever it is; nothing when it has gone.</summary>
    public void ClosePage(T page)
    {
        if (IsTransitioning)
        {
            m_pendingPageStackCommands.Enqueue(() => ClosePage(page));
        }
        else if (ReferenceEquals(page, CurrentPage))
        {
            CloseCurrent(removeFromStack: true, UISystemClosureReason.StandardClose);
        }
        else if (page.OrNull() is not null && m_pageQueue.RemoveAll(record => record.Identifier == GuiPageRegistry.IdentifierToCRC(page.Identifier)) > 0)
        {
            GuiPageRegistry.Instance.UnloadPage(GuiPageRegistry.IdentifierToCRC(page.Identifier));
        }
    }

    /// <summary>Closes all pages: the one that is seen fades out, or goes at once, with whatever was still asked for, when the app restarts.</summary>
    public void CloseAllPages(UISystemClosureReason reasonForClosure)
    {
        if (reasonForClosure == UISystemClosureReason.AppRestartClose)
        {
            CloseAtOnce();
        }
        else if (!IsRefused("Close All Pages"))
        {
            CloseAllPagesExcept(0);
        }
    }

    /// <summary>Closes all pages but one, which is shown in the end. When it is not among them, none is left.</summary>
    public void CloseAllPagesExcept(int page)
    {
        if (IsOpening || (IsTransitioning && m_pendingPageStackCommands.Count > 0))
        {
            m_pendingPageStackCommands.Enqueue(() => CloseAllPagesExcept(page));
            return;
        }
        if (CurrentPagePair is not { } current)
        {
            return;
        }
        DropPending();
        Drop(record => record != current && record.Identifier != page);
        if (m_state == State.ClosingPage)
        {
            m_removeFromStack = current.Identifier != page;
        }
        else if (current.Identifier != page)
        {
            CloseCurrent(removeFromStack: true, UISystemClosureReason.StandardClose);
        }
    }

    private bool IsRefused(string what)
    {
        if (m_systemFrozen)
        {
            QXOutput.LogError($"Cannot {what} while the Page Stack System is frozen");
        }
        return m_systemFrozen;
    }

    /// <summary>Nobody is led away from where he is for a page that does not exist.</summary>
    private static bool IsMissing(int identifier)
    {
        bool isMissing = !GuiPageLoader.HasScene(identifier);
        if (isMissing)
        {
            GuiPageRegistry.Instance.ReportMissing(identifier);
        }
        return isMissing;
    }

    private void Insert(int place, int identifier, GuiPageParameters? data, Action<T>? onLoaded)
    {
        if (Empty)
        {
            AddPage(identifier, data, onLoaded, replaceCurrent: false);
        }
        else if (!IsRefused("AddPage") && !IsMissing(identifier))
        {
            m_pageQueue.Insert(place, new GuiPageRecord<T>(identifier, data, onLoaded));
        }
    }

    private void PageClosedHandler(T page)
    {
        if (m_removeFromStack)
        {
            GuiPageRecord<T> closed = m_pageQueue[^1];
            Drop(record => record == closed);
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
    private void Put(GuiPageRecord<T> next)
    {
        int place = m_pageQueue.FindIndex(record => record.Identifier == next.Identifier);
        if (place >= 0)
        {
            Drop(m_pageQueue[(place + 1)..].Contains);
            m_pageQueue.RemoveAt(place);
        }
        m_pageQueue.Add(next);
    }

    private void Drop(Predicate<GuiPageRecord<T>> isDropped)
    {
        foreach (GuiPageRecord<T> record in m_pageQueue.FindAll(isDropped))
        {
            m_pageQueue.Remove(record);
            GuiPageRegistry.Instance.UnloadPage(record.Identifier);
        }
    }

    private void DropPending()
    {
        if (m_pending is { } record)
        {
            m_pending = null;
            if (!IsPageInStack(record.Identifier))
            {
                GuiPageRegistry.Instance.UnloadPage(record.Identifier);
            }
        }
    }

    private void OpenNext()
    {
        if (CurrentPagePair is not { } record)
        {
            m_state = State.Empty;
            OnSystemClosed?.Invoke();
            RunPendingCommands();
            return;
        }
        if (IsRefused("Open Next"))
        {
            return;
        }
        m_state = State.OpeningPage;
        int opening = ++m_opening;
        GuiPageRegistry.Instance.LoadGuiPage(record.Identifier, loaded =>
        {
            if (opening == m_opening)
            {
                OnLoaded(record, loaded as T);
            }
            else if (!IsPageInStack(record.Identifier))
            {
                GuiPageRegistry.Instance.UnloadPage(record.Identifier);
            }
        });
    }

    private void OnLoaded(GuiPageRecord<T> record, T? page)
    {
        if (page == null)
        {
            m_pageQueue.Remove(record);
            if (Empty)
            {
                OnNothingToShow?.Invoke(record.Identifier);
            }
            OpenNext();
            return;
        }
        m_currentPage = page;
        record.OnLoaded?.Invoke(page);
        QXOutput.Breadcrumb(page.Identifier);
        page.Show(record.Data, () =>
        {
            m_state = State.Open;
            OnGUIPageOpened?.Invoke(page);
            RunPendingCommands();
        });
        OnGUIPageOpening?.Invoke(page);
    }

    private void CloseAtOnce()
    {
        (T? page, bool wasOpen) = (CurrentPage, !Empty);
        m_pendingPageStackCommands.Clear();
        DropPending();
        (m_currentPage, m_state) = (null, State.Empty);
        m_opening++;
        page.OrNull()?.Hide(UISystemClosureReason.AppRestartClose);
        Drop(static _ => true);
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
}
