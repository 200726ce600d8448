using System.Reflection;
using System.Text.Json;

namespace Quillon;

/// <summary>Keeps one save of a class of its own as text, and knows whether it has changed since.</summary>
public sealed class SerialisationManager<TSaveData> : ISystem where TSaveData : class, ISaveData<TSaveData>, new()
{
    private bool m_dirty;

    /// <summary>The save was read. What changes before that, while it is made, does not count.</summary>
    public bool DeSerialised { get; private set; }

    public TSaveData? SaveData { get; private set; }

    public bool RequiresSerialisation => DeSerialised && m_dirty;

    public void MarkDirty() => m_dirty |= DeSerialised;

    /// <summary>Takes a text as the save, or begins a fresh one if it holds nothing; a later one is merged into what is there.</summary>
    /// <exception cref="JsonException">The text is damaged. Nothing has changed then.</exception>
    public void DeSerialise(string json)
    {
        TSaveData read = (string.IsNullOrWhiteSpace(json) ? null : (TSaveData?)PlainJson.Read(json, typeof(TSaveData))) ?? new TSaveData();
        if (DeSerialised)
        {
            SaveData!.ResolveConflicts(read);
            return;
        }
        (SaveData, DeSerialised) = (read, true);
    }

    /// <summary>Gives the text to keep, if anything has changed.</summary>
    public bool Serialise(out string? json)
    {
        json = null;
        if (!RequiresSerialisation)
        {
            return false;
        }
        SaveData!.GameVersion = Assembly.GetEntryAssembly()?.GetName().Version?.ToString() ?? "";
        SaveData.SaveTime = DateTime.UtcNow.Ticks;
        (json, m_dirty) = (PlainJson.Write(SaveData), false);
        return true;
    }
}
