using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Data.LiveEvents;
using Corvane.Meta.Progress;
using Corvane.Platform;
using Tarvo.Enums;
using Version = Quillon.Texts.Version;

namespace Corvane.Meta.LiveEvents;

/// <summary>
/// One run of a live event, as the schedules, the player's part in it and the server's clock have it now. This file tells when it runs and for whom; the
/// others hold what it does and what it brings.
/// </summary>
public partial class EventInstance(string eventId, EventDefinition definition)
{
    private static readonly Version s_version = new(MasterManifest.VersionNumber);

    public string EventId => eventId;

    public EventDefinition Definition => definition;

    public EventGroup EventGroup => definition.EventGroup;

    public bool IsCompositeEvent => definition.IsCompositeEvent;

    public DateTime AnnounceTime => Add(StartTime, -definition.AnnounceHours);

    public DateTime StartTime => Schedule?.StartTime ?? Enrolment?.Start ?? TimeUtils.Epoch;

    /// <summary>Null when it is open.</summary>
    public DateTime? EndTime => Schedule is { } schedule ? schedule.EndTime : Enrolment?.End;

    /// <summary>When it vanishes; null for an event without an end.</summary>
    public DateTime? CloseTime => EndTime is { } end ? Add(end, definition.CooldownHours) : null;

    public EventInstanceStates State
    {
        get
        {
            DateTime now = ServerTime.CurrentTime;
            return StartTime > now ? EventInstanceStates.Intro
                : EndTime is not { } end ? (IsEndRequirementMet ? EventInstanceStates.Closed : EventInstanceStates.Running)
                : end > now ? EventInstanceStates.Running
                : CloseTime <= now && Enrolment?.RewardsFinalised != false ? EventInstanceStates.Closed
                : EventInstanceStates.Finished;
        }
    }

    /// <summary>When the state will be another one; null when time alone does not change it.</summary>
    public DateTime? NextStateChangeTime => State switch
    {
        EventInstanceStates.Intro => StartTime,
        EventInstanceStates.Running => EndTime,
        EventInstanceStates.Finished => CloseTime,
        _ => null,
    };

    /// <summary>It has ended, and there is nothing to collect.</summary>
    public bool IsOver => State is EventInstanceStates.Finished or EventInstanceStates.Closed && !HasRewardToClaim();

    private DateTime HalfTime => EndTime is { } end ? StartTime + ((end - StartTime) / 2) : DateTime.MaxValue;

    /// <summary>The next moment from which on there may be something else to tell of it.</summary>
    internal DateTime NextMoment => definition.ChildEvents.SelectMany(child => new[] { StartTime + child.ChildStartOffset, StartTime + child.ChildStartOffset + child.Duration })
        .Append(AnnounceTime).Append(StartTime).Append(HalfTime).Append(EndTime ?? DateTime.MaxValue).Append(CloseTime ?? DateTime.MaxValue)
        .Where(moment => moment >= ServerTime.CurrentTime).DefaultIfEmpty(DateTime.MaxValue).Min();

    /// <summary>Joining takes something.</summary>
    public bool HasRestriction => definition.EventCondition is { EnrolmentRequirementType: not 0 and not EventEnrolmentRequirementTypes.None };

    /// <summary>The player does not have it yet.</summary>
    public bool IsRestricted => definition.EventCondition is { } condition && condition.EnrolmentRequirementType switch
    {
        EventEnrolmentRequirementTypes.PlayerLevel => PlayerDataManager.GetPlayerLevel() < condition.EnrolmentRequirementLevel,
        EventEnrolmentRequirementTypes.Character => Player?.GetCharacterState(condition.EnrolmentRequirementCharacter).IsLocked != false,
        EventEnrolmentRequirementTypes.ClientVersion => s_version < condition.EnrolmentRequirementClientVersion,
        EventEnrolmentRequirementTypes.Tier => (TiersManager.CurrentTierDefinition?.TierIndex ?? -1) < Data.TierDefinition.Get(condition.EnrolmentRequirementTier)?.TierIndex,
        _ => false,
    };

    public bool IsPayToEnrol => definition.EventCondition?.EnrolmentCost is not null;

    /// <summary>The player takes part as far as the server has said.</summary>
    public bool IsEnrolledOnServer => Enrolment is not null;

    /// <summary>The player takes part, or will as soon as the server is asked.</summary>
    public bool IsEnrolled => IsEnrolledOnServer || (State == EventInstanceStates.Running && !IsPayToEnrol && MayTakePart);

    public int Score => Enrolment?.Score ?? 0;

    /// <summary>The score and the part that the player had when the latest race began.</summary>
    public int StartOfRaceScore { get; private set; }

    public bool StartOfRaceWasEnrolled { get; private set; }

    /// <summary>The server has yet to say what the end brought.</summary>
    public bool RequestServerSync => State == EventInstanceStates.Finished && Enrolment is { RewardsFinalised: false };

    /// <summary>The place among all events, the highest first: what is over, then what runs, then what is to come, and of those the latest.</summary>
    public int PrioritySortIndex => TempInternalId + State switch
    {
        EventInstanceStates.Intro => 1000,
        EventInstanceStates.Running or EventInstanceStates.Finishing => 2000,
        _ => 3000,
    };

    /// <summary>When the run takes place; null for one that is the player's own.</summary>
    internal EventSchedule? Schedule { get; set; }

    /// <summary>Counts the instances.</summary>
    internal int TempInternalId { get; init; }

    private protected static LocalPlayerState? Player => PlayerStateManager.Instance.OrNull()?.LocalPlayerState;

    /// <summary>The player's part as the server has it, or null.</summary>
    private protected PlayerEventState? Enrolment => Player?.PlayerEvents.FindRun(eventId);

    private EventEligiblity Eligibility => definition.GetEventEligibility(Player?.Segments);

    private bool MayTakePart => !IsRestricted && Eligibility.IsEligible;

    /// <summary>The group of players to which the player belongs here: of several that fit the last one, until the server has said.</summary>
    private Segments Segment => Enrolment?.Segment ?? definition.Segments.LastOrDefault(one => Player?.Segments.Contains(one) == true);

    private bool IsEndRequirementMet => definition.EventCondition is { EndRequirementType: EventEndRequirementTypes.FTUEPhaseComplete } condition
        && Player?.FTUE.IsPhaseComplete(condition.EndRequirementFTUEPhaseComplete) == true;

    /// <summary>The player's part, or the one that the server is going to confirm; null for neither.</summary>
    public PlayerEventState? GetEnrolment() => Enrolment ?? (IsEnrolled ? new PlayerEventState(eventId, eventId, definition.EventType, Segment) : null);

    /// <summary>The part of the event that is on now, and the one that comes next; null without any.</summary>
    public EventDefinition? GetActiveChildEventDefinition() => definition.ChildEvents.FirstOrDefault(child =>
        StartTime + child.ChildStartOffset < ServerTime.CurrentTime && ServerTime.CurrentTime < StartTime + child.ChildStartOffset + child.Duration);

    public EventDefinition? GetNextChildEventDefinition() => definition.ChildEvents.FirstOrDefault(child => StartTime + child.ChildStartOffset > ServerTime.CurrentTime);

    /// <summary>When an event in several parts goes on with the next one; null without any, and before its start.</summary>
    public DateTime? NextPartTime => State == EventInstanceStates.Running && GetNextChildEventDefinition() is { } next ? StartTime + next.ChildStartOffset : null;

    internal void CacheStartOfRaceState() => (StartOfRaceScore, StartOfRaceWasEnrolled) = (Score, IsEnrolled);

    /// <summary>A moment so many hours later, within what a calendar has.</summary>
    private static DateTime Add(DateTime time, double hours) =>
        hours > (DateTime.MaxValue - time).TotalHours ? DateTime.MaxValue : hours < (DateTime.MinValue - time).TotalHours ? DateTime.MinValue : time.AddHours(hours);
}
