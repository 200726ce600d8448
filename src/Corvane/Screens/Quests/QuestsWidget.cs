using Corvane.Input.Navigation;
using Corvane.Meta.Progress;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Quests;

/// <summary>The list of all quests over the home page. While it is open the camera looks past it at the kart.</summary>
public sealed class QuestsWidget : Component
{
    private const float SecondsAside = 0.35f;

    private readonly QuestStateView[] m_questEntries = [];
    private readonly Selectable m_collect = null!;
    private readonly Selectable m_owner = null!;
    private readonly Transform m_camera = null!;
    private readonly Vector3 m_cameraAside;
    private Vector3 m_cameraHome;
    private Routine? m_cameraMove;

    public Bindable<bool> IsOpen { get; } = new();

    /// <summary>There is a finished quest, the first of which can be collected.</summary>
    public Bindable<bool> CanCollect { get; } = new();

    public void Action_OnOpen()
    {
        IsOpen.Value = true;
        QXEventDispatch.GenerateEvent("OnQuestsExpanded");
        RefreshQuests(instant: true);
        MoveCamera(m_cameraAside);
        Select(CanCollect ? m_collect : m_questEntries[0].GetComponentInChildren<Selectable>());
    }

    public void Action_OnClose()
    {
        if (IsOpen)
        {
            IsOpen.Value = false;
            QXEventDispatch.GenerateEvent("OnQuestsRetracted");
            MoveCamera(m_cameraHome);
            Select(m_owner);
        }
    }

    public void Action_Collect() => Array.Find(m_questEntries, entry => entry.IsComplete).OrNull()?.CollectQuest();

    protected override void Awake() => m_cameraHome = m_camera.LocalPosition;

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest("OnQuestDataIngested", this);
        QXEventDispatch.RegisterInterest("OnGoToStore", this);
        QXEventDispatch.RegisterInterest("OnRequestQuestsWidgetClose", this);
        m_camera.LocalPosition = IsOpen ? m_cameraAside : m_cameraHome;
        RefreshQuests(instant: true);
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private static void Select(Selectable? control)
    {
        if (control.OrNull() is { IsActiveAndEnabled: true } found)
        {
            QXInputModule.Current.OrNull()?.SetSelectedSceneObjectWithMemory(found.SceneObject);
        }
    }

    private void Event_OnQuestDataIngested() => RefreshQuests(instant: !IsOpen);

    private void Event_OnGoToStore() => Action_OnClose();

    private void Event_OnRequestQuestsWidgetClose() => Action_OnClose();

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

    private void MoveCamera(Vector3 to)
    {
        StopRoutine(m_cameraMove);
        Vector3 from = m_camera.LocalPosition;
        m_cameraMove = StartRoutine(CurveSteps.Glide(SecondsAside, share => m_camera.LocalPosition = Vector3.Lerp(from, to, EaseUtilities.OutCubic(share))));
    }
}
