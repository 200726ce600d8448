using Corvane.Backend;
using Corvane.Data;
using Corvane.Meta.Tutorial;
using Corvane.Platform;
using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Tarvo.Enums;

namespace Corvane.Screens.App;

/// <summary>Has the platform ask for a rating now and then: after a won race, and with a longer pause each time, until all stages are through.</summary>
public sealed class AppRatingManager : ISystem
{
    private const string StageKey = "appRatingStage";
    private const string NextKey = "appRatingNext";

    private readonly ClientDataApi.AppRatingDefinition[] m_stages = [.. (DataManager.GameDefinitions?.AppRatingStages ?? []).OfType<ClientDataApi.AppRatingDefinition>().OrderBy(stage => stage.Order)];
    private int m_currentStage;
    private DateTime m_timeToShowNextRating;

    public AppRatingManager()
    {
        ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, _ => QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave));
        m_timeToShowNextRating = ServerTime.CurrentTime + Pause;
        QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
    }

    /// <summary>Past the last stage, or without any, nobody is asked any more.</summary>
    private bool IsComplete => m_currentStage >= m_stages.Length || m_stages[m_currentStage].Type == RatingStage.Complete;

    private TimeSpan Pause => IsComplete ? TimeSpan.Zero : TimeSpan.FromMinutes(m_stages[m_currentStage].MinsUntilNext);

    /// <summary>Has the player asked if that is due, and tells whether it was.</summary>
    public bool TryShowAppRating()
    {
        if (IsComplete || AppFlow.Offline || FTUEManager.Instance is not { } tutorial || !tutorial.IsPhaseComplete(FTUEPhase.FirstRace)
            || !SessionManager.LocalTeamWonPreviousRace || ServerTime.CurrentTime <= m_timeToShowNextRating)
        {
            return false;
        }
        AppRating.RequestReview();
        m_currentStage++;
        m_timeToShowNextRating = ServerTime.CurrentTime + Pause;
        QXPropertyStore.SaveImmediate();
        return true;
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile)
    {
        m_currentStage = Math.Max(0, properties.AsInt(StageKey));
        long ticks = properties.AsLong(NextKey);
        m_timeToShowNextRating = ticks > 0 && ticks <= DateTime.MaxValue.Ticks ? new DateTime(ticks, DateTimeKind.Utc) : ServerTime.CurrentTime + Pause;
    }

    private void OnPropertyStoreSave(QXPropertyList properties)
    {
        properties.AddProperty(StageKey, m_currentStage);
        properties.AddProperty(NextKey, m_timeToShowNextRating.Ticks);
    }
}
