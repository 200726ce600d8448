using System.Globalization;
using System.Text;

namespace Quillon;

/// <summary>The store's files: several saves side by side, told apart by an identifier.</summary>
public sealed partial class QXPropertyStore
{
    /// <summary>What can be said of a file that was read.</summary>
    private enum Soundness { Damaged, Unproven, Proven }

    public string GetSaveIdentifier() => m_activeSaveIdentifier;

    public IReadOnlyList<string> GetAllSaveIdentifiers() => m_propertyFileStorage.GetAllSaveIdentifiers();

    /// <summary>Makes a save the active one and loads it. While the store is busy nothing changes.</summary>
    public void LoadFromIdentifier(string id)
    {
        if (!CanSave)
        {
            return;
        }
        if (id != m_activeSaveIdentifier)
        {
            SaveNowIfDelayed();
            m_activeSaveIdentifier = id;
        }
        LoadInternal(ActiveProperties, id, notifyHandlers: true);
        IsLoaded = true;
    }

    public void ClearSaveIdentifier() => LoadFromIdentifier(DefaultSaveIdentifier);

    /// <summary>The values of any save; the active one's are those in use.</summary>
    public QXPropertyList GetPropertyListFromSave(string saveIdentifier)
    {
        if (saveIdentifier == m_activeSaveIdentifier)
        {
            return ActiveProperties;
        }
        var properties = new QXPropertyList();
        LoadInternal(properties, saveIdentifier, notifyHandlers: false);
        return properties;
    }

    public string GetPropertyValueFromSave(string saveIdentifier, string key) => GetPropertyListFromSave(saveIdentifier).AsString(key, DefaultPropertyValue);

    /// <summary>Writes one value straight into a save's file.</summary>
    public bool TrySetPropertyValueOnSave<T>(string saveIdentifier, string key, T value)
    {
        if (!CanSave)
        {
            return false;
        }
        QXPropertyList properties = GetPropertyListFromSave(saveIdentifier);
        properties.AddProperty(key, value);
        return SavePropertyData(saveIdentifier, properties);
    }

    /// <summary>The version that a save carries under its own name, else when its file was written.</summary>
    public bool TryGetSaveVersion(string saveIdentifier, out long version)
    {
        string text = GetPropertyValueFromSave(saveIdentifier, saveIdentifier);
        return text.Length > 0
            ? long.TryParse(text, CultureInfo.InvariantCulture, out version)
            : m_propertyFileStorage.TryGetSaveVersion(saveIdentifier, out version);
    }

    /// <summary>The newest save; the default one when there is none.</summary>
    public string GetLastSaveIdentifier(IReadOnlyList<string>? identifiers = null)
    {
        (string last, long best) = (DefaultSaveIdentifier, -1);
        foreach (string identifier in identifiers ?? GetAllSaveIdentifiers())
        {
            long version = TryGetSaveVersion(identifier, out long found) ? Math.Max(found, 0) : 0;
            if (version > best)
            {
                (last, best) = (identifier, version);
            }
        }
        return last;
    }

    /// <summary>The values in use as a text that only this game can read.</summary>
    public string Export() => m_propertyFileStorage.Seal(WriteContent(ActiveProperties));

    /// <summary>Makes what was exported, here or elsewhere, the active save and tells its owners. False for anything else, which changes nothing.</summary>
    public bool Import(string copy)
    {
        var properties = new QXPropertyList();
        if (!CanSave || m_propertyFileStorage.Unseal(copy) is not { } content || ReadContent(content, properties) != Soundness.Proven || !SavePropertyData(m_activeSaveIdentifier, properties))
        {
            return false;
        }
        LoadFromIdentifier(m_activeSaveIdentifier);
        return true;
    }

    public void WipeSaveFile(string? saveIdentifier = null) => m_propertyFileStorage.WipeSaveFile(saveIdentifier ?? m_activeSaveIdentifier);

    public void WipeAllSaveFiles() => m_propertyFileStorage.WipeAllSaveFiles();

    private void LoadInternal(QXPropertyList properties, string saveIdentifier, bool notifyHandlers)
    {
        if (!CanSave)
        {
            return;
        }
        m_currentState = State.Loading;
        try
        {
            bool isNewFile = !LoadSoundest(properties, saveIdentifier);
            if (notifyHandlers)
            {
                s_loadHandlers.CallEach(handler => handler(properties, isNewFile));
            }
        }
        finally
        {
            m_currentState = State.None;
        }
    }

    /// <summary>Reads the save, or its backup when that is sounder; false when neither can be used. What cannot be is kept aside, so that nothing is written over it.</summary>
    private bool LoadSoundest(QXPropertyList properties, string saveIdentifier)
    {
        properties.Properties.Clear();
        Soundness primary = Read(FileType.Primary, saveIdentifier, properties);
        if (primary == Soundness.Proven)
        {
            return true;
        }
        var older = new QXPropertyList();
        Soundness backup = Read(FileType.Backup, saveIdentifier, older);
        if (primary == Soundness.Damaged || backup == Soundness.Proven)
        {
            m_propertyFileStorage.KeepAside(FileType.Primary, saveIdentifier);
            properties.Properties.Clear();
            properties.Properties.AddRange(older.Properties);
        }
        if (backup == Soundness.Damaged)
        {
            m_propertyFileStorage.KeepAside(FileType.Backup, saveIdentifier);
        }
        return primary != Soundness.Damaged || backup != Soundness.Damaged;
    }

    private Soundness Read(FileType fileType, string saveIdentifier, QXPropertyList properties)
    {
        Soundness found = m_propertyFileStorage.LoadData(fileType, saveIdentifier) is { } content ? ReadContent(content, properties) : Soundness.Damaged;
        if (found == Soundness.Damaged)
        {
            properties.Properties.Clear();
        }
        return found;
    }

    private bool SavePropertyData(string saveIdentifier, QXPropertyList properties)
    {
        if (!m_propertyFileStorage.SaveData(FileType.Primary, WriteContent(properties), saveIdentifier))
        {
            QXOutput.LogError($"Unable to save QXPropertyStore data of save identifier '{saveIdentifier}'.");
            return false;
        }
        if (!m_propertyFileStorage.BackupData(saveIdentifier))
        {
            QXOutput.LogError($"Unable to backup QXPropertyStore data of save identifier '{saveIdentifier}'.");
            return false;
        }
        return true;
    }

    /// <summary>Version, number of values, and two lines for each value. A last line, which older readers pass over, holds a checksum of the others.</summary>
    private string WriteContent(QXPropertyList properties)
    {
        StringBuilder content = new StringBuilder().Append(CultureInfo.InvariantCulture, $"{m_clientVersion}\n{properties.Properties.Count}\n");
        foreach (QXPropertyList.Property property in properties.Properties)
        {
            content.Append(CultureInfo.InvariantCulture, $"{property.NameCRC}\n{property.Value}\n");
        }
        return content.Append(CultureInfo.InvariantCulture, $"{Checksum(content.ToString())}\n").ToString();
    }

    /// <summary>Files without a checksum come from older versions, or have lost it: they count when nothing better is there, and nothing in them looks broken.</summary>
    private Soundness ReadContent(string content, QXPropertyList properties)
    {
        string[] lines = content.Replace("\r\n", "\n", StringComparison.Ordinal).Split('\n');
        if (lines.Length < 3 || !int.TryParse(lines[0], CultureInfo.InvariantCulture, out int version) || version != m_clientVersion
            || !int.TryParse(lines[1], CultureInfo.InvariantCulture, out int count) || count < 0 || count > (lines.Length - 2) / 2)
        {
            return Soundness.Damaged;
        }
        for (int i = 2; i < 2 + (2 * count); i += 2)
        {
            if (!uint.TryParse(lines[i], CultureInfo.InvariantCulture, out uint nameCRC))
            {
                return Soundness.Damaged;
            }
            properties.AddProperty(null, nameCRC, lines[i + 1]);
        }
        string last = (lines.ElementAtOrDefault(2 + (2 * count)) ?? "").TrimEnd('\0');
        if (last.Length == 0)
        {
            return content.TrimEnd('\0').AsSpan().ContainsAny('\0', '\uFFFD') ? Soundness.Damaged : Soundness.Unproven;
        }
        return last == Checksum(string.Join('\n', lines[..(2 + (2 * count))]) + "\n").ToString(CultureInfo.InvariantCulture) ? Soundness.Proven : Soundness.Damaged;
    }

    private static uint Checksum(string text) => QXCRC32.Generate(Encoding.UTF8.GetBytes(text));
}
