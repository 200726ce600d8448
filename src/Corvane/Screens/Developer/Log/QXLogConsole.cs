using System.Globalization;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Quillon.Objects;
using Tarvo.Enums;

namespace Corvane.Screens.Developer;

/// <summary>Lists what the game has logged, the oldest first and page by page, and tells all about the chosen line.</summary>
public sealed class QXLogConsole : GuiPageContent
{
    private const string Folder = "Logs";
    private const float LineHeight = 1.2f;

    /// <summary>How much is seen of a text that is ignored.</summary>
    private const float PaleAlpha = 0.45f;

    /// <summary>The most letters of a message, and of its stack, that are shown; a copy has all.</summary>
    private const int MaxLabelTextLength = 16382;

    private readonly QXLogConsoleDataAsset m_logConsoleAsset = null!;
    private readonly ViewsListAdapter m_list = null!;
    private readonly ScrollRect m_detailsView = null!;
    private readonly LogTypeFilter[] m_filters = [];

    /// <summary>The same kinds once more, among the settings.</summary>
    private readonly LogTypeFilter[] m_taken = [];
    private readonly LogPage[] m_pageButtons = [];
    private readonly QXToggleButton m_wordWrapping = null!;
    private readonly DebugIntValueView m_rowsPerPage = null!;
    private readonly DebugIntValueView m_letterSize = null!;
    private readonly string m_rowTemplate = "log_row";
    private readonly float m_rowHeight = 60;
    private SupportedLogTypes m_logTypeToDisplay;

    /// <summary>What is chosen among the settings and not applied yet.</summary>
    private SupportedLogTypes m_temporaryLogTypeToExtract;
    private QXLogMessage? m_chosen;
    private int m_page;
    private int m_pages;
    private bool m_hasNews;

    /// <summary>Comes when the console has opened, whoever opened it.</summary>
    public static event Action? OnConsoleOpen;

    public static event Action? OnConsoleClose;

    public static bool IsConsoleVisible => OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.debug_panels);

    public Bindable<string> Details { get; } = new("");

    public Bindable<float> LetterSize { get; } = new();

    public Bindable<bool> HasPages { get; } = new();

    /// <summary>There are pages before those that have a button.</summary>
    public Bindable<bool> HasPagesBefore { get; } = new();

    public Bindable<bool> HasPagesBehind { get; } = new();

    /// <summary>Other kinds are chosen than those that are taken from the log.</summary>
    public Bindable<bool> CanApplyFilter { get; } = new();

    public Bindable<bool> HasChosen { get; } = new();

    /// <summary>The chosen text is not ignored yet.</summary>
    public Bindable<bool> CanIgnore { get; } = new();

    /// <summary>Tells how many important lines are still to be read; empty for none.</summary>
    public Bindable<string> NextLabel { get; } = new("");

    public Bindable<bool> HasNext { get; } = new();

    public Bindable<bool> ShowsSettings { get; } = new();

    private static QXLogHandler Handler => ProcessManager.GetSystem<QXLogHandler>()!;

    private int PagesInGroup => Math.Min(m_logConsoleAsset.LogPaginationMaxCount, m_pageButtons.Length);

    /// <summary>The first page that has a button.</summary>
    private int FirstOfGroup => m_page / PagesInGroup * PagesInGroup;

    private int RowsPerPage => LogSelection.RowsPerPage > 0 ? LogSelection.RowsPerPage : m_logConsoleAsset.LogPageElementCountLimit;

    public static void ConsoleShow() => OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.debug_panels);

    public static void ConsoleHide() => OverlaySystem.Instance.HidePage(OverlayPageIdentifier.debug_panels);

    public static void ConsoleToggle()
    {
        if (IsConsoleVisible)
        {
            ConsoleHide();
        }
        else
        {
            ConsoleShow();
        }
    }

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        CoverMenus();
        ShowsSettings.Value = false;
        m_rowsPerPage.SetUp("Elements per page:", () => RowsPerPage, count => LogSelection.RowsPerPage = count, m_logConsoleAsset.LogPageElementMinCount, m_logConsoleAsset.LogPageElementMaxCount, 10);
        m_letterSize.SetUp("Font size:", static () => LogSelection.LetterSize, static size => LogSelection.LetterSize = size, m_logConsoleAsset.FontSizeMin, m_logConsoleAsset.FontSizeMax, 2);
        m_wordWrapping.IsOn = LogSelection.WrapsWords;
        (m_logTypeToDisplay, m_temporaryLogTypeToExtract) = (m_logConsoleAsset.DefaultLogTypesToDisplay, LogSelection.Taken);
        m_page = m_logConsoleAsset.AlwaysOpenOnMostRecentPage ? int.MaxValue : 0;
        Choose(LogSelection.TakeImportant());
        Handler.OnLogMessageReceived += Hear;
        AtHide(() => Handler.OnLogMessageReceived -= Hear);
        Refresh();
        m_list.ScrollTo(m_logConsoleAsset.AlwaysOpenOnMostRecentPage ? Math.Max(0, m_list.Items.Count - 1) : 0);
        OnConsoleOpen?.Invoke();
        AtHide(static () => OnConsoleClose?.Invoke());
    }

    public void Action_Close() => ParentPage.Close();

    /// <summary>Goes on to the next important line.</summary>
    public void Action_Next()
    {
        Choose(LogSelection.TakeImportant());
        Refresh();
    }

    /// <summary>Lists the kind of a filter, or leaves it out.</summary>
    public void Action_Toggle(int filter)
    {
        (m_logTypeToDisplay, m_page) = (m_logTypeToDisplay ^ LogSelection.BitOf(m_filters[filter].Type), 0);
        Refresh();
    }

    /// <summary>Clears away the lines of a filter's kind.</summary>
    public void Action_ClearType(int filter)
    {
        LogSelection.Clear(m_filters[filter].Type);
        Refresh();
    }

    public void Action_Clear()
    {
        Array.ForEach(m_filters, static filter => LogSelection.Clear(filter.Type));
        Choose(null);
        Refresh();
    }

    /// <summary>Shows the settings in place of the lines, or these again.</summary>
    public void Action_ToggleSettings()
    {
        ShowsSettings.Value = !ShowsSettings;
        Refresh();
    }

    public void Action_ChangeRowsPerPage(int steps)
    {
        m_rowsPerPage.UpdateValue(steps);
        Refresh();
    }

    public void Action_ChangeLetterSize(int steps)
    {
        m_letterSize.UpdateValue(steps);
        Refresh();
    }

    public void Action_WrapWords(bool on)
    {
        LogSelection.WrapsWords = on;
        Refresh();
    }

    /// <summary>Wants lines of a kind from the log, or no longer, as soon as that is applied.</summary>
    public void Action_Take(int filter)
    {
        m_temporaryLogTypeToExtract ^= LogSelection.BitOf(m_taken[filter].Type);
        Refresh();
    }

    public void Action_ApplyFilter()
    {
        LogSelection.Take(m_temporaryLogTypeToExtract);
        Refresh();
    }

    public void Action_ShowPage(int button) => TurnTo(FirstOfGroup + button);

    public void Action_FirstPage() => TurnTo(0);

    /// <summary>Leads to the last page before those that have a button.</summary>
    public void Action_PagesBefore() => TurnTo(FirstOfGroup - 1);

    public void Action_PagesBehind() => TurnTo(FirstOfGroup + PagesInGroup);

    public void Action_LastPage() => TurnTo(m_pages - 1);

    public void Action_Ignore()
    {
        if (m_chosen is { } one)
        {
            LogSelection.Ignore(one.Message);
            Choose(null);
            Refresh();
        }
    }

    public void Action_Copy()
    {
        if (m_chosen is { } one)
        {
            Application.Clipboard = $"{one.Message}\n{one.StackTrace}";
        }
    }

    public void Action_Export()
    {
        Handler.LogExport();
        FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(Path.Combine(Paths.Writable, Folder), pushMessageToFront: true);
    }

    /// <summary>Many lines may come in one frame.</summary>
    protected override void Update()
    {
        if (m_hasNews)
        {
            Refresh();
        }
    }

    private void Hear(QXLogMessage message) => m_hasNews = true;

    private void TurnTo(int page)
    {
        m_page = page;
        Refresh();
        m_list.ScrollTo(0);
    }

    private void Refresh()
    {
        m_hasNews = false;
        Dictionary<(EngineLogType Type, string Message), LogRow> ignored = [];
        var rows = new List<LogRow>();
        int[] counts = new int[m_filters.Length];
        foreach (QXLogMessage line in Handler.LogMessages.Where(LogSelection.Contains))
        {
            if (ignored.TryGetValue((line.Type, line.Message), out LogRow? same))
            {
                same.NumberOfTimesLogged++;
                continue;
            }
            int kind = Array.FindIndex(m_filters, filter => filter.Type == line.Type);
            counts[kind]++;
            bool isIgnored = LogSelection.IsIgnored(line.Message);
            var row = new LogRow(line, rows.Count, ColourOf(line.Type, line.Message), LogSelection.LetterSize, line == m_chosen, ChooseRow) { NumberOfTimesLogged = isIgnored ? 1 : 0 };
            if (isIgnored)
            {
                ignored.Add((line.Type, line.Message), row);
            }
            if (m_logTypeToDisplay.HasFlag(LogSelection.BitOf(line.Type)))
            {
                rows.Add(row);
            }
        }
        for (int kind = 0; kind < m_filters.Length; kind++)
        {
            m_filters[kind].Show(counts[kind], m_logTypeToDisplay.HasFlag(LogSelection.BitOf(m_filters[kind].Type)));
        }
        Array.ForEach(m_taken, filter => filter.Show(null, m_temporaryLogTypeToExtract.HasFlag(LogSelection.BitOf(filter.Type))));
        CanApplyFilter.Value = m_temporaryLogTypeToExtract != LogSelection.Taken;
        LetterSize.Value = LogSelection.LetterSize;
        (HasNext.Value, NextLabel.Value) = (LogSelection.ImportantCount > 0, string.Create(CultureInfo.InvariantCulture, $"Next ({LogSelection.ImportantCount} important log remaining)"));
        int limit = RowsPerPage;
        m_pages = (rows.Count + limit - 1) / limit;
        m_page = Math.Clamp(m_page, 0, Math.Max(0, m_pages - 1));
        m_list.ItemSize = LogSelection.WrapsWords ? m_rowHeight + ((LogSelection.WrappedLines - 1) * LogSelection.LetterSize * LineHeight) : m_rowHeight;
        m_list.SetUp(Engine.Resources.Load<SceneObject>(m_rowTemplate)!.GetComponent<ViewLogRow>()!, [.. rows.Skip(m_page * limit).Take(limit)]);
        for (int button = 0; button < m_pageButtons.Length; button++)
        {
            m_pageButtons[button].Show(FirstOfGroup + button, Math.Min(m_pages, FirstOfGroup + PagesInGroup), m_page);
        }
        (HasPages.Value, HasPagesBefore.Value, HasPagesBehind.Value) = (m_pages > 1, FirstOfGroup > 0, FirstOfGroup + PagesInGroup < m_pages);
    }

    private void ChooseRow(QXLogMessage line)
    {
        Choose(line);
        Refresh();
    }

    private Colour ColourOf(EngineLogType type, string text) => m_logConsoleAsset.ColourOf(type) with { A = LogSelection.IsIgnored(text) ? PaleAlpha : 1 };

    private void Choose(QXLogMessage? line)
    {
        m_chosen = line;
        HasChosen.Value = line is not null;
        CanIgnore.Value = line is { Message: var text } && !LogSelection.IsIgnored(text);
        Details.Value = line is { } one ? string.Create(CultureInfo.InvariantCulture, $"{one.Type}, {one.Time:HH:mm:ss}\n{Cut(one.Message)}\n\n{Cut(one.StackTrace ?? "")}") : "";
        m_detailsView.ResetScroll();

        static string Cut(string text) => text[..Math.Min(text.Length, MaxLabelTextLength)];
    }
}
