using ClientDataApi;
using Server.Accounts;
using Server.Game;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>Taking part in live events, and what it brings.</summary>
internal static class EventRules
{
    /// <summary>Lets a player into an event that does not take everybody by itself.</summary>
    public static void Enrol(Call call, EventCustomEnrol request)
    {
        EventSchedule run = Call.Require(Running(call).FirstOrDefault(one => one.EventId == request.EventId), ErrorCodes.EventNotFound);
        Call.Require(!Takes(call, run.EventId), ErrorCodes.EventAlreadyEnrolled);
        EventDefinition definition = Define(call, run.Event);
        Call.Require(IsOpenTo(call, definition), ErrorCodes.EventRequirementsNotMet);
        if (definition.EventCondition?.EnrolmentCost is { } price)
        {
            call.Pay(price.Type, price.Amount);
        }
        Join(call, run);
    }

    /// <summary>Hands over rewards that are earned, each once.</summary>
    public static void Claim(Call call, EventRewardClaim request)
    {
        PlayerEventState part = Call.Require(Array.Find(call.State.Events ?? [], one => one!.EventId == request.EventId), ErrorCodes.EventNotFound);
        int[] wanted = [.. (request.RewardIds ?? []).Append(request.RewardId).Where(id => id != 0).Distinct()];
        Call.Require(wanted.Length > 0, ErrorCodes.EventRewardClaimNotFound);
        foreach (int id in wanted)
        {
            EventReward reward = Call.Require(Array.Find(part.Rewards ?? [], one => one!.RewardId == id), ErrorCodes.EventRewardClaimNotFound);
            Call.Require(!reward.Claimed, ErrorCodes.EventRewardClaimAlreadyClaimed);
            reward.Claimed = true;
            call.Give(reward.StoreBundleId);
        }
    }

    /// <summary>Tells what all players together have reached.</summary>
    public static Result ShowTotals(Call call, EventGetMetadataRequest request) => new()
    {
        EventGetMetadataResult = new EventGetMetadataResult
        {
            Events = [.. (request.EventIds ?? []).OfType<string>().Select(id => new EventMetadataResult { EventId = id, Metadata = $$"""{"TotalContribution":{{Total(call, id)}}}""" })],
        },
    };

    /// <summary>Adds a race to all events that the player takes part in.</summary>
    public static void Count(Call call, Func<string, int> statistic)
    {
        foreach (PlayerEventState part in (call.State.Events ?? []).OfType<PlayerEventState>().Where(part => part.Start <= call.Now && call.Now < part.End))
        {
            part.Score += CountsOf(call, part.Event).Sum(count => statistic(count.Statistic) + (count.Bonus is { } bonus ? Math.Min(1, statistic(bonus)) : 0));
            TakeSteps(call, part);
        }
    }

    /// <summary>What the events in which the player takes part do to a section of the store, until nobody sees them any more.</summary>
    public static IEnumerable<EventEffectTypes> GetStoreEffects(Call call, string? section) =>
        from run in EventCalendarRules.Runs(call)
        where !string.IsNullOrEmpty(section)
        join part in call.State.Events ?? [] on run.EventId equals part.EventId
        from effect in EffectsOn(call, part)
        where effect.StoreLayout == section
        select effect.EventEffectType;

    /// <summary>Takes the player into what has begun, and closes what has ended.</summary>
    public static void CatchUp(Call call)
    {
        call.State.Segments = [LeagueGroupOf(call)];
        foreach (EventSchedule run in Running(call).Where(run => !Takes(call, run.EventId)))
        {
            EventDefinition definition = Define(call, run.Event);
            if (definition.EventCondition?.EnrolmentCost is null && IsOpenTo(call, definition))
            {
                Join(call, run);
            }
        }
        foreach (PlayerEventState part in (call.State.Events ?? []).OfType<PlayerEventState>())
        {
            TakeSteps(call, part);                                          // a new version may have brought them nearer, also when the event is over and still shown
        }
        foreach (PlayerEventState part in (call.State.Events ?? []).OfType<PlayerEventState>().Where(part => part.End <= call.Now && !part.RewardsFinalised))
        {
            if (part.Score > 0 && Array.Find(call.Game.Definitions.Events!, one => one!.Event == part.Event) is { } definition)
            {
                Earn(call, part, EventEffectTypes.ProgressOnEnd, definition.EventGroup == EventGroup.CommunityChallenge ? Total(call, part.EventId) : part.Score);
            }
            (part.Status, part.RewardsFinalised) = (EventStatusPlayer.Ended, true);
        }
        foreach (PlayerEventState part in FindOver(call))
        {
            HandOver(call, part);
        }
    }

    /// <summary>Drops what nobody sees any more. The game learns of it with its next login only.</summary>
    public static void Forget(Call call)
    {
        PlayerEventState[] over = [.. FindOver(call)];
        call.State.Events = call.State.Events?.Except(over).ToArray();
        HashSet<string?> unpaid = [.. from account in call.Server.Accounts.All from part in account.State.Events ?? [] where !part.RewardsFinalised select part.EventId];
        call.Account.PastScores = call.Account.PastScores.Concat(over.Where(part => part.Score > 0).Select(part => KeyValuePair.Create(part.EventId!, part.Score)))
            .Where(score => unpaid.Contains(score.Key)).ToDictionary();
    }

    /// <summary>Takes part in what no page shows any more.</summary>
    private static IEnumerable<PlayerEventState> FindOver(Call call)
    {
        HashSet<string?> shown = [.. EventCalendarRules.Runs(call).Select(run => run.EventId)];
        return (call.State.Events ?? []).OfType<PlayerEventState>().Where(part => !shown.Contains(part.EventId));
    }

    /// <summary>Gives what was earned and not collected in time, and tells the player what has come from where.</summary>
    private static void HandOver(Call call, PlayerEventState part)
    {
        foreach (EventReward reward in (part.Rewards ?? []).OfType<EventReward>().Where(reward => !reward.Claimed))
        {
            reward.Claimed = true;
            if (Array.Exists(call.Game.Definitions.StoreBundles!, bundle => bundle!.StoreBundle == reward.StoreBundleId))
            {
                call.Give(reward.StoreBundleId);
                bool isFallback = Array.Exists(call.Game.Definitions.RewardScheduleItems!, step => step!.RewardId == reward.RewardId && step.RewardFallback == reward.StoreBundleId);
                call.Notify(ClientNotificationCategory.EventRewards, isFallback ? -reward.RewardId : reward.RewardId);
            }
        }
    }

    /// <summary>What an event counts; one in several parts, what each of them does. One that was taken out while it ran counts no more, but costs nobody the race.</summary>
    private static IEnumerable<EventCount> CountsOf(Call call, Events type) =>
        from definition in call.Game.Definitions.Events!
        where definition.Event == type || definition.ParentEvent == type
        join count in call.Game.Online.Events on definition.Event equals count.Key
        select count.Value;

    private static IEnumerable<EventSchedule> Running(Call call) => EventCalendarRules.Runs(call).Where(run => run.Start <= call.Now && call.Now < run.End);

    private static EventDefinition Define(Call call, Events type) => Call.Require(Array.Find(call.Game.Definitions.Events!, one => one!.Event == type), ErrorCodes.EventDefinitionMissing);

    private static bool Takes(Call call, string? eventId) => call.State.Events?.Any(part => part!.EventId == eventId) == true;

    private static bool IsOpenTo(Call call, EventDefinition definition) => (!HasGroups(definition) || GroupOf(call, definition) != 0) && definition.EventCondition?.EnrolmentRequirementType switch
    {
        EventEnrolmentRequirementTypes.PlayerLevel => call.State.Resource(Resources.Level).Amount >= definition.EventCondition.EnrolmentRequirementLevel,
        EventEnrolmentRequirementTypes.Character => call.State.Owns(definition.EventCondition.EnrolmentRequirementCharacter),
        EventEnrolmentRequirementTypes.Tier => TrophyRules.IndexOf(call, call.State.Tier) >= TrophyRules.IndexOf(call, definition.EventCondition.EnrolmentRequirementTier),
        _ => true,
    };

    /// <summary>Newcomers and copper, steel, and everything above.</summary>
    private static Segments LeagueGroupOf(Call call) =>
        TrophyRules.IndexOf(call, call.State.Tier) switch { < 4 => Segments.TierGroupLow, < 7 => Segments.TierGroupIntermediate, _ => Segments.TierGroupHigh };

    /// <summary>The event is not the same for all players.</summary>
    private static bool HasGroups(EventDefinition definition) => definition.Segments is { Length: > 0 };

    /// <summary>The player's group: of several that fit the last one, as the game expects it.</summary>
    private static Segments GroupOf(Call call, EventDefinition definition) => (definition.Segments ?? []).LastOrDefault(group => call.State.Segments?.Contains(group) == true);

    private static void Join(Call call, EventSchedule run)
    {
        EventDefinition definition = Define(call, run.Event);
        call.State.Events =
        [
            .. call.State.Events ?? [],
            new PlayerEventState
            {
                Type = run.EventId, EventId = run.EventId, Event = run.Event, Segment = GroupOf(call, definition), Status = EventStatusPlayer.Active, Start = run.Start, End = run.End, Rewards = [], Purchases = [],
            },
        ];
        if (definition.EventEffects?.Any(effect => effect!.EventEffectType == EventEffectTypes.EnableStoreLayout) == true)
        {
            call.Notify(ClientNotificationCategory.StoreEvents, (int)run.Event);
        }
    }

    /// <summary>Adds the rewards of the steps that the player's score has newly reached, and counts the event once there are no further ones.</summary>
    private static void TakeSteps(Call call, PlayerEventState part)
    {
        int taken = Earn(call, part, EventEffectTypes.Progress, part.Score);
        call.State.Counter(Counters.CommunityChallengeMilestonesCompleted).Value += taken;
        call.State.Counter(Counters.CommunityChallengesClaimed).Value += taken > 0 && StepsOf(call, part, EventEffectTypes.Progress).All(step => step.Requirement <= part.Score) ? 1 : 0;
    }

    /// <summary>Adds the rewards of an effect that a score has newly reached, and tells how many they are.</summary>
    private static int Earn(Call call, PlayerEventState part, EventEffectTypes type, int score)
    {
        EventReward[] reached =
        [
            .. from step in StepsOf(call, part, type)
               where step.Requirement <= score && part.Rewards?.Any(one => one!.RewardId == step.RewardId) != true
               select new EventReward { RewardId = step.RewardId, StoreBundleId = RewardOf(call, step), Requirement = step.Requirement, EffectType = type },
        ];
        part.Rewards = [.. part.Rewards ?? [], .. reached];
        return reached.Length;
    }

    /// <summary>Of several schedules the first one counts, as the game shows it: what is for one group stands before what is for everybody.</summary>
    private static IEnumerable<RewardScheduleDefinition> StepsOf(Call call, PlayerEventState part, EventEffectTypes type)
    {
        int schedule = EffectsOn(call, part).FirstOrDefault(effect => effect.EventEffectType == type)?.RewardSchedule ?? 0;
        return call.Game.Definitions.RewardScheduleItems!.OfType<RewardScheduleDefinition>().Where(step => schedule != 0 && step.RewardSchedule == schedule);
    }

    /// <summary>What an event does for a player of this group.</summary>
    private static IEnumerable<EventEffect> EffectsOn(Call call, PlayerEventState part) =>
        from definition in call.Game.Definitions.Events!
        where definition.Event == part.Event
        from effect in definition.EventEffects ?? []
        where !HasGroups(definition) || effect.Segment == 0 || effect.Segment == part.Segment
        select effect;

    /// <summary>What a step brings a player: something else in place of a driver who is theirs already.</summary>
    private static StoreBundles RewardOf(Call call, RewardScheduleDefinition step) =>
        step.RewardFallback != 0 && Belongings.HasDriverOf(call, step.Reward) ? step.RewardFallback : step.Reward;

    private static int Total(Call call, string? eventId) =>
        (int)Math.Min(int.MaxValue, call.Server.Accounts.All.Sum(account =>
            account.PastScores.GetValueOrDefault(eventId ?? "") + (account.State.Events ?? []).Where(part => part!.EventId == eventId).Sum(part => (long)part!.Score)));
}
