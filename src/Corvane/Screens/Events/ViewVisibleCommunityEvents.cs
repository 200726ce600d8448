using Corvane.Meta;
using Corvane.Meta.LiveEvents;
using Tarvo.Enums;

namespace Corvane.Screens.Events;

/// <summary>Shows the event that matters most of those on which all players work together, and keeps what they have reached fresh.</summary>
public sealed class ViewVisibleCommunityEvents : Component
{
    private readonly ViewCommunityEventInstance m_viewCommunityEventInstance = null!;
    private CommunityEventInstance? m_mostRelevantCommunityEventInstance;

    /// <summary>1 while there is such an event.</summary>
    public Bindable<int> VisibleCommunityEventsCount { get; } = new();

    protected override void OnEnable()
    {
        TimerManager.OnIntervalOneSecondEvent += Refresh;
        Refresh();
    }

    protected override void OnDisable()
    {
        TimerManager.OnIntervalOneSecondEvent -= Refresh;
        Track(null);
    }

    private void Refresh()
    {
        Track(EventManager.Instance.OrNull() is { } events
            ? EventManager.GetEventInstanceMostRelevant(events.GetEventInstances(EventGroup.CommunityChallenge), visibleOnly: true) as CommunityEventInstance : null);
        VisibleCommunityEventsCount.Value = m_mostRelevantCommunityEventInstance is null ? 0 : 1;
        m_viewCommunityEventInstance.Refresh(new ViewCommunityEventInstanceParameters(m_mostRelevantCommunityEventInstance));
    }

    /// <summary>The server is asked for the total of an event only while somebody looks at it.</summary>
    private void Track(CommunityEventInstance? instance)
    {
        if (instance != m_mostRelevantCommunityEventInstance)
        {
            m_mostRelevantCommunityEventInstance?.RemoveMetadataTracker(this);
            instance?.AddMetadataTracker(this);
            m_mostRelevantCommunityEventInstance = instance;
        }
    }
}
