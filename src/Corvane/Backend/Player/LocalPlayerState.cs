using Corvane.Data;
using Corvane.Localisation;
using Corvane.Platform;
using StateServerApi;
using Tarvo.Enums;
using Record = StateServerApi.PlayerState;

namespace Corvane.Backend.Player;

/// <summary>The state of the player who is logged in: kept current by the server's updates, each of which counts once.</summary>
public sealed partial class LocalPlayerState : PlayerState
{
    /// <summary>Changes whose content the player sees card by card.</summary>
    private static readonly HashSet<UpdateTypes> s_unpacked =
    [
        UpdateTypes.BundlePurchase, UpdateTypes.OpenChest, UpdateTypes.FinishUnlockChest, UpdateTypes.FreeGiftClaimed, UpdateTypes.QuestCollection, UpdateTypes.EventsClaim,
        UpdateTypes.CharacterRankUp, UpdateTypes.AppleLeaderboardCollectReward,
    ];

    private readonly Dictionary<UpdateTypes, FastAction<UpdateTypes, PlayerStateUpdate>?> m_updateDelegates = [];
    private readonly HashSet<string> m_ingestedIds = [];

    public override string PlayerName =>
        GlobalSettingsManager.Names.Clean(QXDeviceAccount.AccountNickname) ?? GlobalSettingsManager.Names.Clean(StoredName) ?? StringTable.GetString(Strings.LABEL_GENERIC_NAME_YOU);

    public FTUEState FTUE { get; private set; } = new();

    public PlayerEventStateDictionary PlayerEvents { get; } = new();

    public SeasonStates SeasonStates { get; private set; } = new();

    /// <summary>The groups of players to which the player belongs.</summary>
    public IReadOnlyList<Segments> Segments { get; private set; } = [];

    public IReadOnlyList<ClientNotification> ClientNotifications { get; private set; } = [];

    public AnalyticsState Analytics { get; private set; } = new();

    /// <summary>The group of players on whom something is tried out; empty for none.</summary>
    public string ExperimentGroupId { get; private set; } = "";

    public QuestStateDictionary Quests { get; } = new();

    public QuestDataState QuestData { get; private set; } = new();

    public FlagStateDictionary Flags { get; } = new();

    public TimeStampStateDictionary TimeStamps { get; } = new();

    public FreeGiftsStateDictionary FreeGifts { get; } = new();

    /// <summary>The last change that brought something to unpack, of those that have come since the game began.</summary>
    public PlayerStateUpdate? LastUnpacked { get; private set; }

    /// <summary>When the server last greeted the player, in Unix milliseconds.</summary>
    public long LastLoginTime { get; private set; }

    /// <summary>When the player was last renamed, as far as this device knows.</summary>
    public DateTime LastNameSetTime { get; private set; }

    public FlagState GetFlagState(Flags flag) => Flags.Get(flag);

    public TimeStampState GetTimeStampState(TimeStamps timeStamp) => TimeStamps.Get(timeStamp);

    public FreeGiftState GetFreeGiftsState(FreeGiftType type) => FreeGifts.Get(type);

    /// <summary>A place for quests, or null when the player does not have it.</summary>
    public QuestState? GetQuestState(QuestSlot slot) => Quests.GetValueOrDefault(slot);

    /// <summary>Gives the player another name on this device, which it has had since then.</summary>
    public void Rename(string name, DateTime time)
    {
        IngestName(name);
        LastNameSetTime = time;
    }

    /// <summary>Calls back after each update of a type.</summary>
    public void RegisterInterestUpdate(UpdateTypes type, Action<UpdateTypes, PlayerStateUpdate> callback) =>
        m_updateDelegates[type] = m_updateDelegates.GetValueOrDefault(type) + callback;

    public void RegisterInterestUpdates(IEnumerable<UpdateTypes> types, Action<UpdateTypes, PlayerStateUpdate> callback)
    {
        foreach (UpdateTypes type in types)
        {
            RegisterInterestUpdate(type, callback);
        }
    }

    public void DeregisterInterestUpdate(UpdateTypes type, Action<UpdateTypes, PlayerStateUpdate> callback) =>
        m_updateDelegates[type] = m_updateDelegates.GetValueOrDefault(type) - callback;

    public void DeregisterInterestUpdates(IEnumerable<UpdateTypes> types, Action<UpdateTypes, PlayerStateUpdate> callback)
    {
        foreach (UpdateTypes type in types)
        {
            DeregisterInterestUpdate(type, callback);
        }
    }

    /// <summary>
    /// Replaces everything by what came with a login. Updates that this client has not seen yet are in there already; they are taken out again,
    /// so that each can follow with all that it sets off.
    /// </summary>
    public void PopulateFromAPI(Record snapshot)
    {
        Populate(snapshot);
        PopulateOwn(snapshot);
        foreach (PlayerStateUpdate update in snapshot.UnseenUpdates?.OfType<PlayerStateUpdate>().Where(update => !m_ingestedIds.Contains(update.UpdateId ?? "")) ?? [])
        {
            IngestOperations(update, reverse: true);
        }
        AnnouncePopulation();
    }

    /// <summary>Applies an update, and tells who waits for one of its type. One that was applied already does nothing: the server repeats them until it knows that they have come.</summary>
    public void IngestUpdate(PlayerStateUpdate update)
    {
        if (m_ingestedIds.Add(update.UpdateId ?? ""))
        {
            IngestOperations(update, reverse: false);
            LastUnpacked = s_unpacked.Contains(update.UpdateType) && update.Updates?.Any(operation => operation?.Delta?.LastChest is not null) == true ? update : LastUnpacked;
            m_updateDelegates.GetValueOrDefault(update.UpdateType).Invoke(update.UpdateType, update);
        }
    }
}
