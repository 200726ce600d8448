using System.Diagnostics;
using System.Globalization;
using System.Text;

namespace Corvane.Screens.Developer;

/// <summary>Measures the running game as long as it is switched on.</summary>
public sealed class QXProfilerDataManager : Component
{
    private readonly QXProfilerData m_frame = new("", static () => Frame, QXProfilerUtils.FormatMilliseconds);
    private readonly QXProfilerData m_busy = new("", static () => Frame - Drawing().Wait.TotalMilliseconds, QXProfilerUtils.FormatMilliseconds);
    private readonly QXProfilerData m_card = new("", static () => Drawing().Card.TotalMilliseconds, QXProfilerUtils.FormatMilliseconds);
    private readonly List<Transform> m_objects = [];
    private readonly List<QXProfilerGroup> m_groupList;
    private long m_allocated;
    private long m_measuredFrame;

    /// <summary>What had passed without the game living through it.</summary>
    private double m_skipped;
    private double m_overhead;

    public QXProfilerDataManager() => m_groupList =
    [
        new("Frame", false,
            new("Now / mean", static () => Frame, QXProfilerUtils.FormatMilliseconds, SampleType.Last, SampleType.Average),
            new("Shortest / longest", static () => Frame, QXProfilerUtils.FormatMilliseconds, SampleType.Min, SampleType.Max)),
        new("Drawing", false,
            new("World", static () => Drawing().World.TotalMilliseconds, QXProfilerUtils.FormatMilliseconds, SampleType.Average),
            new("Interface", static () => Drawing().Interface.TotalMilliseconds, QXProfilerUtils.FormatMilliseconds, SampleType.Average),
            new("Waiting for the card", static () => Drawing().Wait.TotalMilliseconds, QXProfilerUtils.FormatMilliseconds, SampleType.Average),
            new("Triangles", static () => Drawing().Triangles, QXProfilerUtils.FormatCount, SampleType.Last)),
        new("Memory", true,
            new("Used", static () => Environment.WorkingSet, QXProfilerUtils.FormatBytes, SampleType.Last),
            new("Managed", static () => GC.GetTotalMemory(forceFullCollection: false), QXProfilerUtils.FormatBytes, SampleType.Last),
            new("Collections", static () => GC.CollectionCount(0), QXProfilerUtils.FormatCount, SampleType.Last),
            new("Scene objects", CountObjects, QXProfilerUtils.FormatCount, SampleType.Last)),
        new("Scripts", false,
            new("Game", static () => Frame - DrawTime, QXProfilerUtils.FormatMilliseconds, SampleType.Average),
            new("New in a frame", ReadAllocated, QXProfilerUtils.FormatBytes, SampleType.Min, SampleType.Max)) { IsVisible = false },
        new("Profiler overhead", false, new QXProfilerData("Measuring", () => m_overhead, QXProfilerUtils.FormatMilliseconds, SampleType.Average)),
    ];

    /// <summary>Tells what drawing took; the window does.</summary>
    public static Func<DrawFigures> Drawing { get; set; } = static () => default;

    public IReadOnlyList<QXProfilerGroup> GroupList => m_groupList;

    public double AverageFPS => m_frame.Get(SampleType.Average) is > 0 and var mean ? Math.Round(1000 / mean) : 0;

    /// <summary>Milliseconds in which the game had something to do.</summary>
    public double Busy => m_busy.Get(SampleType.Average);

    /// <summary>Milliseconds in which the card worked on a picture; 0 while it has not told.</summary>
    public double Card => m_card.Get(SampleType.Average);

    /// <summary>Milliseconds since the frame before.</summary>
    private static double Frame { get; set; }

    private static double DrawTime
    {
        get
        {
            DrawFigures drawing = Drawing();
            return (drawing.Wait + drawing.World + drawing.Interface).TotalMilliseconds;
        }
    }

    /// <summary>Reads the figures that are not read in each frame.</summary>
    public void SampleSlow() => m_groupList.ForEach(static group =>
    {
        if (group is { IsVisible: true, IsSlow: true })
        {
            group.Sample();
        }
    });

    /// <summary>All visible figures as text.</summary>
    public string GetProfilerSnapshot()
    {
        var text = new StringBuilder();
        text.AppendLine(CultureInfo.InvariantCulture, $"Profiler snapshot, frame {m_measuredFrame}").AppendLine(CultureInfo.InvariantCulture, $"FPS: {AverageFPS} | CPU: {Busy:F1} ms | GPU: {(Card > 0 ? QXProfilerUtils.FormatMilliseconds(Card) : "NA")}");
        foreach (QXProfilerGroup group in m_groupList.Where(static group => group.IsVisible))
        {
            text.AppendLine(group.Name);
            foreach (QXProfilerData data in group.Data.Where(static data => data.IsVisible))
            {
                text.AppendLine(CultureInfo.InvariantCulture, $"   {data.DisplayName}: {data.ToFormattedString()}");
            }
        }
        return text.ToString();
    }

    /// <summary>What was measured before is of another time.</summary>
    protected override void OnEnable()
    {
        foreach (QXProfilerData data in m_groupList.SelectMany(static group => group.Data).Concat([m_frame, m_busy, m_card]))
        {
            data.Clear();
        }
        (m_allocated, m_skipped) = (GC.GetAllocatedBytesForCurrentThread(), Time.Skipped);
    }

    protected override void Update()
    {
        long began = Stopwatch.GetTimestamp();
        Frame = (Time.UnscaledDelta + Time.Skipped - m_skipped) * 1000;
        (m_skipped, m_measuredFrame) = (Time.Skipped, Time.FrameNumber);
        m_frame.Sample();
        m_busy.Sample();
        m_card.Sample();
        foreach (QXProfilerGroup group in m_groupList)
        {
            if (group is { IsVisible: true, IsSlow: false })
            {
                group.Sample();
            }
        }
        m_overhead = Stopwatch.GetElapsedTime(began).TotalMilliseconds;
    }

    private double ReadAllocated()
    {
        long before = m_allocated;
        m_allocated = GC.GetAllocatedBytesForCurrentThread();
        return m_allocated - before;
    }

    private double CountObjects()
    {
        m_objects.Clear();
        Scenes.FindComponents(includeInactive: true, m_objects);
        return m_objects.Count;
    }
}
