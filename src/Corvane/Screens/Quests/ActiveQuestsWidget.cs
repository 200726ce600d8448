using System.Collections;
using Corvane.Backend.Player;
using Corvane.Meta.Progress;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Quests;

/// <summary>The quests at a glance beside something else: one after the other, until one of them can be collected.</summary>
public sealed class ActiveQuestsWidget : Component
{
    private readonly float m_cycleOutAnimationTimeSeconds = 0.2f;
    private readonly float m_cycleinAnimationTimeSeconds = 0.2f;
    private readonly float m_timeBetweenCycleSeconds = 3;
    private readonly ViewLightweightQuestState m_questStateView = null!;
    private readonly CanvasGroup m_cycleFader = null!;

    /// <summary>The place of the quest whose turn it is.</summary>
    private int m_currentQuestSlotIndex;

    public Bindable<QuestWidgetState> CurrentState { get; } = new();

    public Bindable<bool> IsDisabled { get; } = new();

    public Bindable<bool> CanCollect { get; } = new();

    protected override void OnEnable()
    {
        m_cycleFader.Alpha = 0;
        StartRoutine(ProcessQuestsAndAlterVisuals());
    }

    private IEnumerator ProcessQuestsAndAlterVisuals()
    {
        (WaitForRealSeconds turn, WaitForRealSeconds rest) = (new(m_timeBetweenCycleSeconds), new(1));
        while (true)
        {
            QuestState? quest = ProcessQuestStates();
            if (CurrentState != QuestWidgetState.Active)
            {
                m_cycleFader.Alpha = 1;
                yield return rest;
                continue;
            }
            yield return CurveSteps.Glide(m_cycleOutAnimationTimeSeconds * m_cycleFader.Alpha, share => m_cycleFader.Alpha = share, isBackwards: true);
            m_questStateView.Refresh(new ViewQuestStateParameters(quest!.Slot, quest));
            yield return CurveSteps.Glide(m_cycleinAnimationTimeSeconds, share => m_cycleFader.Alpha = share);
            yield return turn;
            m_currentQuestSlotIndex++;
        }
    }

    /// <summary>The next quest in turn, if any has one.</summary>
    private QuestState? ProcessQuestStates()
    {
        QuestState[] quests = QuestsManager.QuestsAreActive ? [.. QuestsManager.AllQuestSlots.Select(QuestsManager.GetQuest).OfType<QuestState>()] : [];
        CurrentState.Value = Array.Exists(quests, quest => quest.PredictedStatus == QuestStatus.Complete) ? QuestWidgetState.CallToAction
            : quests.Length > 0 ? QuestWidgetState.Active
            : QuestWidgetState.Disabled;
        (IsDisabled.Value, CanCollect.Value) = (CurrentState == QuestWidgetState.Disabled, CurrentState == QuestWidgetState.CallToAction);
        return quests.Length > 0 ? quests[m_currentQuestSlotIndex % quests.Length] : null;
    }
}
