using Corvane.Input.Navigation;
using Corvane.Meta.Platform;
using Corvane.Meta.Progress;
using Corvane.Screens.Chests;
using Corvane.Screens.Home;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Quests;

/// <summary>The list of all quests over the home page. While it is open the camera looks past it at the kart.</summary>
public sealed class QuestsWidget : Component
{
    private const float SecondsToGrow = 0.22f;
    private const float SecondsToShrink = 0.12f;

    /// <summary>The size of the panel at home, as a share of the list's.</summary>
    private const float Folded = 0.4f;

    private readonly QuestStateView[] m_questEntries = [];
    private readonly Selectable m_collect = null!;
    private readonly Selectable m_owner = null!;

    /// <summary>What grows and shrinks; none where the list is a part of its page, and always there.</summary>
    private readonly CanvasGroup? m_list;
    private readonly float m_staggerForPopulationInSeconds = 0.05f;
    private readonly QXAudioTypes m_missionActivate;
    private Routine? m_pop;

    public Bindable<bool> IsOpen { get; } = new();

    /// <summary>The list is open, or still on its way back into the panel that it has grown from.</summary>
    public Bindable<bool> IsSeen { get; } = new();

    /// <summary>There are finished quests.</summary>
    public Bindable<bool> CanCollect { get; } = new();

    public void Action_OnOpen()
    {
        (IsOpen.Value, IsSeen.Value) = (true, true);
        QXEventDispatch.GenerateEvent(EventNames.OnQuestsExpanded);
        RefreshQuests(instant: true);
        Grow();
        LookAside();
        Select(CanCollect ? m_collect : m_questEntries[0].GetComponentInChildren<Selectable>());
    }

    public void Action_OnClose()
    {
        if (IsOpen)
        {
            IsOpen.Value = false;
            ProcessManager.GetSystemSafe<ClientNotificationManager>()?.MarkCategorySeen(ClientNotificationCategory.NewMissions);
            QXEventDispatch.GenerateEvent(EventNames.OnQuestsRetracted);
            Shrink();
            LookAside();
            Select(m_owner);
        }
    }

    /// <summary>Opens what all finished quests have earned. The way back leads past the list.</summary>
    public void Action_Collect()
    {
        if (CanCollect)
        {
            BundleOpeningPage.Show(QuestsManager.CollectFinishedQuests, onClosed: CloseAtOnce);
        }
    }

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest(EventNames.OnQuestDataIngested, this);
        QXEventDispatch.RegisterInterest(EventNames.OnGoToStore, this);
        QXEventDispatch.RegisterInterest(EventNames.OnRequestQuestsWidgetClose, this);
        RefreshQuests(instant: true);
    }

    protected override void OnDisable()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        Rest();
    }

    private static void Select(Selectable? control)
    {
        if (control.OrNull() is { IsActiveAndEnabled: true } found)
        {
            QXInputModule.Current.OrNull()?.SetSelectedSceneObjectWithMemory(found.SceneObject);
        }
    }

    private void Event_OnQuestDataIngested() => RefreshQuests(instant: false);

    private void Event_OnGoToStore() => CloseAtOnce();

    private void Event_OnRequestQuestsWidgetClose() => CloseAtOnce();

    private void CloseAtOnce()
    {
        Action_OnClose();
        Rest();
    }

    /// <summary>The rows come one after the other, once the list has about its size.</summary>
    private void Grow()
    {
        StopRoutine(m_pop);
        m_pop = StartRoutine(CurveSteps.Glide(SecondsToGrow, Unfold));
        for (int i = 0; i < m_questEntries.Length; i++)
        {
            m_questEntries[i].StartAppearAnimation((SecondsToGrow / 2) + (i * m_staggerForPopulationInSeconds), m_missionActivate);
        }
    }

    /// <summary>Nothing moves while another page is in the place of home.</summary>
    private void Shrink()
    {
        if (!IsActiveAndEnabled)
        {
            Rest();
            return;
        }
        StopRoutine(m_pop);
        m_pop = StartRoutine(CurveSteps.Glide(SecondsToShrink, Unfold, Rest, isBackwards: true));
    }

    /// <summary>Leaves the list as it is when it has done moving.</summary>
    private void Rest()
    {
        StopRoutine(m_pop);
        Unfold(1);
        IsSeen.Value = IsOpen;
    }

    private void Unfold(float share)
    {
        if (m_list.OrNull() is { } list)
        {
            float eased = EaseUtilities.OutCubic(share);
            (list.Alpha, list.Transform.LocalScale) = (eased, new Vector3(float.Lerp(Folded, 1, eased)));
        }
    }

    private void RefreshQuests(bool instant)
    {
        for (int i = 0; i < m_questEntries.Length; i++)
        {
            QuestSlot slot = QuestsManager.AllQuestSlots[i];
            var quest = new ViewQuestStateParameters(slot, QuestsManager.GetQuest(slot));
            if (instant)
            {
                m_questEntries[i].Refresh(quest);
            }
            else
            {
                m_questEntries[i].Replace(quest);
            }
        }
        CanCollect.Value = QuestsManager.AllQuestSlots.Any(slot => QuestsManager.GetQuest(slot)?.PredictedStatus == QuestStatus.Complete);
    }

    private void LookAside() => GetComponentInParent<ScrollingHomeHubPage>(includeInactive: true).OrNull()?.Stage.LookAside(IsOpen);
}
