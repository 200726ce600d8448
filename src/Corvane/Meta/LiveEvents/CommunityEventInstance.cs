using System.Text.Json;
using Corvane.Backend.Requests;
using Corvane.Data.LiveEvents;
using Corvane.Data.Rewards;
using Corvane.Platform.Metrics;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.LiveEvents;

/// <summary>An event in which all players work towards one goal: at its end each step that they have reached together pays.</summary>
public sealed class CommunityEventInstance(string eventId, EventDefinition definition) : EventInstance(eventId, definition)
{
    private const double MetadataUpdateIntervalSec = 20;

    private readonly HashSet<object> m_metadataTrackers = [];
    private double m_nextMetadataUpdate;

    /// <summary>What the player had when this looked last; null before the player takes part.</summary>
    private int? m_lastScore;

    /// <summary>What all have reached together, as the server said last.</summary>
    public int TotalContribution { get; private set; }

    /// <summary>The server has told the total at least once.</summary>
    public bool IsTotalKnown { get; private set; }

    /// <summary>The step that is being worked on, and the one before it.</summary>
    public int CurrentContributionTarget => NextStep?.Requirement ?? 0;

    public int PreviousContributionTarget => ProgressOnEndRewardSchedule.LastOrDefault(step => step.Requirement < CurrentContributionTarget)?.Requirement ?? 0;

    /// <summary>What that step pays; 0 for nothing.</summary>
    public StoreBundles NextContributionRewardToDisplay => NextStep is { } step ? GetReward(step) : 0;

    public override StoreBundles NextProgressOnEndRewardToDisplay => NextContributionRewardToDisplay;

    private RewardScheduleDefinition? NextStep =>
        ProgressOnEndRewardSchedule.FirstOrDefault(step => step.Requirement > TotalContribution) ?? ProgressOnEndRewardSchedule.LastOrDefault();

    /// <summary>Keeps the total fresh as long as somebody shows it.</summary>
    public void AddMetadataTracker(object tracker) => m_metadataTrackers.Add(tracker);

    public void RemoveMetadataTracker(object tracker) => m_metadataTrackers.Remove(tracker);

    /// <summary>Asks for the total. The callback hears whether there is a new one.</summary>
    public void GetMetadata(Action<bool>? callback = null)
    {
        m_nextMetadataUpdate = Time.UnscaledNow + MetadataUpdateIntervalSec;
        RESTQueue.PostWithAuthorization(Endpoints.EventGetMetadata, new EventGetMetadataRequest { EventIds = [EventId] }, RESTDispatch.CreateBinaryResponseHandler((_, result) =>
        {
            string? metadata = result?.EventGetMetadataResult?.Events?.FirstOrDefault(one => one?.EventId == EventId)?.Metadata;
            bool isNew = metadata is not null && Take(metadata);
            callback?.Invoke(isNew);
        }));
    }

    /// <summary>Asks again when somebody looks, or when the player has added something, which is counted.</summary>
    internal void UpdateMetadata()
    {
        int? before = m_lastScore;
        int score = Score, added = Math.Max(0, score - (before ?? score));
        m_lastScore = IsEnrolledOnServer ? score : null;
        if (added > 0)
        {
            GetMetadata(_ => MetricsCollector.Collect(new MetricsEvent.CommunityChallengeContributionUpdated(EventId, (int)Definition.EventType, added, TotalContribution, CurrentContributionTarget)));
            for (int i = 0; i < ProgressRewardSchedule.Count; i++)
            {
                if (ProgressRewardSchedule[i].Requirement is var step && step > before && step <= score)
                {
                    MetricsCollector.Collect(new MetricsEvent.CommunityChallengeMilestoneCompleted(EventId, (int)Definition.EventType, i + 1, ProgressRewardSchedule.Count));
                }
            }
        }
        else if (m_metadataTrackers.Count > 0 && Time.UnscaledNow >= m_nextMetadataUpdate)
        {
            GetMetadata();
        }
    }

    private bool Take(string metadata)
    {
        try
        {
            using JsonDocument document = JsonDocument.Parse(metadata);
            TotalContribution = document.RootElement.TryGetProperty(nameof(TotalContribution), out JsonElement total) ? (int)Math.Clamp(total.GetDouble(), 0, int.MaxValue) : 0;
            return IsTotalKnown = true;
        }
        catch (Exception failure) when (failure is JsonException or InvalidOperationException)
        {
            QXOutput.LogError($"The total of event {EventId} cannot be read: {failure.Message}");
            return false;
        }
    }
}
