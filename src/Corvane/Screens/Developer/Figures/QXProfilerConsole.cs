using System.Globalization;
using System.Text;
using Corvane.Platform;
using Corvane.Ui.Framework;
using Quillon.Graphs;

namespace Corvane.Screens.Developer;

/// <summary>Shows developers what the running game takes: a line of frames, figures in groups, and what to show of them.</summary>
public sealed class QXProfilerConsole : Component
{
    private const float Pause = 0.25f, SmallestScale = 0.8f, LargestScale = 1.5f, ScaleStep = 0.1f, SmallestLetters = 12, LargestLetters = 28;

    /// <summary>One for each <see cref="GUIValueColor"/>.</summary>
    private static readonly string[] s_colours = ["#7FE3EC", "#6CB4FF", "#8BE28B", "#FFC928", "#FFA24D", "#FF7272", "#F09BFF", "#FFFFFF", "#A9BBC2", "#000000"];
    private static readonly string[] s_generalFigures = ["FPS", "CPU", "GPU"];

    private readonly QXProfilerDataManager m_dataHandler = null!;
    private readonly DeveloperNetwork m_network = null!;
    private readonly SceneObject m_root = null!;
    private readonly SceneObject m_raycastUIBlocker = null!;
    private readonly Transform m_header = null!;
    private readonly WindowPresets m_window = null!;
    private readonly ProfilerRow[] m_rows = [];

    /// <summary>The switches of the title's figures: frames a second, the game's time, the card's.</summary>
    private readonly ProfilerRow[] m_generalRows = [];
    private QXProfilerGroup? m_open;
    private GUIStates m_currentGUIState;
    private string m_lastError = "";
    private double m_nextText;
    private GUIValueColor m_valuesColor = GUIValueColor.Orange;
    private bool m_isBlocking;

    /// <summary>Tells that the pointer is kept from the game, or no longer.</summary>
    public event Action<bool>? OnProfilerBlockInputRequestEvent;

    /// <summary>Which tab of the header is open.</summary>
    public enum GUIStates { None, Window, Groups, Settings }

    /// <summary>What values and titles can be written in.</summary>
    public enum GUIValueColor { Cyan, Blue, Green, Yellow, Orange, Red, Magenta, White, Grey, Black, Count }

    public bool IsTabOpen => m_currentGUIState != GUIStates.None;

    public bool IsWindowTab => m_currentGUIState == GUIStates.Window;

    public bool IsGroupsTab => m_currentGUIState == GUIStates.Groups;

    public bool IsSettingsTab => m_currentGUIState == GUIStates.Settings;

    /// <summary>The single figures of a group are listed, not the groups.</summary>
    public bool IsGroupOpen => m_open is not null;

    public Bindable<bool> ShowsHeader { get; } = new(true);

    public Bindable<bool> ShowsFigures { get; } = new(true);

    public Bindable<bool> IsPaused { get; } = new();

    public Bindable<bool> HasTwoColumns { get; } = new();

    /// <summary>The pointer is kept from the game also while no tab is seen.</summary>
    public Bindable<bool> ForcesBlockInput { get; } = new();

    /// <summary>The header bears the window's title, which is then seen without the window, too.</summary>
    public Bindable<bool> HasStatsAsTitle { get; } = new();

    public Bindable<string> Title { get; } = new("");

    public string HeaderTitle => HasStatsAsTitle ? Title.Value : "Profiler";

    public Bindable<string> Labels { get; } = new("");

    public Bindable<string> Values { get; } = new("");

    public Bindable<string> SecondLabels { get; } = new("");

    public Bindable<string> SecondValues { get; } = new("");

    public Bindable<string> LastError { get; } = new("");

    public Bindable<string> Devices { get; } = new("");

    public Bindable<Colour> ValueColour { get; } = new(Colour.Parse(s_colours[(int)GUIValueColor.Orange]));

    public Bindable<float> LetterSize { get; } = new(20);

    public string ThisDevice { get; } = string.Create(CultureInfo.InvariantCulture,
        $"{SupportedDevices.getCurrentDeviceType()}, RAM: {GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20} MB, CPU: {Environment.ProcessorCount} cores");

    public void OpenProfiler()
    {
        ShowsFigures.Value = true;
        m_root.SetActive(true);
        DebugGraphUserHistory.DiscoverIPs();
    }

    public void CloseProfiler()
    {
        BlockInput(false);
        m_root.SetActive(false);
    }

    /// <summary>Keeps mouse and fingers from all that lies below the profiler, or lets them through again. Keys and gamepads always reach the game.</summary>
    public void BlockInput(bool value)
    {
        if (value != m_isBlocking)
        {
            m_isBlocking = value;
            m_raycastUIBlocker.OrNull()?.SetActive(value);
            OnProfilerBlockInputRequestEvent?.Invoke(value);
        }
    }

    public void Action_Toggle()
    {
        if (m_root.ActiveSelf)
        {
            CloseProfiler();
        }
        else
        {
            OpenProfiler();
        }
    }

    /// <summary>Opens a tab, or closes it if it is the open one.</summary>
    public void Action_SwitchTab(GUIStates tab) => m_currentGUIState = tab == m_currentGUIState ? GUIStates.None : tab;

    public void Action_ToggleTitle() => HasStatsAsTitle.Value = !HasStatsAsTitle;

    public void Action_ToggleForceBlockInput() => ForcesBlockInput.Value = !ForcesBlockInput;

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
        m_window.SetColumns(HasTwoColumns ? 2 : 1);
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
        m_valuesColor = (GUIValueColor)(((int)m_valuesColor + 1) % (int)GUIValueColor.Count);
        ValueColour.Value = Colour.Parse(s_colours[(int)m_valuesColor]);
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

    protected override void OnDisable()
    {
        ProcessManager.GetSystemSafe<QXLogHandler>().OrNull()?.OnLogMessageReceived -= Hear;
        BlockInput(false);
    }

    protected override void Update()
    {
        BlockInput(m_root.ActiveSelf && (ForcesBlockInput || (IsTabOpen && ShowsHeader)));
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
            labels[column].Append(CultureInfo.InvariantCulture, $"<colour={s_colours[(int)m_valuesColor]}>{group.Name}</>\n");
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

    private string Mark(double value, string format) => $"<colour={s_colours[(int)m_valuesColor]}>{value.ToString(format, CultureInfo.InvariantCulture)}</>";
}
