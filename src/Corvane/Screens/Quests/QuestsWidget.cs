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
    private readonly QuestStateView[] m_questEntries = [];
    private readonly Selectable m_collect = null!;
    private readonly Selectable m_owner = null!;

    public Bindable<bool> IsOpen { get; } = new();

    /// <summary>There are finished quests.</summary>
    public Bindable<bool> CanCollect { get; } = new();

    public void Action_OnOpen()
    {
        IsOpen.Value = true;
        QXEventDispatch.GenerateEvent("OnQuestsExpanded");
        RefreshQuests(instant: true);
        LookAside();
        Select(CanCollect ? m_collect : m_questEntries[0].GetComponentInChildren<Selectable>());
    }

    public void Action_OnClose()
    {
        if (IsOpen)
        {
            IsOpen.Value = false;
            ProcessManager.GetSystemSafe<ClientNotificationManager>()?.MarkCategorySeen(ClientNotificationCategory.NewMissions);
            QXEventDispatch.GenerateEvent("OnQuestsRetracted");
            LookAside();
            Select(m_owner);
        }
    }

    /// <summary>Opens what all finished quests have earned. The way back leads past the list.</summary>
    public void Action_Collect()
    {
        if (CanCollect)
        {
            BundleOpeningPage.Show(QuestsManager.CollectFinishedQuests, onClosed: Action_OnClose);
        }
    }

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest("OnQuestDataIngested", this);
        QXEventDispatch.RegisterInterest("OnGoToStore", this);
        QXEventDispatch.RegisterInterest("OnRequestQuestsWidgetClose", this);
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

    private void Event_OnQuestDataIngested() => RefreshQuests(instant: false);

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

    private void LookAside() => GetComponentInParent<ScrollingHomeHubPage>(includeInactive: true).OrNull()?.Stage.LookAside(IsOpen);
}
