using System.Globalization;
using System.Text;

namespace Corvane.Platform.Metrics;

/// <summary>The events that wait, one a line, and beside them the number of the next one. What cannot be written is lost only if the game is killed.</summary>
internal sealed class EventFile(string folder)
{
    private const string DataFieldLabel = "data", EventAttemptsFieldLabel = "event_attempts", CanBeSentEarlyLabel = "can_be_sent_early", EventIndexKey = "EventIndexKey";

    private readonly string m_events = Path.Combine(folder, "pending_events.log"), m_index = Path.Combine(folder, "persistent_data.log");

    public static void Delete(string path) => Try(() => File.Delete(path));

    /// <summary>What the last game has left. If that was killed, the end of a line may be missing, and with it the event.</summary>
    public (List<AnalyticsEventDataHolder> Events, int NextIndex) Load(int maxBytes)
    {
        int index = 0;
        Try(() => index = File.Exists(m_index) ? Read(File.ReadAllText(m_index), saved => saved.GetInt(EventIndexKey)) : 0);
        return (Read(m_events, maxBytes), index);
    }

    /// <summary>Events of any such file, all of which are due.</summary>
    public List<AnalyticsEventDataHolder> Read(string path, int maxBytes)
    {
        List<AnalyticsEventDataHolder> events = [];
        Try(() =>
        {
            if (new FileInfo(path) is { Exists: true } file && maxBytes > 0 && file.Length > maxBytes)
            {
                QXOutput.LogError($"The game has never written {file.Length} bytes of events: they are deleted");
                File.Delete(path);
            }
            if (File.Exists(path))
            {
                string text = File.ReadAllText(path);
                string[] lines = text.Split('\n', StringSplitOptions.RemoveEmptyEntries);
                events.AddRange(lines.Select(line => Read(line, ReadEvent)).OfType<AnalyticsEventDataHolder>());
                if (path == m_events && (events.Count < lines.Length || !text.EndsWith('\n')))
                {
                    Replace(events);
                }
            }
        });
        return events;
    }

    public void Add(AnalyticsEventDataHolder happened, int nextIndex) => Try(() =>
    {
        SafeFile.Append(m_events, Encoding.UTF8.GetBytes(Write(happened)));
        File.WriteAllText(m_index, string.Create(CultureInfo.InvariantCulture, $"{{\"{EventIndexKey}\":{nextIndex}}}"));
    });

    public void Replace(IReadOnlyCollection<AnalyticsEventDataHolder> events) => Try(() =>
    {
        if (events.Count == 0)
        {
            File.Delete(m_events);
        }
        else
        {
            SafeFile.Replace(m_events, Encoding.UTF8.GetBytes(string.Concat(events.Select(Write))));
        }
    });

    public void Delete() => Try(() =>
    {
        File.Delete(m_events);
        File.Delete(m_index);
    });

    private static string Write(AnalyticsEventDataHolder happened) => string.Create(CultureInfo.InvariantCulture,
        $"{{\"{DataFieldLabel}\":{happened.Data}, \"{EventAttemptsFieldLabel}\":{happened.Attempts}, \"{CanBeSentEarlyLabel}\":\"{happened.CanBeSentEarly}\"}}\n");

    private static AnalyticsEventDataHolder? ReadEvent(JSONHashtable line) => line.GetObject(DataFieldLabel) is { } data
        ? new AnalyticsEventDataHolder(JSONSerializer.Encode(data)!, AnalyticsEventDataHolder.Due, line.GetBool(CanBeSentEarlyLabel)) { Attempts = line.GetInt(EventAttemptsFieldLabel) }
        : null;

    private static T? Read<T>(string line, Func<JSONHashtable, T> read)
    {
        IJsonObject? node = JSONSerializer.Decode(line);
        T? found = node is JSONHashtable table ? read(table) : default;
        node?.Release();
        return found;
    }

    private static void Try(Action act)
    {
        try
        {
            act();
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            QXOutput.LogError($"The events of the game cannot be kept: {failure.Message}");
        }
    }
}
