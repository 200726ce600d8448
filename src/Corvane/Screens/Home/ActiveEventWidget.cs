using System.Collections;
using Corvane.Backend;
using Corvane.Localisation;
using Corvane.Meta.LiveEvents;
using Corvane.Screens.Chests;
using Corvane.Screens.Events;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>The events that run, by turns: what each is called, and how long it lasts. Those in which there is something to collect leave the others no turn.</summary>
public sealed class ActiveEventWidget : Component
{
    private readonly CanvasGroup m_cycleFader = null!;
    private readonly ToggleToolTip m_toolTip = null!;
    private readonly float m_cycleAnimationTimeSeconds = 0.2f;
    private readonly float m_timeBetweenCycleSeconds = 3;
    private EventInstance[] m_events = [];
    private EventInstance? m_event;
    private int m_shownMinutes;

    public Bindable<bool> HasEvent { get; } = new();

    public Bindable<string> EventName { get; } = new("");

    public Bindable<Sprite?> EventIcon { get; } = new();

    public Bindable<string> TimeLeft { get; } = new("");

    public Bindable<int> NumberOfRewards { get; } = new();

    public Bindable<bool> HasRewards { get; } = new();

    /// <summary>Opens what the event has brought, or tells what it is about and how far the player is.</summary>
    public void Action_OnInteract()
    {
        if (m_event is not { } shown)
        {
            return;
        }
        if (shown.HasRewardToClaim())
        {
            BundleOpeningPage.Show(answer => shown.ClaimAllRewards(answer));
            return;
        }
        if (shown is { IsPayToEnrol: true, IsEnrolledOnServer: false, State: EventInstanceStates.Running })
        {
            DialogSystem.Instance.ShowPage(DialogPageIdentifier.event_entry, new EventEntryDialogParameters(shown));
            return;
        }
        string progress = shown.Target > 0 ? "\n" + StringTable.GetString(Strings.LABEL_X_OF_Y, shown.Score, shown.Target) : "";
        (m_toolTip.Parameters.BakedHeaderString, m_toolTip.Parameters.BakedMessageString) = (EventName, StringTable.GetString(shown.Definition.DescriptionID) + progress);
        m_toolTip.Deploy();
    }

    protected override void OnEnable()
    {
        EventManager.OnGameEventsListUpdated += Look;
        QXEventDispatch.RegisterInterest("PlayerStateIngestUpdateComplete", this);
        m_cycleFader.Alpha = 1;
        Look();
        StartRoutine(Cycle());
    }

    protected override void OnDisable()
    {
        EventManager.OnGameEventsListUpdated -= Look;
        QXEventDispatch.UnregisterAllInterests(this);
    }

    protected override void Update()
    {
        int minutes = Math.Max(0, (int)((m_event?.EndTime - ServerTime.CurrentTime)?.TotalMinutes ?? 0));
        if (minutes != m_shownMinutes)
        {
            m_shownMinutes = minutes;
            TimeLeft.Value = HasRewards
                ? StringTable.GetString("BUTTON_COLLECT")
                : StringTable.GetString(Strings.LABEL_EVENTS_ENDS_IN, TimeFormatting.LocaliseDuration(TimeSpan.FromMinutes(minutes)));
        }
    }

    /// <summary>A new level may open an event, a race may earn something in it.</summary>
    private void Event_PlayerStateIngestUpdateComplete() => Look();

    private IEnumerator Cycle()
    {
        for (var wait = new WaitForRealSeconds(m_timeBetweenCycleSeconds); ;)
        {
            yield return wait;
            if (m_events.Length > 1)
            {
                yield return Fade(isOut: true);
                Show(m_events.Length == 0 ? null : m_events[(Array.IndexOf(m_events, m_event) + 1) % m_events.Length]);
                yield return Fade(isOut: false);
            }
        }
    }

    private IEnumerator Fade(bool isOut) => CurveSteps.Glide(m_cycleAnimationTimeSeconds, share => m_cycleFader.Alpha = share, isBackwards: isOut);

    private void Look()
    {
        // what an event has brought can be collected for a while after its end
        EventInstance[] running = AppFlow.Offline || EventManager.Instance.OrNull() is not { } manager
            ? []
            : [.. manager.GetEventInstances().Where(one => one.IsVisible && (one.State == EventInstanceStates.Running || one.HasRewardToClaim()))];
        m_events = Array.Exists(running, one => one.HasRewardToClaim()) ? Array.FindAll(running, one => one.HasRewardToClaim()) : running;
        Show(Array.IndexOf(m_events, m_event) >= 0 ? m_event : EventManager.GetEventInstanceMostRelevant(m_events, visibleOnly: true));
    }

    private void Show(EventInstance? one)
    {
        m_event = one;
        HasEvent.Value = one is not null;
        EventName.Value = StringTable.GetString(one?.Definition.NameID ?? Strings.NONE);
        EventIcon.Value = one?.Definition.HeaderImage;
        NumberOfRewards.Value = one?.GetRewardNumberToClaim() ?? 0;
        HasRewards.Value = NumberOfRewards > 0;
        m_shownMinutes = -1;
        Update();
    }
}
