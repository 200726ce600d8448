using System.Text.Json;

namespace Corvane.Platform;

/// <summary>
/// Keeps settings a second time, in a folder that other machines of the player see, too. What another machine has changed later wins at the start and
/// with each save; what is missing or empty there changes nothing.
/// </summary>
/// <param name="folder">The player's own choice. While it is not there, all goes on without it.</param>
/// <param name="keys">The names under which the settings are saved.</param>
public sealed class SettingsMirror(string folder, IReadOnlyCollection<string> keys)
{
    private const string VersionKey = "settings_mirror_version";

    private readonly string m_path = Path.Combine(folder, "corvane-settings.json");

    /// <summary>What both sides had last, and since when.</summary>
    private Dictionary<string, string> m_known = [];
    private long m_version;
    private bool m_hasTaken;

    /// <summary>Begins with the save that is loaded, and goes along with it until it is closed.</summary>
    public void Open(QXPropertyStore save)
    {
        m_version = save.ActiveProperties.AsLong(VersionKey) is var kept && IsTime(kept) ? kept : 0;
        if (Take(save.ActiveProperties))
        {
            save.TriggerLoadHandlers();
        }
        QXPropertyStore.AddAfterConflictsResolvedHandler(properties =>
        {
            m_hasTaken = Take(properties);
            if (HasNews(properties))
            {
                m_version = Math.Max(DateTime.UtcNow.Ticks, m_version + 1);
            }
            properties.AddProperty(VersionKey, m_version);
        });
        QXPropertyStore.AddSaveSuccessHandler(properties =>
        {
            if (HasNews(properties))
            {
                Write(keys.Where(key => properties.AsString(key).Length > 0).ToDictionary(key => key, key => properties.AsString(key)));
            }
            if (m_hasTaken)
            {
                m_hasTaken = false;
                save.TriggerLoadHandlers();
            }
        });
    }

    /// <summary>No honest copy has a later version, and nothing could ever be newer.</summary>
    private static bool IsTime(long version) => version < DateTime.MaxValue.Ticks;

    private bool HasNews(QXPropertyList properties) => keys.Any(key => properties.AsString(key) is { Length: > 0 } value && value != m_known.GetValueOrDefault(key));

    /// <summary>Takes over what others have changed since both sides were the same, and tells whether there was anything.</summary>
    private bool Take(QXPropertyList properties)
    {
        if (Read() is not { } found)
        {
            return false;
        }
        bool hasChanged = false;
        foreach (string key in found.Version > m_version ? keys : [])
        {
            if (found.Values.GetValueOrDefault(key) is { Length: > 0 } value && value != m_known.GetValueOrDefault(key) && value != properties.AsString(key))
            {
                properties.AddProperty(key, value);
                hasChanged = true;
            }
        }
        (m_known, m_version) = (found.Values, Math.Max(m_version, found.Version));
        return hasChanged;
    }

    /// <summary>A file that is still on its way here, or damaged, counts as none.</summary>
    private Copy? Read()
    {
        try
        {
            return File.Exists(m_path) && JsonSerializer.Deserialize<Copy>(File.ReadAllBytes(m_path)) is { Values: not null } found && IsTime(found.Version) ? found : null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or JsonException)
        {
            return null;
        }
    }

    private void Write(Dictionary<string, string> values)
    {
        try
        {
            if (Directory.Exists(folder))                                   // a disk that is not there now gets no folder in its place
            {
                SafeFile.Replace(m_path, JsonSerializer.SerializeToUtf8Bytes(new Copy(m_version, values)), isVital: false);
                m_known = values;
            }
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            QXOutput.LogWarning($"The settings could not be kept in '{folder}': {failure.Message}");
        }
    }

    private sealed record Copy(long Version, Dictionary<string, string> Values);
}
