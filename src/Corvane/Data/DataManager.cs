using ClientDataApi;
using Protocol;
using StateServerApi;

namespace Corvane.Data;

/// <summary>
/// Holds the data that comes with a login: the game's definitions, its texts, the client settings and the schedules of events.
/// What the server leaves out, since this device has it already, is taken from the <see cref="DataStore"/>, or from the game's own files if it has the same.
/// </summary>
public static class DataManager
{
    public const string LocalisationDataStoreID = "localisation";
    public const string GameDefinitionsDataStoreID = "gamedefinitions";

    private const string EventSchedulesDataStoreID = "eventschedules";
    private const string SeasonSchedulesDataStoreID = "seasonschedules";

    public static EventScheduleList? EventSchedules { get; private set; }

    /// <summary>The checksum of the schedules; 0 without any.</summary>
    public static int EventSchedulesCRC { get; private set; }

    /// <summary>When seasons begin and end, as the server said last; null before it did.</summary>
    public static SeasonSchedules? SeasonSchedules { get; private set; }

    public static GameDefinitions? GameDefinitions { get; private set; }

    public static LocalisationDefinitions? LocalisationDefinitions => Localisation.StringTable.Received;

    public static ClientSettingsGroupList? ClientSettingsGroups { get; private set; }

    /// <summary>The checksum of the texts that need not be sent.</summary>
    public static int GetStoredLocalisationCRC() => GetKnownCRC(LocalisationDataStoreID);

    public static int GetStoredGameDefinitionsCRC() => GetKnownCRC(GameDefinitionsDataStoreID);

    /// <summary>What this device knows of the last login, for a player who need not wait for the next one.</summary>
    public static LoginResult KeptLogin()
    {
        if (DataStore.Retrieve(SeasonSchedulesDataStoreID) is { } seasons)
        {
            SeasonSchedules = SeasonSchedules.decode(seasons);
        }
        return new LoginResult { EventSchedules = DataStore.Retrieve(EventSchedulesDataStoreID), EventSchedulesCRC = DataStore.GetCRC(EventSchedulesDataStoreID) };
    }

    /// <summary>Takes all data of a login. Tells whether something new should be saved. Who is banned keeps what was there, unless the server sends more.</summary>
    public static bool InitialiseDataFromLoginResult(LoginResult loginResult)
    {
        bool isBanned = loginResult.Ban?.Banned == true;
        if (!loginResult.Conflict && !isBanned)
        {
            EventSchedules = EventScheduleList.decode(loginResult.EventSchedules ?? []);
            EventSchedulesCRC = loginResult.EventSchedules is null ? 0 : loginResult.EventSchedulesCRC;
            KeepEventSchedules(loginResult.EventSchedules);
        }
        // The texts come first, since definitions may show them.
        bool isNew = InitialiseLocalisationData(loginResult.LocalisationData, loginResult.LocalisationDataCrc);
        bool hasDefinitions = loginResult.GameDefinitions is not null || !isBanned;
        return (hasDefinitions && InitialiseGameDefinitions(loginResult.GameDefinitions, loginResult.GameDefinitionsCrc)) || isNew;
    }

    public static void InitialiseClientSettingsGroups(byte[]? clientSettingsGroups) => ClientSettingsGroups = ClientSettingsGroupList.decode(clientSettingsGroups ?? []);

    /// <summary>Takes schedules that came with an answer of the server, if it brought any.</summary>
    public static void UpdateEventSchedules(byte[]? eventSchedules, int eventSchedulesCRC)
    {
        if (eventSchedules is not null)
        {
            EventSchedules = EventScheduleList.decode(eventSchedules);
            EventSchedulesCRC = eventSchedulesCRC;
            KeepEventSchedules(eventSchedules);
            QXEventDispatch.GenerateEvent(EventNames.EventSchedulesUpdated);
        }
    }

    /// <summary>Takes the schedules of seasons that came with an answer of the server. Those that it does not name stay, unless a login brings them.</summary>
    public static void UpdateSeasonSchedules(byte[] seasonSchedules, bool isLogin = false)
    {
        SeasonSchedule?[] told = SeasonSchedules.decode(seasonSchedules).Schedules ?? [], known = isLogin ? [] : SeasonSchedules?.Schedules ?? [];
        SeasonSchedules = new SeasonSchedules { Schedules = [.. told.Concat(known).OfType<SeasonSchedule>().DistinctBy(schedule => schedule.Season)] };
        DataStore.Store(seasonSchedules, SeasonSchedulesDataStoreID, ContentChecksum.Of(seasonSchedules));
    }

    private static void KeepEventSchedules(byte[]? schedules)
    {
        if (EventSchedulesCRC != 0)
        {
            DataStore.Store(schedules!, EventSchedulesDataStoreID, EventSchedulesCRC);
        }
    }

    private static int GetKnownCRC(string identifier) => DataStore.GetCRC(identifier) is not DataStore.InvalidCRC and int kept ? kept : ContentChecksum.Of(ShippedData.Read(identifier));

    private static bool InitialiseLocalisationData(byte[]? data, int crc) => Take(data, crc, LocalisationDataStoreID, blob =>
    {
        Localisation.StringTable.Received = LocalisationDefinitions.decode(blob);
        QXEventDispatch.GenerateEvent(EventNames.OnReceivedLocalisationTable);
    });

    private static bool InitialiseGameDefinitions(byte[]? data, int crc) => Take(data, crc, GameDefinitionsDataStoreID, blob =>
    {
        GameDefinitions? before = GameDefinitions;
        GameDefinitions = GameDefinitions.decode(blob);
        try
        {
            GameDefinitionsLoader.Load(GameDefinitions);
        }
        catch when (before is not null)
        {
            GameDefinitions = before;
            GameDefinitionsLoader.Load(before);
            throw;
        }
    });

    /// <summary>
    /// Uses what the server sent, else what this device keeps, else what the game ships with, and tells whether something is to be kept or no longer. A damaged
    /// copy is dropped: its checksum would keep the server from sending a sound one.
    /// </summary>
    private static bool Take(byte[]? received, int crc, string identifier, Action<byte[]> use)
    {
        if (received is not null)
        {
            use(received);
            return DataStore.Store(received, identifier, crc);
        }
        byte[] shipped = ShippedData.Read(identifier);
        bool isShipped = crc == ContentChecksum.Of(shipped);
        if (!isShipped && DataStore.Retrieve(identifier) is { } kept)
        {
            try
            {
                use(kept);
                return false;
            }
            catch (Exception failure) when (failure is IndexOutOfRangeException or InvalidDataException or ArgumentException)
            {
                QXOutput.LogError($"The kept {identifier} are damaged and will be fetched again: {failure.Message}");
                DataStore.Drop(identifier);
            }
        }
        use(shipped);
        return isShipped && DataStore.Drop(identifier);
    }
}
