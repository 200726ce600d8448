using System.Globalization;
using System.Text;
using Quillon.Files;

namespace Corvane.Platform.Metrics;

/// <summary>The events that wait, one a line, and beside them the number of the next one. What cannot be written is lost only if the game is killed.</summary>
internal sealed class EventFile(string folder)
{
    private const string DataFieldLabel = "data", EventAttemptsFieldLabel = "event_attempts", EventIndexKey = "EventIndexKey";

    private const long MaxReadFileSizeBytes = 10_000_000;

    private readonly string m_events = Path.Combine(folder, "pending_events.log"), m_index = Path.Combine(folder, "persistent_data.log");

    /// <summary>What the last game has left. If that was killed, the end of a line may be missing, and with it the event.</summary>
    public (List<QueuedEvent> Events, int NextIndex) Load()
    {
        List<QueuedEvent> events = [];
        int index = 0;
        Try(() =>
        {
            if (File.Exists(m_index))
            {
                index = Read(File.ReadAllText(m_index), saved => saved.GetInt(EventIndexKey));
            }
            if (new FileInfo(m_events) is { Exists: true, Length: > MaxReadFileSizeBytes } large)
            {
                QXOutput.LogError($"The game has never written {large.Length} bytes of events: they are deleted");
                File.Delete(m_events);
            }
            if (File.Exists(m_events))
            {
                string text = File.ReadAllText(m_events);
                string[] lines = text.Split('\n', StringSplitOptions.RemoveEmptyEntries);
                events.AddRange(lines.Select(line => Read(line, ReadEvent)).Where(one => one.Data is not null));
                if (events.Count < lines.Length || !text.EndsWith('\n'))
                {
                    Replace(events);
                }
            }
        });
        return (events, index);
    }

    public void Add(QueuedEvent happened, int nextIndex) => Try(() =>
    {
        SafeFile.Append(m_events, Encoding.UTF8.GetBytes(Write(happened)));
        File.WriteAllText(m_index, string.Create(CultureInfo.InvariantCulture, $"{{\"{EventIndexKey}\":{nextIndex}}}"));
    });

    public void Replace(IReadOnlyCollection<QueuedEvent> events) => Try(() =>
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

    private static string Write(QueuedEvent happened) =>
        string.Create(CultureInfo.InvariantCulture, $"{{\"{DataFieldLabel}\":{happened.Data}, \"{EventAttemptsFieldLabel}\":{happened.Attempts}}}\n");

    private static QueuedEvent ReadEvent(JSONHashtable line) =>
        line.GetObject(DataFieldLabel) is { } data ? new QueuedEvent(JSONSerializer.Encode(data)!, line.GetInt(EventAttemptsFieldLabel)) : default;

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
