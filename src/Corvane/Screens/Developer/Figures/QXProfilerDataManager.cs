/*
 * Builds groups of figures from their definitions in Awake, adds and removes single figures at run
 * time, and writes them all as text. Beside the groups it keeps two views of the frame length: the
 * queue that Update feeds yields FrameTimes and AverageFPS, while three recorders, started and
 * stopped with the component, yield CpuFrameTime and GpuFrameTime. Enabling the component does not
 * start the groups; that takes a call of StartGroupProfiling, whereas disabling stops them.
 */
using System.Globalization;
using System.Text;

namespace Corvane.Screens.Developer;

/// <summary>Measures the running game for whoever shows its figures, and keeps how long the last frames took.</summary>
public sealed class QXProfilerDataManager : Component, ISystem
{
    public const int FramerateSampleCount = 60;

    /// <summary>The name of the gauge that tells how long the card worked on a picture, where there is a card.</summary>
    public const string CardTime = "GPU Frame Time";

    private readonly QXProfilerGroupDefinition[] m_groupDefinitionArray = [];
    private readonly List<QXProfilerData> m_dataList = [];

    /// <summary>What is measured only for as long as somebody wants it.</summary>
    private readonly Dictionary<string, QXProfilerData> m_customDataList = [];
    private readonly List<QXProfilerGroup> m_groupList = [];
    /// <summary>
    /// Has one place more than the limit, since a new sample enters before the oldest leaves and
    /// the queue briefly holds 61.
    /// </summary>
    private readonly Queue<float> m_framerateSamples = new(FramerateSampleCount + 1);
    /// <summary>
    /// The converter turns MainLoop into "Main Loop", and the gauge is looked up by that name.
    /// </summary>
    private readonly Recorder m_frameTime = Follow(QXProfilerMarkerConverter.GetName(QXProfilerMarker.MainLoop));
    private readonly Recorder m_waitTime = Follow(QXProfilerMarkerConverter.GetName(QXProfilerMarker.GfxPresentFrame));
    private readonly Recorder m_cardTime = Follow(CardTime);

    /// <summary>What had passed without the game living through it.</summary>
    private double m_skipped;

    public IReadOnlyList<QXProfilerGroup> GroupList => m_groupList;

    public int AverageFPS { get; private set; }

    public FrameTimeInfo FrameTimes { get; private set; }

    /// <summary>Seconds in which the game had something to do in a frame.</summary>
    public float CpuFrameTime => Math.Max(0, Mean(m_frameTime) - Mean(m_waitTime));

    /// <summary>Seconds in which the card worked on a picture; 0 while it has not told.</summary>
    public float GpuFrameTime => Mean(m_cardTime);

    /// <summary>Measures something of the game's own, and shows it in a group, which is made if there is none of this name and category.</summary>
    public void StartTrackingProfilerMarker(Gauge marker, QXProfilerCategory category, string groupName, string markerDisplayName, uint sampleBufferSize, bool isNewGroupActiveByDefault, SampleType sampleType)
    {
        // The same flag sets whether the figure is visible and whether a newly made group is; a
        // group that exists already keeps its own visibility.
        var data = new QXProfilerData(marker, markerDisplayName, sampleBufferSize, sampleType, isNewGroupActiveByDefault);
        m_customDataList[KeyOf(category, groupName, markerDisplayName)] = data;
        QXProfilerGroup? group = FindGroup(category, groupName);
        if (group is null)
        {
            group = new QXProfilerGroup(groupName, category, isNewGroupActiveByDefault);
            m_groupList.Add(group);
        }
        // Measuring begins here only if the group is already active. A group made just now waits
        // for StartGroupProfiling.
        group.AddData(data.GetReference(), markerDisplayName);
    }

    /// <summary>
    /// The group stays in the list even when its last figure goes. An unknown group or name changes
    /// nothing.
    /// </summary>
    public void StopTrackingProfilerMarker(QXProfilerCategory category, string groupName, string markerName)
    {
        m_customDataList.Remove(KeyOf(category, groupName, markerName));
        FindGroup(category, groupName)?.RemoveData(markerName);
    }

    public void StartGroupProfiling(bool forceVisible) => m_groupList.ForEach(group =>
    {
        // A group that this reveals is started by it at once, and the start below then finds its
        // references active and changes nothing. A hidden group that is not forced stays hidden,
        // and the start below passes it over.
        group.ToggleVisible(group.IsVisible || forceVisible);
        group.StartGroupProfiling();
    });

    /// <summary>
    /// Without force each group keeps its visibility, so a later StartGroupProfiling resumes the
    /// same ones.
    /// </summary>
    public void StopGroupProfiling(bool forceInvisible) => m_groupList.ForEach(group =>
    {
        group.ToggleVisible(group.IsVisible && !forceInvisible);
        group.StopGroupProfiling();
    });

    /// <summary>All figures as text, or those that are measured at present.</summary>
    public string GetProfilerSnapshot(bool logOnlyActiveData)
    {
        var text = new StringBuilder(500);
        text.Append(CultureInfo.CurrentCulture, $"QXProfiler snapshot - frame {Time.FrameNumber}\nFPS:{AverageFPS} | CPU:{CpuFrameTime * 1000:F1}ms | ");
        // The mean is 0 when the card's recorder holds no samples, which is written as "GPU:NA"
        // and not as a time.
        text.Append(GpuFrameTime > 0 ? string.Create(CultureInfo.CurrentCulture, $"GPU:{GpuFrameTime * 1000:F1}ms") : "GPU:NA").Append("\n---\n");
        foreach (QXProfilerGroup group in m_groupList.Where(group => group.IsVisible || !logOnlyActiveData))
        {
            // The mark follows visibility. A visible group that has not been started carries none
            // here, but its figures are marked by their layouts.
            text.Append(group.IsVisible ? "" : QXProfilerUtils.NotActivePrefix).Append(group.Name).Append('\n');
            group.AppendToString(text, logOnlyActiveData);
            text.Append("---\n");
        }
        return text.ToString();
    }

    protected override void Awake()
    {
        ProcessManager.RegisterSystem(this, canReplace: true);
        foreach (QXProfilerGroupDefinition definition in m_groupDefinitionArray)
        {
            var group = new QXProfilerGroup(definition.GroupName, definition.Category, definition.ShownByDefault);
            foreach (QXProfilerLayoutDefinition layout in definition.DataLayout)
            {
                // The list is filled at once so that the objects kept for shutdown are the very
                // ones that the group shows; a lazy query read twice would make two sets.
                List<QXProfilerData> data = [.. layout.DataDefinitionList.Select(static one => new QXProfilerData(one))];
                m_dataList.AddRange(data);
                group.AddData(layout, data.ConvertAll(static one => one.GetReference()));
            }
            m_groupList.Add(group);
        }
    }

    /// <summary>What was measured before is of another time.</summary>
    protected override void OnEnable()
    {
        // Starting from the present total keeps time that was skipped while disabled out of the
        // first sample.
        m_skipped = Time.Skipped;
        m_framerateSamples.Clear();
        foreach (Recorder recorder in (ReadOnlySpan<Recorder>)[m_frameTime, m_waitTime, m_cardTime])
        {
            recorder.Clear();
            recorder.Start();
        }
    }

    protected override void OnDisable()
    {
        foreach (Recorder recorder in (ReadOnlySpan<Recorder>)[m_frameTime, m_waitTime, m_cardTime])
        {
            recorder.Stop();
        }
        StopGroupProfiling(forceInvisible: false);
    }

    protected override void OnDestroy()
    {
        m_dataList.ForEach(static data => data.Shutdown());
        ProcessManager.UnregisterSystem(this);
    }

    protected override void Update()
    {
        // Skipped is read as a running total, so the difference is what was skipped since the last
        // update. A delta of 0.016 with a total that went from 2.0 to 2.5 is stored as 0.516.
        StoreCurrentDeltaTime((float)(Time.UnscaledDelta + Time.Skipped - m_skipped));
        m_skipped = Time.Skipped;
        // Must follow the storing of a sample, as the mean divides by the number of samples.
        FrameTimes = GetFramerateMetrics();
        // A mean of 0.0167 seconds gives 59.9 and is rounded to 60; a mean of 0 gives 0 in place
        // of a division by zero.
        AverageFPS = FrameTimes.Average > 0 ? (int)MathF.Round(1 / FrameTimes.Average) : 0;
    }

    private static Recorder Follow(string? name) => new(Gauges.Find(name), FramerateSampleCount);

    /// <summary>
    /// Turns nanoseconds into mean seconds: samples of 16,000,000 and 18,000,000 give 0.017. An
    /// empty recorder gives 0.
    /// </summary>
    private static float Mean(Recorder recorder)
    {
        double sum = 0;
        for (int i = 0; i < recorder.Count; i++)
        {
            sum += recorder[i];
        }
        return recorder.Count == 0 ? 0 : (float)(sum / recorder.Count / 1e9);
    }

    private static string KeyOf(QXProfilerCategory category, string groupName, string name) => groupName + category + name;

    /// <summary>
    /// Both name and category must match, so two categories may each have a group of the same name.
    /// </summary>
    private QXProfilerGroup? FindGroup(QXProfilerCategory category, string name) => m_groupList.Find(group => group.Name == name && group.Category == category);

    private void StoreCurrentDeltaTime(float deltaTime)
    {
        m_framerateSamples.Enqueue(deltaTime);
        if (m_framerateSamples.Count > FramerateSampleCount)
        {
            m_framerateSamples.Dequeue();
        }
    }

    private FrameTimeInfo GetFramerateMetrics()
    {
        (float sum, float least, float most, float last) = (0, float.MaxValue, 0, 0);
        // The queue runs from oldest to newest, so the last value left over is that of the newest
        // frame.
        foreach (float seconds in m_framerateSamples)
        {
            (sum, least, most, last) = (sum + seconds, Math.Min(least, seconds), Math.Max(most, seconds), seconds);
        }
        return new FrameTimeInfo(sum / m_framerateSamples.Count, least, most, last);
    }
}
