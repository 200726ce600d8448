using System.Collections;
using Corvane.Backend;
using Corvane.Localisation;
using Corvane.Meta.LiveEvents;
using Corvane.Screens.Events;
using Corvane.Screens.Flow;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>Keeps in view how far all players have come together in the event that matters most of those in which they share a goal; before its start, how long it is until then.</summary>
public sealed class ViewVisibleCommunityEvents : Component
{
    private readonly ViewCommunityEventInstance m_viewCommunityEventInstance = null!;
    private readonly float m_viewCommunityEventRefreshTimeSeconds = 1;
    private readonly RemainingTime m_time = new();
    private EventInstance? m_mostRelevantCommunityEventInstance;

    /// <summary>1 while there is such an event.</summary>
    public Bindable<int> VisibleCommunityEventsCount { get; } = new();

    public Bindable<bool> HasEvent { get; } = new();

    public Bindable<string> EventName { get; } = new("");

    /// <summary>When it begins; empty once it has.</summary>
    public Bindable<string> StartText { get; } = new("");

    public Bindable<bool> HasBegun { get; } = new();

    protected override void OnEnable() => StartRoutine(Look());

    private static EventInstance? FindMostRelevant() => AppFlow.Offline || EventManager.Instance.OrNull() is not { } events ? null : EventManager.GetEventInstanceMostRelevant(
        events.GetEventInstances(EventGroup.CommunityChallenge).Where(one => one.ProgressOnEndRewardSchedule.Count > 0), visibleOnly: true);

    private IEnumerator Look()
    {
        for (var wait = new WaitForRealSeconds(m_viewCommunityEventRefreshTimeSeconds); ;)
        {
            EventInstance? one = FindMostRelevant();
            (VisibleCommunityEventsCount.Value, HasEvent.Value) = (one is null ? 0 : 1, one is not null);
            if (one != m_mostRelevantCommunityEventInstance)
            {
                m_mostRelevantCommunityEventInstance = one;
                EventName.Value = StringTable.GetString("LABEL_ALL_PLAYERS", StringTable.GetString(one?.Definition.NameID ?? Strings.NONE));
                m_viewCommunityEventInstance.Refresh(new ViewEventInstanceParameters(one));
            }
            HasBegun.Value = one is not { State: EventInstanceStates.Intro };
            StartText.Value = HasBegun ? "" : m_time.Write(Strings.LABEL_EVENTS_STARTS_IN, one!.StartTime - ServerTime.CurrentTime);
            yield return wait;
        }
    }
}
