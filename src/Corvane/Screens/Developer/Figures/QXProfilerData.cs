/*
 * Ties one recorder to the places that show its values, and turns the recorded whole numbers into
 * text. Places come from GetReference and call Start and Stop as they are shown or hidden; the
 * recorder runs from the first Start until Shutdown, or until a Stop finds no place active.
 * Reading goes through SampleRecorderValue, which picks or computes one number from the kept
 * samples, and ToFormattedString writes that number in the recorder's unit.
 */
using System.Globalization;

namespace Corvane.Screens.Developer;

/// <summary>A figure of the running game, with its values of the last frames. It is measured as long as one of its references is active.</summary>
public sealed class QXProfilerData
{
    private readonly Recorder m_recorder;
    private readonly SampleType m_sampleType;
    private readonly List<QXProfilerDataReference> m_referenceList = [];

    public QXProfilerData(QXProfilerDataDefinition definition)
        : this(Gauges.Find(definition.StatName), definition.SampleBufferSize, definition.SampleType, definition.IsShownByDefault)
    {
        StatName = definition.StatName;
        // A blank display name falls back to the stat name, which is itself null for a marker that
        // has no name.
        DisplayName = string.IsNullOrWhiteSpace(definition.DisplayName) ? StatName : definition.DisplayName;
    }

    /// <summary>Follows something that the game itself counts or times.</summary>
    public QXProfilerData(Gauge gauge, string displayName, uint sampleBufferSize, SampleType sampleType, bool isVisible)
        : this(gauge, sampleBufferSize, sampleType, isVisible) => (StatName, DisplayName) = (displayName, displayName);

    private QXProfilerData(Gauge? gauge, uint sampleBufferSize, SampleType sampleType, bool isVisible)
    {
        // A buffer size of 0 becomes 1 and one of 500 becomes 60, so there is room for at least
        // one sample.
        m_recorder = new Recorder(gauge, (int)Math.Clamp(sampleBufferSize, 1, QXProfilerUtils.SampleBufferSizeMax));
        (m_sampleType, VisibleByDefault) = (sampleType, isVisible);
    }

    public string? DisplayName { get; }

    public string? StatName { get; }

    public bool IsActive { get; private set; }

    public bool VisibleByDefault { get; }

    /// <summary>Gives a new place to show it at.</summary>
    public QXProfilerDataReference GetReference()
    {
        m_referenceList.Add(new QXProfilerDataReference(this));
        return m_referenceList[^1];
    }

    public void Start()
    {
        if (!IsActive)
        {
            IsActive = true;
            m_recorder.Start();
        }
    }

    /// <summary>Ends the measurement and forgets it, unless it is still shown somewhere.</summary>
    public void Stop()
    {
        // The reference that calls has already cleared its own flag, so only other places can keep
        // the measurement alive. With two active places the first Stop changes nothing here and
        // the second ends it.
        if (!m_referenceList.Exists(static reference => reference.IsActive))
        {
            Shutdown();
            m_recorder.Clear();
        }
    }

    /// <summary>
    /// Ends the measurement without asking the references, as the manager needs when it is
    /// destroyed.
    /// </summary>
    public void Shutdown()
    {
        IsActive = false;
        m_recorder.Dispose();
    }

    public long GetLastValue() => SampleRecorderValue(SampleType.Last);

    public long GetAverageValue() => SampleRecorderValue(SampleType.Average);

    public long GetMinValue() => SampleRecorderValue(SampleType.Min);

    public long GetMaxValue() => SampleRecorderValue(SampleType.Max);

    public string ToFormattedString() => ToFormattedString(m_sampleType);

    /// <summary>Writes one of the last values, or "NA" if there are none.</summary>
    public string ToFormattedString(SampleType sampleType)
    {
        if (!m_recorder.IsValid || m_recorder.Count == 0)
        {
            return "NA";
        }
        long value = SampleRecorderValue(sampleType);
        // The recorder's unit decides the form: 16,600,000 nanoseconds are divided to 16.6 and
        // written as milliseconds.
        return m_recorder.Unit switch
        {
            GaugeUnit.Undefined => value.ToString(CultureInfo.CurrentCulture),
            GaugeUnit.Nanoseconds => QXProfilerUtils.FormatMilliseconds(value / 1_000_000f),
            GaugeUnit.Bytes => QXProfilerUtils.FormatBytes(value),
            GaugeUnit.Count => QXProfilerUtils.FormatCount(value),
            GaugeUnit.Percent => value.ToString(" 0.# %", CultureInfo.CurrentCulture),
            GaugeUnit.Hertz => value.ToString(" # Hz", CultureInfo.CurrentCulture),
            _ => throw new ArgumentOutOfRangeException(nameof(sampleType), m_recorder.Unit, null),
        };
    }

    /// <summary>
    /// An empty recorder leaves early with its last value, so the division by count never meets
    /// zero. Samples 4, 9 and 6 give Min 4, Max 9 and Average 19 / 3 = 6, because whole-number
    /// division drops the fraction.
    /// </summary>
    private long SampleRecorderValue(SampleType sampleType)
    {
        int count = m_recorder.Count;
        if (count == 0 || sampleType == SampleType.Last)
        {
            return m_recorder.LastValue;
        }
        (long least, long most, long sum) = (long.MaxValue, long.MinValue, 0);
        for (int i = 0; i < count; i++)
        {
            long value = m_recorder[i];
            (least, most, sum) = (Math.Min(least, value), Math.Max(most, value), sum + value);
        }
        return sampleType switch
        {
            SampleType.Average => sum / count,
            SampleType.Min => least,
            SampleType.Max => most,
            _ => throw new ArgumentOutOfRangeException(nameof(sampleType)),
        };
    }
}
