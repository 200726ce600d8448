namespace Corvane.Data;

/// <summary>Keeps the last data that the server sent, with its checksum, in the save of this device.</summary>
public static class DataStore
{
    /// <summary>What is reported when nothing is kept.</summary>
    public const int InvalidCRC = 0;

    private const string SaveContents = "DataStoreContents";
    private const string SaveCRCPrefix = "DataStoreCRC";
    private const string SaveDataPrefix = "DataStoreData";
    private const string SaveDataKeySeperator = ";";

    private static readonly OrderedDictionary<string, DataRecord> s_dataContainer = [];

    /// <summary>What the save may still hold from before it was dropped.</summary>
    private static readonly HashSet<string> s_dropped = [];
    private static bool s_loaded;

    /// <summary>Joins the save: reads what it holds, once, and writes with it from now on.</summary>
    public static void Initialise() => QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);

    /// <summary>Leaves the save. What is in memory stays.</summary>
    public static void Shutdown() => QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);

    /// <summary>Keeps data unless its checksum is already known. Tells whether it was new.</summary>
    public static bool Store(byte[] data, string uniqueIdentifier, int crc)
    {
        if (crc == GetCRC(uniqueIdentifier))
        {
            return false;
        }
        s_dataContainer[uniqueIdentifier] = new DataRecord(data, crc);
        return true;
    }

    /// <summary>The data, or null.</summary>
    public static byte[]? Retrieve(string uniqueIdentifier) => s_dataContainer.TryGetValue(uniqueIdentifier, out DataRecord? record) ? record.Data : null;

    public static int GetCRC(string uniqueIdentifier) => s_dataContainer.TryGetValue(uniqueIdentifier, out DataRecord? record) ? record.CRC : InvalidCRC;

    /// <summary>Forgets data that turned out to be damaged, so that the server sends it again, or that nobody needs. Tells whether there was any.</summary>
    public static bool Drop(string uniqueIdentifier)
    {
        s_dropped.Add(uniqueIdentifier);
        return s_dataContainer.Remove(uniqueIdentifier);
    }

    private static void OnPropertyStoreLoad(QXPropertyList propertyList, bool isNewFile)
    {
        if (s_loaded)
        {
            return;
        }
        s_loaded = true;
        foreach (string identifier in propertyList.AsString(SaveContents).Split(SaveDataKeySeperator, StringSplitOptions.RemoveEmptyEntries))
        {
            string text = propertyList.AsString(SaveDataPrefix + identifier);
            var data = new byte[text.Length];
            if (text.Length > 0 && Convert.TryFromBase64String(text, data, out int length))
            {
                s_dataContainer[identifier] = new DataRecord(data[..length], propertyList.AsInt(SaveCRCPrefix + identifier));
            }
        }
    }

    private static void OnPropertyStoreSave(QXPropertyList propertyList)
    {
        foreach (string identifier in s_dropped)
        {
            propertyList.RemoveProperty(SaveCRCPrefix + identifier);
            propertyList.RemoveProperty(SaveDataPrefix + identifier);
        }
        foreach ((string identifier, DataRecord record) in s_dataContainer)
        {
            propertyList.AddProperty(SaveCRCPrefix + identifier, record.CRC);
            propertyList.AddProperty(SaveDataPrefix + identifier, Convert.ToBase64String(record.Data));
        }
        propertyList.AddProperty(SaveContents, string.Concat(s_dataContainer.Keys.Select(identifier => identifier + SaveDataKeySeperator)));
    }

    private sealed record DataRecord(byte[] Data, int CRC);
}
