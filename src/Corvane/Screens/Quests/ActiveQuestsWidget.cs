using System.Collections;
using Corvane.Backend.Player;
using Corvane.Data.Progress;
using Corvane.Localisation;
using Corvane.Meta.Progress;
using Corvane.Screens.Flow;
using Corvane.Ui.Feedback;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Quests;

/// <summary>The quests at a glance: some at a time, finished ones first, the others one after another. Whoever has none is told why.</summary>
public sealed class ActiveQuestsWidget : Component
{
    private readonly ViewLightweightQuestState[] m_questStateViews = [];
    private readonly CanvasGroup m_cycleFader = null!;
    private readonly float m_cycleAnimationTimeSeconds = 0.2f;
    private readonly float m_timeBetweenCycleSeconds = 3;

    /// <summary>How many of the quests that are not finished have had their turn.</summary>
    private int m_first;

    public Bindable<bool> PlayerHasQuestAccess { get; } = new();

    public Bindable<int> NumberComplete { get; } = new();

    /// <summary>Quests come with a level that the player has not reached. Without a server that level would not bring them.</summary>
    public Bindable<bool> IsLevelTooLow { get; } = new();

    public Bindable<bool> IsOffline { get; } = new();

    /// <summary>The level from which there are quests, in words.</summary>
    public Bindable<string> QuestsLater { get; } = new("");

    private static int RequiredPlayerLevelForQuests => FeatureRestrictionDefinition.Get(FeatureRestriction.Quest)?.MinPlayerLevel ?? 0;

    private static QuestState[] Quests => [.. QuestsManager.AllQuestSlots.Select(QuestsManager.GetQuest).OfType<QuestState>()];

    public void Action_SayWhyNot() => FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(
        IsOffline ? StringTable.GetString("TITLE_OFFLINE_MODE")
        : IsLevelTooLow ? StringTable.GetString("FEEDBACK_QUESTS_LATER", RequiredPlayerLevelForQuests)
        : StringTable.GetString("BODY_FEEDBACK_GENERAL_CHALLENGES_EMPTY"),
        pushMessageToFront: true);

    protected override void OnEnable()
    {
        QXEventDispatch.RegisterInterest("OnQuestDataIngested", this);
        PlayerXPManager.OnLevelUp += ShowForLevel;
        m_cycleFader.Alpha = 1;
        QuestsLater.Value = StringTable.GetString("LABEL_QUESTS_LATER", RequiredPlayerLevelForQuests);
        Show();
        StartRoutine(Cycle());
    }

    protected override void OnDisable()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        PlayerXPManager.OnLevelUp -= ShowForLevel;
    }

    private void Event_OnQuestDataIngested() => Show();

    /// <summary>Quests come with a level, which the player sees a while after the server has told of both.</summary>
    private void ShowForLevel(int before, int now) => Show();

    private IEnumerator Cycle()
    {
        while (true)
        {
            yield return new WaitForRealSeconds(m_timeBetweenCycleSeconds);
            if (Quests.Count(quest => quest.PredictedStatus is QuestStatus.Complete or QuestStatus.InProgress) > m_questStateViews.Length)
            {
                yield return Fade(isOut: true);
                m_first++;
                Show();
                yield return Fade(isOut: false);
            }
        }
    }

    private IEnumerator Fade(bool isOut) => CurveSteps.Glide(m_cycleAnimationTimeSeconds, share => m_cycleFader.Alpha = share, isBackwards: isOut);

    private void Show()
    {
        QuestState[] quests = Quests;
        NumberComplete.Value = quests.Count(quest => quest.PredictedStatus == QuestStatus.Complete);
        (IsOffline.Value, IsLevelTooLow.Value) = (AppFlow.Offline, !AppFlow.Offline && !QuestsManager.QuestsAreActive);
        PlayerHasQuestAccess.Value = !IsOffline && !IsLevelTooLow && quests.Length > 0;
        QuestState[] inProgress = [.. quests.Where(quest => quest.PredictedStatus == QuestStatus.InProgress)];
        int turn = inProgress.Length == 0 ? 0 : m_first % inProgress.Length;
        QuestState[] shown =
        [
            .. quests.Where(quest => quest.PredictedStatus == QuestStatus.Complete).Take(m_questStateViews.Length - Math.Min(1, inProgress.Length)),
            .. inProgress[turn..], .. inProgress[..turn],
            .. quests.Where(quest => quest.PredictedStatus == QuestStatus.Unlocking).OrderBy(quest => quest.RefreshTimeRemaining),
        ];
        for (int i = 0; i < m_questStateViews.Length; i++)
        {
            QuestState? quest = shown.ElementAtOrDefault(i);
            m_questStateViews[i].SetActive(quest is not null);
            if (quest is not null)
            {
                m_questStateViews[i].Refresh(new ViewQuestStateParameters(quest.Slot, quest));
            }
        }
    }
}
