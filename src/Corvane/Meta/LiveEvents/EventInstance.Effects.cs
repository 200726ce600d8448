using Corvane.Backend;
using Corvane.Data.LiveEvents;
using Corvane.Data.Store;
using Tarvo.Enums;

namespace Corvane.Meta.LiveEvents;

/// <summary>What there is to see of the event, and what it does.</summary>
public partial class EventInstance
{
    private static readonly EventEffectTypes[] s_storeEventEffectFilter =
        [EventEffectTypes.EnableStoreLayout, EventEffectTypes.DisableStoreLayout, EventEffectTypes.EnableFTUEStoreLayout, EventEffectTypes.DisableFTUEStoreLayout];

    /// <summary>The time has come to tell of it, and is not over.</summary>
    public virtual bool IsExposedToUser => AnnounceTime <= ServerTime.CurrentTime && !(CloseTime <= ServerTime.CurrentTime);

    /// <summary>The menus show it to whoever takes part, or may.</summary>
    public bool IsVisible => definition.HasVisuals && IsExposedToUser && definition.AssetBundleLoaded && (IsEnrolledOnServer || MayTakePart);

    /// <summary>The list of all events shows it, until its end also to players who have yet to reach what it takes.</summary>
    public bool IsListed => IsVisible || (definition.HasVisuals && IsExposedToUser && definition.AssetBundleLoaded && Eligibility.IsEligible && State is EventInstanceStates.Intro or EventInstanceStates.Running);

    /// <summary>The announcement that belongs to its state, if it has one.</summary>
    public EventAnnouncementType Announcement
    {
        get
        {
            EventAnnouncementType type = State switch
            {
                EventInstanceStates.Intro => EventAnnouncementType.Pre,
                EventInstanceStates.Running => HalfTime <= ServerTime.CurrentTime && definition.HasInterstitialDuring ? EventAnnouncementType.During : EventAnnouncementType.Start,
                EventInstanceStates.Finishing or EventInstanceStates.Finished => EventAnnouncementType.End,
                _ => EventAnnouncementType.None,
            };
            return definition.HasInterstitialOfType(type) && (IsVisible || IsVisibleInStore(canBeLocked: false)) ? type : EventAnnouncementType.None;
        }
    }

    /// <summary>The news that belong to its state; 0 for none.</summary>
    public EventNotificationType Notification =>
        !IsVisible ? 0
        : HasRewardToClaim() ? EventNotificationType.RewardAvailable
        : State switch
        {
            EventInstanceStates.Intro => EventNotificationType.New,
            EventInstanceStates.Running => EventNotificationType.Started,
            _ => 0,
        };

    /// <summary>The content that it still lacks.</summary>
    public IEnumerable<EventDefinition> MissingContent => !IsExposedToUser ? [] :
        new[] { definition, GetActiveChildEventDefinition(), GetNextChildEventDefinition() }.OfType<EventDefinition>().Where(one => !one.AssetBundleLoaded);

    public EventVisualType GetVisualType()
    {
        bool hasProgress = HasEventEffect(EventEffectTypes.Progress) || HasEventEffect(EventEffectTypes.ProgressOnEnd);
        bool hasLeaderboard = HasEventEffect(EventEffectTypes.Leaderboard) || HasEventEffect(EventEffectTypes.LeaderboardGrouped);
        return (hasProgress, hasLeaderboard) switch
        {
            (true, true) => EventVisualType.ProgressAndLeaderboard,
            (true, false) => EventVisualType.Progress,
            (false, true) => EventVisualType.Leaderboard,
            _ => HasEventEffect(EventEffectTypes.GlobalModifier) ? EventVisualType.GlobalModifier : EventVisualType.None,
        };
    }

    /// <summary>Whether it changes what the store offers to the player.</summary>
    /// <param name="canBeLocked">Even if everything in it has been bought.</param>
    public bool IsVisibleInStore(bool canBeLocked) =>
        IsEnrolled && IsExposedToUser && definition.AssetBundleLoaded && (canBeLocked || !PurchasesUnavailable) && GetEffects(s_storeEventEffectFilter).Count > 0;

    /// <summary>What it does to the store.</summary>
    public IReadOnlyList<EventEffect> GetStoreEffects(bool mustBeVisible) => IsEnrolled && (!mustBeVisible || IsVisibleInStore(canBeLocked: true)) ? GetEffects(s_storeEventEffectFilter) : [];

    /// <summary>How the results of a race tell what it brought for the event, or null.</summary>
    public EventEffect? GetRunStatSummaryEventEffect() => IsEnrolled ? GetEffects(EventEffectTypes.RunStatSummary).FirstOrDefault() : null;

    public bool HasEventEffect(EventEffectTypes type) => GetEventEffectsOfType(type).Count > 0;

    /// <summary>The effects of a type for a player who takes part or may.</summary>
    public IReadOnlyList<EventEffect> GetEventEffectsOfType(EventEffectTypes type) => IsEnrolledOnServer || MayTakePart ? GetEffects(type) : [];

    /// <summary>Every offer of the event has been bought as often as it can be.</summary>
    private bool PurchasesUnavailable => Enrolment is { Purchases: { Count: > 0 } purchases } && purchases.All(one => one.PurchaseCount >= StoreBundleDefinition.Get(one.StoreBundleId)?.PurchaseLimit);

    private List<EventEffect> GetEffects(params EventEffectTypes[] types) => definition.GetEffectsForSegment(Segment, types);
}
