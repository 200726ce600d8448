using System.Globalization;
using System.Text;
using Corvane.Platform;
using Corvane.Ui.Framework;
using Quillon.Graphs;

namespace Corvane.Screens.Developer;

/// <summary>Shows developers what the running game takes: a line of frames, figures in groups, and what to show of them.</summary>
public sealed class QXProfilerConsole : Component
{
    private const float Pause = 0.25f, SmallestScale = 0.8f, LargestScale = 1.5f, ScaleStep = 0.1f, SmallestLetters = 16, LargestLetters = 24;

    private static readonly string[] s_colours = ["#FFA24D", "#7FE3EC", "#8BE28B", "#FFC928", "#FFFFFF"];
    private static readonly string[] s_generalFigures = ["FPS", "CPU", "GPU"];

    private readonly QXProfilerDataManager m_dataHandler = null!;
    private readonly DeveloperNetwork m_network = null!;
    private readonly SceneObject m_root = null!;
    private readonly Transform m_header = null!;
    private readonly WindowPresets m_window = null!;
    private readonly ProfilerRow[] m_rows = [];

    /// <summary>The switches of the title's figures: frames a second, the game's time, the card's.</summary>
    private readonly ProfilerRow[] m_generalRows = [];
    private QXProfilerGroup? m_open;
    private string m_lastError = "";
    private double m_nextText;
    private int m_colour;

    public Bindable<int> Tab { get; } = new(1);

    public bool IsWindowTab => Tab.Value == 0;

    public bool IsGroupsTab => Tab.Value == 1;

    public bool IsSettingsTab => Tab.Value == 2;

    /// <summary>The single figures of a group are listed, not the groups.</summary>
    public bool IsGroupOpen => m_open is not null;

    public Bindable<bool> ShowsHeader { get; } = new(true);

    public Bindable<bool> ShowsFigures { get; } = new(true);

    public Bindable<bool> IsPaused { get; } = new();

    public Bindable<bool> HasTwoColumns { get; } = new();

    public Bindable<string> Title { get; } = new("");

    public Bindable<string> Labels { get; } = new("");

    public Bindable<string> Values { get; } = new("");

    public Bindable<string> SecondLabels { get; } = new("");

    public Bindable<string> SecondValues { get; } = new("");

    public Bindable<string> LastError { get; } = new("");

    public Bindable<string> Devices { get; } = new("");

    public Bindable<Colour> ValueColour { get; } = new(Colour.Parse(s_colours[0]));

    public Bindable<float> LetterSize { get; } = new(20);

    public string ThisDevice { get; } = string.Create(CultureInfo.InvariantCulture,
        $"{SupportedDevices.getCurrentDeviceType()}, RAM: {GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20} MB, CPU: {Environment.ProcessorCount} cores");

    public void Action_Toggle()
    {
        m_root.SetActive(!m_root.ActiveSelf);
        if (m_root.ActiveSelf)
        {
            DebugGraphUserHistory.DiscoverIPs();
        }
    }

    public void Action_OpenTab(int tab) => Tab.Value = tab;

    public void Action_ToggleFigures() => ShowsFigures.Value = !ShowsFigures;

    /// <summary>The header comes back by a key in the window, which therefore is shown whenever the header is not.</summary>
    public void Action_ShowHeader(bool isShown)
    {
        (ShowsHeader.Value, ShowsFigures.Value, m_open) = (isShown, true, null);
        ShowRows();
    }

    public void Action_TogglePause()
    {
        IsPaused.Value = !IsPaused;
        m_dataHandler.Enabled = !IsPaused;
    }

    public void Action_ToggleColumns()
    {
        HasTwoColumns.Value = !HasTwoColumns;
        Write();
    }

    public void Action_LogSnapshot() => Log.Message(m_dataHandler.GetProfilerSnapshot());

    /// <summary>Shows or hides what stands in a row: a group, or a figure of the open group.</summary>
    public void Action_Switch(int row)
    {
        if (m_open is null)
        {
            m_dataHandler.GroupList[row].IsVisible ^= true;
        }
        else if (row == 0)
        {
            m_open.IsVisible ^= true;
        }
        else
        {
            m_open.Data[row - 1].IsVisible ^= true;
        }
        ShowRows();
    }

    /// <summary>Shows or hides one of the title's figures.</summary>
    public void Action_SwitchGeneral(int figure)
    {
        m_generalRows[figure].IsOn.Value ^= true;
        Write();
    }

    /// <summary>Shows or hides every figure of the open group.</summary>
    public void Action_SwitchAll(bool isVisible)
    {
        foreach (QXProfilerData data in m_open?.Data ?? [])
        {
            data.IsVisible = isVisible;
        }
        ShowRows();
    }

    /// <summary>Opens the figures of a row's group, or goes back to all groups.</summary>
    public void Action_More(int row)
    {
        m_open = m_open is null ? m_dataHandler.GroupList[row] : null;
        ShowRows();
    }

    public void Action_NextColour()
    {
        m_colour = (m_colour + 1) % s_colours.Length;
        ValueColour.Value = Colour.Parse(s_colours[m_colour]);
        Write();
    }

    public void Action_Scale(int steps)
    {
        float scale = Math.Clamp(m_header.LocalScale.X + (steps * ScaleStep), SmallestScale, LargestScale);
        m_header.LocalScale = new Vector3(scale);
        m_window.SetScale(scale);
    }

    public void Action_Letters(int steps) => LetterSize.Value = Math.Clamp(LetterSize.Value + steps, SmallestLetters, LargestLetters);

    protected override void Awake()
    {
        foreach ((ProfilerRow row, string name) in m_generalRows.Zip(s_generalFigures))
        {
            row.Show(name, isOn: true, hasMore: false);
        }
    }

    protected override void OnEnable()
    {
        ProcessManager.GetSystem<QXLogHandler>()!.OnLogMessageReceived += Hear;
        ShowRows();
    }

    protected override void OnDisable() => ProcessManager.GetSystemSafe<QXLogHandler>().OrNull()?.OnLogMessageReceived -= Hear;

    protected override void Update()
    {
        if (m_root.ActiveSelf && !IsPaused && Time.UnscaledNow >= m_nextText)
        {
            m_nextText = Time.UnscaledNow + Pause;
            m_dataHandler.SampleSlow();
            Write();
        }
    }

    private void Hear(QXLogMessage message)
    {
        if (message.Type is LogType.Error or LogType.Exception or LogType.Assert)
        {
            m_lastError = message.Message;
        }
    }

    private void ShowRows()
    {
        for (int i = 0; i < m_rows.Length; i++)
        {
            QXProfilerGroup? group = m_open is null ? m_dataHandler.GroupList.ElementAtOrDefault(i) : i == 0 ? m_open : null;
            if (group is not null)
            {
                m_rows[i].Show(group.Name, group.IsVisible, hasMore: true);
            }
            else if (m_open?.Data.ElementAtOrDefault(i - 1) is { } data)
            {
                m_rows[i].Show("   " + data.DisplayName, data.IsVisible, hasMore: false);
            }
            else
            {
                m_rows[i].IsShown.Value = false;
            }
        }
        Write();
    }

    private void Write()
    {
        string[] general = [Mark(m_dataHandler.AverageFPS, "0"), $"{Mark(m_dataHandler.Busy, "0.0")} ms", m_dataHandler.Card > 0 ? $"{Mark(m_dataHandler.Card, "0.0")} ms" : "NA"];
        Title.Value = string.Join("    ", m_generalRows.Zip(general).Where(static one => one.First.IsOn).Select(static one => $"{one.First.Label.Value} {one.Second}"));
        StringBuilder[] labels = [new(), new()], values = [new(), new()];
        int column = 0;
        foreach (QXProfilerGroup group in m_dataHandler.GroupList.Where(static group => group.IsVisible))
        {
            labels[column].Append(CultureInfo.InvariantCulture, $"<colour={s_colours[m_colour]}>{group.Name}</>\n");
            values[column].Append('\n');
            foreach (QXProfilerData data in group.Data.Where(static data => data.IsVisible))
            {
                labels[column].Append(CultureInfo.InvariantCulture, $"\u00A0\u00A0\u00A0{data.DisplayName}\n");
                values[column].Append(CultureInfo.InvariantCulture, $"{data.ToFormattedString()}\n");
            }
            column = HasTwoColumns ? 1 - column : 0;
        }
        (Labels.Value, Values.Value, SecondLabels.Value, SecondValues.Value) = (labels[0].ToString(), values[0].ToString(), labels[1].ToString(), values[1].ToString());
        LastError.Value = m_lastError;
        Devices.Value = string.Join('\n', m_network.Devices.DefaultIfEmpty("No other game"));
    }

    private string Mark(double value, string format) => $"<colour={s_colours[m_colour]}>{value.ToString(format, CultureInfo.InvariantCulture)}</>";
}
