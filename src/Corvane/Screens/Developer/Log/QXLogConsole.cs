using System.Globalization;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;

namespace Corvane.Screens.Developer;

/// <summary>Lists what the game has logged, the newest first and equal texts in one row, and tells all about the chosen one.</summary>
public sealed class QXLogConsole : GuiPageContent
{
    private const string Folder = "Logs";

    /// <summary>Texts that nobody wants to see again while the game runs.</summary>
    private static readonly HashSet<string> s_ignored = [];

    private readonly QXLogConsoleDataAsset m_logConsoleAsset = null!;
    private readonly ViewsListAdapter m_list = null!;
    private readonly LogTypeFilter[] m_filters = [];
    private readonly string m_rowTemplate = "log_row";
    private SupportedLogTypes m_logTypeToDisplay;
    private QXLogMessage? m_chosen;
    private int m_page;
    private int m_pages;
    private bool m_hasNews;

    public Bindable<string> Details { get; } = new("");

    public Bindable<string> PageLabel { get; } = new("");

    public Bindable<bool> HasPages { get; } = new();

    public Bindable<bool> HasChosen { get; } = new();

    private static QXLogHandler Handler => ProcessManager.GetSystem<QXLogHandler>()!;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        CoverMenus();
        (m_logTypeToDisplay, m_page) = (m_logConsoleAsset.DefaultLogTypesToDisplay, 0);
        Choose(null);
        Handler.OnLogMessageReceived += Hear;
        AtHide(() => Handler.OnLogMessageReceived -= Hear);
        Refresh();
    }

    public void Action_Close() => ParentPage.Close();

    /// <summary>Lists the kind of a filter, or leaves it out.</summary>
    public void Action_Toggle(int filter)
    {
        (m_logTypeToDisplay, m_page) = (m_logTypeToDisplay ^ BitOf(m_filters[filter].Type), 0);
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
            s_ignored.Add(one.Message);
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

    private static SupportedLogTypes BitOf(LogType type) => Enum.Parse<SupportedLogTypes>(type.ToString());

    private void Hear(QXLogMessage message) => m_hasNews = true;

    private void Refresh()
    {
        m_hasNews = false;
        IGrouping<(LogType Type, string Message), QXLogMessage>[] texts = [.. Handler.LogMessages.Reverse().Where(static line => !s_ignored.Contains(line.Message)).GroupBy(static line => (line.Type, line.Message))];
        foreach (LogTypeFilter filter in m_filters)
        {
            filter.Show(texts.Count(text => text.Key.Type == filter.Type), m_logTypeToDisplay.HasFlag(BitOf(filter.Type)));
        }
        LogRow[] rows = [.. texts.Where(text => m_logTypeToDisplay.HasFlag(BitOf(text.Key.Type))).Select(text => new LogRow(text.First(), text.Count(), m_logConsoleAsset.ColourOf(text.Key.Type), row => Choose(row.Last)))];
        int limit = m_logConsoleAsset.LogPageElementCountLimit;
        m_pages = (rows.Length + limit - 1) / limit;
        m_page = Math.Clamp(m_page, 0, Math.Max(0, m_pages - 1));
        m_list.SetUp(Engine.Resources.Load<SceneObject>(m_rowTemplate)!.GetComponent<ViewLogRow>()!, [.. rows.Skip(m_page * limit).Take(limit)]);
        (HasPages.Value, PageLabel.Value) = (m_pages > 1, string.Create(CultureInfo.InvariantCulture, $"{m_page + 1} / {m_pages}"));
    }

    private void Choose(QXLogMessage? line)
    {
        m_chosen = line;
        HasChosen.Value = line is not null;
        Details.Value = line is { } one ? string.Create(CultureInfo.InvariantCulture, $"{one.Type}, {one.Time:HH:mm:ss}\n{one.Message}\n\n{one.StackTrace}") : "";
    }
}
