using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Data.Progress;
using Corvane.Localisation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Quests;

/// <summary>What there is to do for a quest, and how far the player is; or how long until the next one comes.</summary>
public class ViewLightweightQuestState : ViewBase<ViewQuestStateParameters>
{
    private readonly UIMetaDataComponent m_uiMetaDataComponent = null!;
    private int m_shownSeconds = -1;

    public Bindable<string> QuestName { get; } = new("");

    public Bindable<string> QuestDescription { get; } = new("");

    public Bindable<float> NormalisedQuestProgress { get; } = new();

    public Bindable<string> QuestProgressString { get; } = new("");

    public Bindable<bool> IsComplete { get; } = new();

    /// <summary>The player is at work on it.</summary>
    public Bindable<bool> IsInProgress { get; } = new();

    /// <summary>The place is free until the next quest comes.</summary>
    public Bindable<bool> IsWaiting { get; } = new();

    public Bindable<string> QuestRefreshTimeRemaining { get; } = new("");

    public QuestSlot Slot { get; private set; }

    public QuestState? Quest { get; private set; }

    protected QuestDefinition? Definition => Quest?.Definition;

    protected override void OnSetup(ViewQuestStateParameters parameters)
    {
        (Slot, Quest, m_shownSeconds) = (parameters.Slot, parameters.Quest, -1);
        if (Definition is { } definition)
        {
            m_uiMetaDataComponent.Setup(definition.ProcessedUIMetaData);
        }
        (QuestName.Value, QuestDescription.Value) = (Definition?.Name ?? "", Quest?.Description ?? "");
        ShowProgress(Quest?.Status == QuestStatus.Complete ? Definition?.Requirement ?? 0 : Quest?.Progress ?? 0);     // what is done stays so, also if a new version asks for more
        Update();
    }

    protected override void Update()
    {
        QuestStatus status = Quest?.PredictedStatus ?? QuestStatus.Inactive;
        (IsComplete.Value, IsInProgress.Value, IsWaiting.Value) = (status == QuestStatus.Complete, status == QuestStatus.InProgress, status is QuestStatus.Unlocking or QuestStatus.Inactive);
        int seconds = IsWaiting ? Math.Max(1, (int)Math.Ceiling(Quest?.RefreshTimeRemaining.TotalSeconds ?? 0)) : -1;
        if (seconds != m_shownSeconds)
        {
            m_shownSeconds = seconds;
            QuestRefreshTimeRemaining.Value = StringTable.GetString("QUEST_NEXT_IN", TimeFormatting.LocaliseDuration(TimeSpan.FromSeconds(seconds)));
        }
    }

    private void ShowProgress(float progress)
    {
        int requirement = Math.Max(1, Definition?.Requirement ?? 1), done = (int)Math.Clamp(progress, 0, requirement);
        NormalisedQuestProgress.Value = Math.Clamp(progress / requirement, 0, 1);
        QuestProgressString.Value = StringTable.GetString(Strings.LABEL_X_OF_Y, done, requirement);
    }
}
