using Corvane.Data.Bundles;
using Corvane.Data.Rewards;
using Corvane.Localisation;
using Tarvo.Enums;
using Record = ClientDataApi.EventDefinition;

namespace Corvane.Data.LiveEvents;

/// <summary>A live event: when it runs, for whom, what it looks like, and what it does to the game.</summary>
public sealed class EventDefinition : DataDefinition<Events, EventDefinition>
{
    private readonly Record m_definitionData;
    private EventDefinition[]? m_childEvents;

    public EventDefinition(Record record)
    {
        m_definitionData = record;
        AllEventEffects = [.. record.EventEffects?.OfType<ClientDataApi.EventEffect>().Select(effect => new EventEffect(record.Event, effect)) ?? []];
        EventCondition = record.EventCondition is { } condition ? new EventConditionDefinition(condition) : null;
        AssetBundleLoaded = AssetBundleName.Length == 0 || AssetManager.Instance.OrNull()?.IsBundleLoaded(AssetBundleName) == true;
    }

    public Events EventType => m_definitionData.Event;

    public EventGroup EventGroup => m_definitionData.EventGroup;

    /// <summary>The event that it is a part of; 0 for none.</summary>
    public Events ParentEvent => m_definitionData.ParentEvent;

    public bool IsChildEvent => ParentEvent != 0;

    /// <summary>The parts of the event, in the order of the data.</summary>
    public IReadOnlyList<EventDefinition> ChildEvents => m_childEvents ??= [.. GetAll().Where(other => other.ParentEvent == EventType)];

    public bool IsCompositeEvent => ChildEvents.Count > 0;

    /// <summary>The groups of players whom the event tells apart; none when it is for everybody alike.</summary>
    public IReadOnlyList<Segments> Segments => m_definitionData.Segments ?? [];

    public bool IsSegmented => Segments.Count > 0;

    public IReadOnlyList<EventEffect> AllEventEffects { get; }

    /// <summary>The effects that are the same for all players.</summary>
    public IEnumerable<EventEffect> UnsegmentEventEffects => AllEventEffects.Where(effect => effect.Segment == 0);

    /// <summary>The content that it needs; empty for none.</summary>
    public string AssetBundleName => m_definitionData.AssetBundle ?? "";

    public string AssetBundleVersionHash => m_definitionData.AssetBundleVersionHash ?? "";

    /// <summary>What it needs is there.</summary>
    public bool AssetBundleLoaded { get; private set; }

    /// <summary>How long before its start it is announced, and how long after its end it stays to be seen.</summary>
    public float AnnounceHours => m_definitionData.AnnounceHours;

    public float CooldownHours => m_definitionData.CooldownHours;

    public TimeSpan Duration => TimeSpan.FromHours(m_definitionData.DurationHours);

    /// <summary>When it starts after its parent.</summary>
    public TimeSpan ChildStartOffset => TimeSpan.FromHours(m_definitionData.ChildStartHours);

    /// <summary>What its score counts, such as "gates"; 0 for plain points.</summary>
    public Strings ScoreUnit => AllEventEffects.FirstOrDefault(effect => effect.Type == EventEffectTypes.Progress)?.TextFormat ?? 0;

    /// <summary>There is something of it to look at.</summary>
    public bool HasVisuals => AllEventEffects.Any(effect =>
        effect.Type is EventEffectTypes.Progress or EventEffectTypes.Leaderboard or EventEffectTypes.LeaderboardGrouped or EventEffectTypes.GlobalModifier);

    public Strings NameID => m_definitionData.Label is { Name: not 0 } label ? label.Name : Strings.NONE;

    public Strings DescriptionID => m_definitionData.Label is { Description: not 0 } label ? label.Description : Strings.NONE;

    /// <summary>Its sign, which may come with its content.</summary>
    public Sprite? HeaderImage => AssetBundleLoaded ? m_definitionData.Image?.Main.Asset<Sprite>() : null;

    public Sprite? RestrictionIcon => m_definitionData.Image?.LockedIcon.Asset<Sprite>();

    public EventConditionDefinition? EventCondition { get; }

    /// <summary>How scores of the event are rated, or null.</summary>
    public ClientDataApi.EventScoreRating? EventScoreRating => m_definitionData.EventScoreRating;

    /// <summary>Whether it is announced before it, when it starts, while it runs, and at its end.</summary>
    public bool HasInterstitialPre => m_definitionData.HasInterstitialPre;

    public bool HasInterstitialStart => m_definitionData.HasInterstitialStart;

    public bool HasInterstitialDuring => m_definitionData.HasInterstitialDuring;

    public bool HasInterstitialEnd => m_definitionData.HasInterstitialEnd;

    /// <summary>Whether there is an announcement for a moment.</summary>
    public bool HasInterstitialOfType(EventAnnouncementType type) => type switch
    {
        EventAnnouncementType.Pre => HasInterstitialPre,
        EventAnnouncementType.Start => HasInterstitialStart,
        EventAnnouncementType.During => HasInterstitialDuring,
        EventAnnouncementType.End => HasInterstitialEnd,
        _ => false,
    };

    /// <summary>What an announcement says; empty where there is no text for it.</summary>
    public string GetAnnouncement(EventAnnouncementType type) => type switch
    {
        EventAnnouncementType.Pre => StringTable.GetString(m_definitionData.Label?.Body1 ?? 0),
        EventAnnouncementType.Start => StringTable.GetString(m_definitionData.Label?.Body2 ?? 0),
        EventAnnouncementType.During => StringTable.GetString(m_definitionData.Label?.Body3 ?? 0),
        EventAnnouncementType.End => StringTable.GetString(m_definitionData.Label?.Body4 ?? 0),
        _ => "",
    };

    /// <summary>What players read who may not take part.</summary>
    public string Restriction => StringTable.GetString(m_definitionData.Label?.LockedDescription ?? 0);

    /// <summary>The place among the events, the lowest first.</summary>
    public int Priority => m_definitionData.Priority;

    /// <summary>The content that it needs has come.</summary>
    public void MarkAssetBundleLoaded() => AssetBundleLoaded = true;

    /// <summary>Takes an event of which the server tells only now. Of one that is known it knows nothing new.</summary>
    public static void AddLate(Record record)
    {
        AddLate(record.Event, new EventDefinition(record));
        Get(record.ParentEvent)?.m_childEvents = null;
    }

    /// <summary>What the event does for a group of players, if need be only what is of some types.</summary>
    public List<EventEffect> GetEffectsForSegment(Segments segment, params EventEffectTypes[] types)
    {
        Segments own = Segments.Contains(segment) ? segment : 0;
        return [.. AllEventEffects.Where(effect => (!IsSegmented || effect.Segment == 0 || effect.Segment == own) && (types.Length == 0 || types.Contains(effect.Type)))];
    }

    /// <summary>The rewards of the first effect of a type for a group of players, or null.</summary>
    public IReadOnlyList<RewardScheduleDefinition>? GetRewardScheduleForSegmentEffectType(Segments segment, EventEffectTypes type) =>
        GetEffectsForSegment(segment, type) is [{ } effect, ..] ? RewardScheduleDefinition.Get(effect.RewardSchedule) : null;

    /// <summary>Whether a player may take part, and as whom. Of several groups the first one in the event's own order counts.</summary>
    public EventEligiblity GetEventEligibility(IReadOnlyCollection<Segments>? playerSegments)
    {
        Segments segment = Segments.FirstOrDefault(one => playerSegments?.Contains(one) == true);
        return new EventEligiblity(segment, IsSegmented, !IsSegmented || segment != 0);
    }
}
