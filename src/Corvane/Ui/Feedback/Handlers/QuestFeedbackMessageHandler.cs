using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Meta.Progress;
using Tarvo.Enums;

namespace Corvane.Ui.Feedback;

/// <summary>Tells of new quests, and of those that races have brought on, as soon as toasts can be seen.</summary>
public sealed class QuestFeedbackMessageHandler : Component
{
    /// <summary>The player knows of new quests that were due by then: what was collected together comes back one after the other.</summary>
    private DateTime m_toldUntil;

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest(EventNames.OnQuestDataIngested, this);
        Event_OnQuestDataIngested();
    }

    protected override void OnDisable() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_OnQuestDataIngested()
    {
        if (QuestsManager.Instance.OrNull() is not { } quests || !QuestsManager.QuestsAreActive)
        {
            return;
        }
        bool areNew = false;
        foreach (QuestSlot slot in QuestsManager.AllQuestSlots)
        {
            if (quests.GetQuestStateChanges(slot) is { Active: true, Snapshot: { } before } changes)
            {
                areNew |= changes is { PreviousStatus: QuestStatus.Unlocking, Status: QuestStatus.InProgress } && before.UnlockTime > m_toldUntil;
                TellProgress(before, changes.ProgressDelta);
                changes.MarkAsInactive();
            }
        }
        if (areNew)
        {
            m_toldUntil = ServerTime.CurrentTime.AddMinutes(1);
            FeedbackMessageDispatcher.GenerateQuestRefreshedFeedbackMessage();
        }
    }

    private static void TellProgress(QuestState before, float delta)
    {
        if (delta > 0 && before.Definition is { } quest)
        {
            FeedbackMessageDispatcher.GenerateProgressFeedbackMessage(new ProgressFeedbackMessage(FeedbackMessageTypes.QuestProgress)
            {
                Title = before.Description,
                Icon = quest.ProcessedUIMetaData.Sprites[0]?.Asset<Sprite>(),
                Before = before.Progress,
                After = before.Progress + delta,
                Requirement = quest.Requirement,
            });
        }
    }
}
