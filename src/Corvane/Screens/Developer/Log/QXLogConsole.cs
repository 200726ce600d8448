using System.Globalization;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Quillon.Objects;
using Tarvo.Enums;

namespace Corvane.Screens.Developer;

/// <summary>Lists what the game has logged, the newest first, equal texts in one row and ignored ones at the end, and tells all about the chosen one.</summary>
public sealed class QXLogConsole : GuiPageContent
{
    private const string Folder = "Logs";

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
    private readonly DebugIntValueView m_rowsPerPage = null!;
    private readonly DebugIntValueView m_letterSize = null!;
    private readonly string m_rowTemplate = "log_row";
    private SupportedLogTypes m_logTypeToDisplay;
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

    public Bindable<string> PageLabel { get; } = new("");

    public Bindable<bool> HasPages { get; } = new();

    public Bindable<bool> HasChosen { get; } = new();

    /// <summary>The chosen text is not ignored yet.</summary>
    public Bindable<bool> CanIgnore { get; } = new();

    /// <summary>Tells how many important lines are still to be read; empty for none.</summary>
    public Bindable<string> NextLabel { get; } = new("");

    public Bindable<bool> HasNext { get; } = new();

    public Bindable<bool> ShowsSettings { get; } = new();

    private static QXLogHandler Handler => ProcessManager.GetSystem<QXLogHandler>()!;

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
        m_rowsPerPage.SetUp("Texts a page", () => RowsPerPage, count => LogSelection.RowsPerPage = count, m_logConsoleAsset.LogPageElementMinCount, m_logConsoleAsset.LogPageElementMaxCount, 10);
        m_letterSize.SetUp("Size of letters", static () => LogSelection.LetterSize, static size => LogSelection.LetterSize = size, m_logConsoleAsset.FontSizeMin, m_logConsoleAsset.FontSizeMax, 2);
        (m_logTypeToDisplay, m_page) = (m_logConsoleAsset.DefaultLogTypesToDisplay, 0);
        Choose(LogSelection.TakeImportant());
        Handler.OnLogMessageReceived += Hear;
        AtHide(() => Handler.OnLogMessageReceived -= Hear);
        Refresh();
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

    /// <summary>Takes lines of a kind from the log, or no longer.</summary>
    public void Action_Take(int filter)
    {
        LogSelection.Toggle(m_taken[filter].Type);
        Refresh();
    }

    public void Action_Turn(int pages)
    {
        m_page = Math.Clamp(m_page + pages, 0, Math.Max(0, m_pages - 1));
        Refresh();
        m_list.ScrollTo(0);
    }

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

    private void Refresh()
    {
        m_hasNews = false;
        IGrouping<(LogType Type, string Message), QXLogMessage>[] texts =
        [
            .. Handler.LogMessages.Reverse().Where(LogSelection.Contains).GroupBy(static line => (line.Type, line.Message)).OrderBy(static text => LogSelection.IsIgnored(text.Key.Message)),
        ];
        foreach (LogTypeFilter filter in m_filters)
        {
            filter.Show(texts.Count(text => text.Key.Type == filter.Type), m_logTypeToDisplay.HasFlag(LogSelection.BitOf(filter.Type)));
        }
        LogRow[] rows = [.. texts.Where(text => m_logTypeToDisplay.HasFlag(LogSelection.BitOf(text.Key.Type))).Select(text => new LogRow(text.First(), text.Count(), ColourOf(text.Key.Type, text.Key.Message), LogSelection.LetterSize, row => Choose(row.Last)))];
        Array.ForEach(m_taken, static filter => filter.Show(null, LogSelection.IsTaken(filter.Type)));
        LetterSize.Value = LogSelection.LetterSize;
        (HasNext.Value, NextLabel.Value) = (LogSelection.ImportantCount > 0, string.Create(CultureInfo.InvariantCulture, $"Next ({LogSelection.ImportantCount})"));
        int limit = RowsPerPage;
        m_pages = (rows.Length + limit - 1) / limit;
        m_page = Math.Clamp(m_page, 0, Math.Max(0, m_pages - 1));
        m_list.SetUp(Engine.Resources.Load<SceneObject>(m_rowTemplate)!.GetComponent<ViewLogRow>()!, [.. rows.Skip(m_page * limit).Take(limit)]);
        (HasPages.Value, PageLabel.Value) = (m_pages > 1, string.Create(CultureInfo.InvariantCulture, $"{m_page + 1} / {m_pages}"));
    }

    private Colour ColourOf(LogType type, string text) => m_logConsoleAsset.ColourOf(type) with { A = LogSelection.IsIgnored(text) ? PaleAlpha : 1 };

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
