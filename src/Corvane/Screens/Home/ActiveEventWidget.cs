using Corvane.Backend;
using Corvane.Localisation;
using Corvane.Meta.LiveEvents;
using Corvane.Screens.Flow;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>The event that runs: its name, how long it lasts, and whether there is something to collect.</summary>
public sealed class ActiveEventWidget : Component
{
    private EventInstance? m_event;
    private int m_shownMinutes;

    public Bindable<bool> HasEvent { get; } = new();

    public Bindable<string> EventName { get; } = new("");

    public Bindable<Sprite?> EventIcon { get; } = new();

    public Bindable<string> TimeLeft { get; } = new("");

    public Bindable<int> NumberOfRewards { get; } = new();

    protected override void OnEnable()
    {
        EventManager.OnGameEventsListUpdated += Show;
        QXEventDispatch.RegisterInterest("PlayerStateIngestUpdateComplete", this);
        Show();
    }

    protected override void OnDisable()
    {
        EventManager.OnGameEventsListUpdated -= Show;
        QXEventDispatch.UnregisterAllInterests(this);
    }

    protected override void Update()
    {
        int minutes = (int)((m_event?.EndTime - ServerTime.CurrentTime)?.TotalMinutes ?? 0);
        if (minutes != m_shownMinutes)
        {
            m_shownMinutes = minutes;
            TimeLeft.Value = StringTable.GetString(Strings.LABEL_EVENTS_ENDS_IN, TimeFormatting.LocaliseDuration(TimeSpan.FromMinutes(minutes)));
        }
    }

    /// <summary>A new level may open an event, a race may earn something in it.</summary>
    private void Event_PlayerStateIngestUpdateComplete() => Show();

    private void Show()
    {
        m_event = AppFlow.Offline || EventManager.Instance.OrNull() is not { } manager
            ? null
            : EventManager.GetEventInstanceMostRelevant(manager.GetEventInstances().Where(one => one.State == EventInstanceStates.Running), visibleOnly: true);
        HasEvent.Value = m_event is not null;
        EventName.Value = StringTable.GetString(m_event?.Definition.NameID ?? Strings.NONE);
        EventIcon.Value = m_event?.Definition.HeaderImage;
        NumberOfRewards.Value = m_event?.GetRewardNumberToClaim() ?? 0;
        m_shownMinutes = -1;
        Update();
    }
}
