using System.Globalization;

namespace Corvane.Meta.Progress;

/// <summary>The player's best time trials on each course, kept on this device.</summary>
public sealed class BestTimes : ComponentSingleton<BestTimes>
{
    private const string Key = "BestTimes";

    /// <summary>Milliseconds by course and number of laps.</summary>
    private readonly Dictionary<string, long> m_times = [];

    /// <summary>The best time so far; null before the first one.</summary>
    public TimeSpan? Get(string track, int laps) => m_times.TryGetValue(NameOf(track, laps), out long time) ? TimeSpan.FromMilliseconds(time) : null;

    /// <summary>Keeps a time if it is the best one.</summary>
    public void Offer(string track, int laps, TimeSpan time)
    {
        if (time < (Get(track, laps) ?? TimeSpan.MaxValue))
        {
            m_times[NameOf(track, laps)] = (long)time.TotalMilliseconds;
            QXPropertyStore.SaveImmediate();
        }
    }

    protected override void Awake()
    {
        base.Awake();
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
    }

    protected override void OnDestroy()
    {
        QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
        base.OnDestroy();
    }

    private static string NameOf(string track, int laps) => string.Create(CultureInfo.InvariantCulture, $"{track}*{laps}");

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        m_times.Clear();
        foreach (string entry in properties.AsString(Key, "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            string[] parts = entry.Split('=');
            if (parts.Length == 2 && long.TryParse(parts[1], NumberStyles.None, CultureInfo.InvariantCulture, out long time))
            {
                m_times[parts[0]] = time;
            }
        }
    }

    private void OnPropertyStoreSave(QXPropertyList properties) =>
        properties.AddProperty(Key, string.Join(' ', m_times.Select(entry => string.Create(CultureInfo.InvariantCulture, $"{entry.Key}={entry.Value}"))));
}
