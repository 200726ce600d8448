using System.Collections;
using Corvane.Backend;
using Corvane.Data.LiveEvents;
using Corvane.Localisation;
using Corvane.Meta.LiveEvents;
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
    private readonly ViewCommunityEventInstance m_community = null!;
    private readonly float m_cycleAnimationTimeSeconds = 0.2f;
    private readonly float m_timeBetweenCycleSeconds = 3;
    private EventInstance[] m_events = [];
    private EventInstance? m_event;
    private readonly RemainingTime m_time = new();

    /// <summary>When the event ends, or goes on with its next part, and how that is said.</summary>
    private (DateTime? Time, Strings Text) m_change;

    public Bindable<bool> HasEvent { get; } = new();

    public Bindable<string> EventName { get; } = new("");

    public Bindable<Sprite?> EventIcon { get; } = new();

    public Bindable<string> TimeLeft { get; } = new("");

    public Bindable<int> NumberOfRewards { get; } = new();

    public Bindable<bool> HasRewards { get; } = new();

    /// <summary>Celebrates what the event has brought, or leads to the page that tells all about it.</summary>
    public void Action_OnInteract()
    {
        if (m_event is { } shown && shown.HasRewardToClaim())
        {
            EventRewardDialog.Open(shown);
        }
        else
        {
            MenuSystem.Instance.MoveToPage(TransitionVisualVariant.CutoutHorizontal, MenuPageIdentifier.events_page);
        }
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
        if (!HasRewards && m_change.Time is { } change)
        {
            TimeLeft.Value = m_time.Write(m_change.Text, change - ServerTime.CurrentTime);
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
        EventDefinition? part = one?.GetActiveChildEventDefinition() ?? one?.Definition;
        EventName.Value = StringTable.GetString(part?.NameID ?? Strings.NONE);
        EventIcon.Value = part?.HeaderImage.OrNull() ?? one?.Definition.HeaderImage;
        NumberOfRewards.Value = one?.GetRewardNumberToClaim() ?? 0;
        HasRewards.Value = NumberOfRewards > 0;
        m_change = one?.NextPartTime is { } next ? (next, ViewEventInstance.NextPart) : (one?.EndTime, Strings.LABEL_EVENTS_ENDS_IN);
        m_community.Refresh(new ViewEventInstanceParameters(one));
        TimeLeft.Value = HasRewards ? StringTable.GetString("BUTTON_COLLECT") : "";
        Update();
    }
}
