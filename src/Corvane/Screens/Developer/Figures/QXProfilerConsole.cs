using System.Globalization;
using System.Text;
using Corvane.Platform;
using Corvane.Ui.Framework;
using Quillon.Graphs;

namespace Corvane.Screens.Developer;

/// <summary>Shows developers what the running game takes: a line of frames, figures in groups, and what to show of them.</summary>
public sealed class QXProfilerConsole : Component
{
    private const string ProfilerOverheadGroupName = "QXProfiler Overhead";
    private const float Pause = 0.25f, SmallestScale = 0.8f, LargestScale = 1.5f, ScaleStep = 0.1f, SmallestLetters = 12, LargestLetters = 28;

    /// <summary>One for each <see cref="GUIValueColor"/>.</summary>
    private static readonly string[] s_colours = ["#7FE3EC", "#6CB4FF", "#8BE28B", "#FFC928", "#FFA24D", "#FF7272", "#F09BFF", "#FFFFFF", "#A9BBC2", "#000000"];
    private static readonly string[] s_generalFigures = ["FPS", "CPU", "GPU"];

    /// <summary>What the console itself takes: to write its texts, and to hand them to the picture.</summary>
    private static readonly Marker s_stringBuilding = new("Strings building"), s_uiTime = new("UI time");

    private readonly QXProfilerDataManager m_dataHandler = null!;
    private readonly DeveloperNetwork m_network = null!;
    private readonly SceneObject m_root = null!;
    private readonly SceneObject m_raycastUIBlocker = null!;
    private readonly Transform m_header = null!;
    private readonly WindowPresets m_window = null!;
    private readonly ProfilerRow[] m_rows = [];

    /// <summary>The switches of the title's figures: frames a second, the game's time, the card's.</summary>
    private readonly ProfilerRow[] m_generalRows = [];
    private readonly StringBuilder m_workingStringBuilder = new(500);
    private readonly string[] m_statsText = ["", ""];
    private QXProfilerGroup? m_open;
    private GUIStates m_currentGUIState;
    private long m_frameCount;
    private bool m_profilingStarted;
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

    public string HeaderTitle => HasStatsAsTitle ? Title.Value : "QX Profiler";

    public Bindable<string> Figures { get; } = new("");

    public Bindable<string> SecondFigures { get; } = new("");

    public Bindable<string> LastError { get; } = new("");

    public Bindable<string> Devices { get; } = new("");

    public Bindable<float> LetterSize { get; } = new(20);

    public string ThisDevice { get; } = string.Create(CultureInfo.InvariantCulture,
        $"{SupportedDevices.getCurrentDeviceType()}, RAM: {GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20} MB, CPU: {Environment.ProcessorCount} cores");

    public void OpenProfiler()
    {
        ShowsFigures.Value = true;
        m_root.SetActive(true);
        StartProfiling();
        DebugGraphUserHistory.DiscoverIPs();
    }

    public void CloseProfiler()
    {
        BlockInput(false);
        m_root.SetActive(false);
        StopProfiling();
    }

    /// <summary>Gives what the console shows as text.</summary>
    public static string LogSnapshot(long frameCount, string generalStats, string[] stats, bool columnView) =>
        string.Create(CultureInfo.CurrentCulture, $"QXProfiler snapshot - frame {frameCount}\n{generalStats}\n{stats[0]}{(columnView ? "\n" + stats[1] : "")}");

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
        if (IsPaused)
        {
            m_dataHandler.StopGroupProfiling(forceInvisible: false);
        }
        else
        {
            m_dataHandler.StartGroupProfiling(forceVisible: false);
        }
    }

    public void Action_ToggleColumns()
    {
        HasTwoColumns.Value = !HasTwoColumns;
        m_window.SetColumns(HasTwoColumns ? 2 : 1);
        Write();
    }

    public void Action_LogSnapshot() => Log.Message(TextMarkup.Read(LogSnapshot(m_frameCount, Title.Value, m_statsText, HasTwoColumns), []));

    /// <summary>Shows or hides what stands in a row: a group, or a figure of the open group.</summary>
    public void Action_Switch(int row)
    {
        if (m_open is null || row == 0)
        {
            QXProfilerGroup group = m_open ?? m_dataHandler.GroupList[row];
            group.ToggleVisible(!group.IsVisible);
        }
        else
        {
            QXProfilerDataReference data = QXProfilerUtils.GetAllProfilerData(m_open)[row - 1];
            data.ToggleVisible(!data.IsVisible);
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
        foreach (QXProfilerDataReference data in m_open is null ? [] : QXProfilerUtils.GetAllProfilerData(m_open))
        {
            data.ToggleVisible(isVisible);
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
        StopProfiling();
    }

    protected override void Update()
    {
        BlockInput(m_root.ActiveSelf && (ForcesBlockInput || (IsTabOpen && ShowsHeader)));
        if (m_root.ActiveSelf && !IsPaused && Time.UnscaledNow >= m_nextText)
        {
            m_nextText = Time.UnscaledNow + Pause;
            Write();
        }
    }

    private void Hear(QXLogMessage message)
    {
        if (message.Type is EngineLogType.Error or EngineLogType.Exception or EngineLogType.Assert)
        {
            m_lastError = message.Message;
        }
    }

    private void StartProfiling()
    {
        if (!m_profilingStarted)
        {
            m_profilingStarted = true;
            foreach (Marker marker in (ReadOnlySpan<Marker>)[s_stringBuilding, s_uiTime])
            {
                m_dataHandler.StartTrackingProfilerMarker(marker, QXProfilerCategory.Scripts, ProfilerOverheadGroupName, marker.Name, QXProfilerUtils.SampleBufferSizeMax, isNewGroupActiveByDefault: true, SampleType.Average);
            }
            m_dataHandler.StartGroupProfiling(forceVisible: false);
            ShowRows();
        }
    }

    private void StopProfiling()
    {
        if (m_profilingStarted)
        {
            m_profilingStarted = false;
            foreach (Marker marker in (ReadOnlySpan<Marker>)[s_stringBuilding, s_uiTime])
            {
                m_dataHandler.StopTrackingProfilerMarker(QXProfilerCategory.Scripts, ProfilerOverheadGroupName, marker.Name);
            }
            m_dataHandler.StopGroupProfiling(forceInvisible: false);
        }
    }

    private void ShowRows()
    {
        IReadOnlyList<QXProfilerDataReference> data = m_open is null ? [] : QXProfilerUtils.GetAllProfilerData(m_open);
        for (int i = 0; i < m_rows.Length; i++)
        {
            QXProfilerGroup? group = m_open is null ? m_dataHandler.GroupList.ElementAtOrDefault(i) : i == 0 ? m_open : null;
            if (group is not null)
            {
                m_rows[i].Show(group.Name, group.IsVisible, hasMore: true);
            }
            else if (data.ElementAtOrDefault(i - 1) is { } one)
            {
                m_rows[i].Show("   " + one.StatName, one.IsVisible, hasMore: false);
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
        using (s_stringBuilding.Measure())
        {
            m_frameCount = Time.FrameNumber;
            GroupsStatsStringWrite();
        }
        using (s_uiTime.Measure())
        {
            string[] general = [Mark(m_dataHandler.AverageFPS, "0"), $"{Mark(m_dataHandler.CpuFrameTime * 1000, "0.0")} ms", m_dataHandler.GpuFrameTime > 0 ? $"{Mark(m_dataHandler.GpuFrameTime * 1000, "0.0")} ms" : "NA"];
            Title.Value = string.Join("    ", m_generalRows.Zip(general).Where(static one => one.First.IsOn).Select(static one => $"{one.First.Label.Value} {one.Second}"));
            (Figures.Value, SecondFigures.Value, LastError.Value) = (m_statsText[0], m_statsText[1], m_lastError);
            Devices.Value = string.Join('\n', m_network.Devices.DefaultIfEmpty("No other game"));
        }
    }

    /// <summary>Writes all visible groups below each other, or by turns into two columns.</summary>
    private void GroupsStatsStringWrite()
    {
        int column = 0;
        Array.Fill(m_statsText, "");
        foreach (QXProfilerGroup group in m_dataHandler.GroupList.Where(static group => group.IsVisible))
        {
            m_workingStringBuilder.Clear().Append(CultureInfo.InvariantCulture, $"<colour={s_colours[(int)m_valuesColor]}>{group.Name}</>\n");
            group.AppendToString(m_workingStringBuilder, appendOnlyActiveData: true);
            m_statsText[column] += m_workingStringBuilder.Append('\n').ToString();
            column = HasTwoColumns ? 1 - column : 0;
        }
    }

    private string Mark(double value, string format) => $"<colour={s_colours[(int)m_valuesColor]}>{value.ToString(format, CultureInfo.InvariantCulture)}</>";
}
