using System.Collections;
using Corvane.Backend.Player;
using Corvane.Data.Progress;
using Corvane.Localisation;
using Corvane.Meta.LiveEvents;
using Corvane.Meta.Progress;
using Corvane.Screens.Events;
using Corvane.Screens.Flow;
using Corvane.Screens.Quests;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>One frame for all that there is to do: quests and running events by turns, until something can be collected.</summary>
public sealed class ActiveQuestsAndEventsWidget : Component
{
    private readonly float m_cycleOutAnimationTimeSeconds = 0.2f;
    private readonly float m_cycleinAnimationTimeSeconds = 0.2f;
    private readonly float m_timeBetweenCycleSeconds = 3;
    private readonly ViewLightweightQuestState m_questStateView = null!;
    private readonly SceneObject m_questCTAView = null!;
    private readonly ViewEventInstance m_eventView = null!;
    private readonly SceneObject m_eventCTAView = null!;

    /// <summary>Tells why the player has no quests.</summary>
    private readonly SceneObject m_disabledNoQuests = null!;
    private readonly CanvasGroup m_cycleFader = null!;

    /// <summary>Opens the list of quests.</summary>
    private readonly EngineEvent m_onActiveInteraction = new();
    private EventInstance[] m_currentVisualEventInstances = [];
    private QuestState[] m_quests = [];
    private Turn m_shown;

    /// <summary>The quest and the event that had the latest turns.</summary>
    private QuestSlot m_currentQuestSlot;
    private EventInstance? m_currentEvent;

    public Bindable<QuestAndEventState> CurrentState { get; } = new(QuestAndEventState.Initialised);

    /// <summary>How many finished quests and rewards of events wait.</summary>
    public Bindable<int> NumberToCollect { get; } = new();

    /// <summary>An event has its turn, not a quest.</summary>
    public Bindable<bool> ShowsEvent { get; } = new();

    public Bindable<int> RequiredPlayerLevelForQuests { get; } = new();

    public Bindable<bool> PlayerHasQuestAccess { get; } = new();

    public Bindable<bool> IsOffline { get; } = new();

    /// <summary>Leads to what is shown, or tells why there is nothing.</summary>
    public void Action_OnInteract()
    {
        if (m_shown.Event is { } shown)
        {
            OpenEvent(shown);
        }
        else if (IsOffline)
        {
            Action_OnOfflineClick();
        }
        else if (PlayerHasQuestAccess)
        {
            m_onActiveInteraction.Invoke();
        }
        else
        {
            Tell(StringTable.GetString("FEEDBACK_QUESTS_LATER", RequiredPlayerLevelForQuests.Value));
        }
    }

    public void Action_OnOfflineClick() => Tell(StringTable.GetString(Strings.BODY_ALLIANCE_REQUIRES_CONNECTION));

    protected override void OnEnable()
    {
        m_cycleFader.Alpha = 0;
        m_shown = default;
        RequiredPlayerLevelForQuests.Value = FeatureRestrictionDefinition.Get(FeatureRestriction.Quest)?.MinPlayerLevel ?? 0;
        StartRoutine(Cycle());
    }

    protected override void OnDisable() => m_cycleFader.Alpha = 0;

    private static void Tell(string text) => FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(text, pushMessageToFront: true);

    /// <summary>Celebrates what the event has brought, or leads to the page that tells all about it.</summary>
    private static void OpenEvent(EventInstance shown)
    {
        if (shown.HasRewardToClaim())
        {
            EventRewardDialog.Open(shown);
        }
        else
        {
            MenuSystem.Instance.MoveToPage(TransitionVisualVariant.CutoutHorizontal, MenuPageIdentifier.events_page);
        }
    }

    private static T? After<T>(T[] all, Predicate<T> isCurrent) where T : class => all.Length == 0 ? null : all[(Array.FindIndex(all, isCurrent) + 1) % all.Length];

    private IEnumerator Cycle()
    {
        for (var wait = new WaitForRealSeconds(m_timeBetweenCycleSeconds); ;)
        {
            QuestAndEventState state = ProcessWidgetState();
            Turn next = GetNext(state);
            bool isOther = next != m_shown;
            if (isOther)
            {
                yield return CurveSteps.Glide(m_cycleOutAnimationTimeSeconds * m_cycleFader.Alpha, share => m_cycleFader.Alpha = share, isBackwards: true);
            }
            CurrentState.Value = state;
            Show(next);                                                     // what stays may be further on
            if (isOther)
            {
                yield return CurveSteps.Glide(m_cycleinAnimationTimeSeconds, share => m_cycleFader.Alpha = share);
            }
            yield return wait;
        }
    }

    private QuestAndEventState ProcessWidgetState()
    {
        (IsOffline.Value, PlayerHasQuestAccess.Value) = (AppFlow.Offline, !AppFlow.Offline && QuestsManager.QuestsAreActive);
        m_currentVisualEventInstances = IsOffline || EventManager.Instance.OrNull() is not { } manager
            ? []
            : [.. manager.GetEventInstances().Where(one => one is { IsVisible: true, State: EventInstanceStates.Running })];
        m_quests = PlayerHasQuestAccess ? [.. QuestsManager.AllQuestSlots.Select(QuestsManager.GetQuest).OfType<QuestState>()] : [];
        int finished = m_quests.Count(quest => quest.PredictedStatus == QuestStatus.Complete), rewards = m_currentVisualEventInstances.Sum(one => one.GetRewardNumberToClaim());
        NumberToCollect.Value = finished + rewards;
        return (m_currentVisualEventInstances.Length > 0, Array.Exists(m_quests, quest => quest.Status != QuestStatus.Unlocking)) switch
        {
            _ when IsOffline => QuestAndEventState.DisabledOffline,
            _ when rewards > 0 => QuestAndEventState.CTAEvents,
            _ when finished > 0 => QuestAndEventState.CTAQuests,
            (true, true) => QuestAndEventState.QuestsAndEventsActive,
            (true, false) => QuestAndEventState.DisabledQuestsWithEvents,
            (false, true) => QuestAndEventState.QuestsOnly,
            _ => QuestAndEventState.DisabledNoQuestsOrEvents,
        };
    }

    private Turn GetNext(QuestAndEventState state) => state switch
    {
        QuestAndEventState.CTAEvents => new Turn(m_eventCTAView, Event: Array.Find(m_currentVisualEventInstances, one => one.HasRewardToClaim())),
        QuestAndEventState.CTAQuests => new Turn(m_questCTAView),
        QuestAndEventState.QuestsOnly => GetNextQuest(),
        QuestAndEventState.QuestsAndEventsActive => m_shown.Event is null ? GetNextEvent() : GetNextQuest(),
        QuestAndEventState.DisabledQuestsWithEvents when m_shown.Event is null => GetNextEvent(),
        _ when PlayerHasQuestAccess => new Turn(m_questStateView.SceneObject, QuestsManager.GetNextRefreshingQuest(includeExpiredQuests: true)?.Slot ?? QuestsManager.AllQuestSlots[0]),
        _ => new Turn(m_disabledNoQuests),
    };

    private Turn GetNextQuest() => new(m_questStateView.SceneObject, After([.. m_quests.Where(quest => quest.Status != QuestStatus.Unlocking)], quest => quest.Slot == m_currentQuestSlot)!.Slot);

    private Turn GetNextEvent() => new(m_eventView.SceneObject, Event: After(m_currentVisualEventInstances, one => one == m_currentEvent));

    private void Show(Turn next)
    {
        m_shown = next;
        if (next.Event is { } one)
        {
            m_currentEvent = one;
            m_eventView.Refresh(new ViewEventInstanceParameters(one));
        }
        else if (next.Quest != 0)
        {
            m_currentQuestSlot = next.Quest;
            m_questStateView.Refresh(new ViewQuestStateParameters(next.Quest, QuestsManager.GetQuest(next.Quest)));
        }
        ShowsEvent.Value = next.Event is not null;
        foreach (SceneObject view in (SceneObject[])[m_questStateView.SceneObject, m_questCTAView, m_eventView.SceneObject, m_eventCTAView, m_disabledNoQuests])
        {
            view.SetActive(view == next.View);
        }
    }

    /// <summary>What has the frame for itself for a while.</summary>
    private readonly record struct Turn(SceneObject View, QuestSlot Quest = 0, EventInstance? Event = null);
}
