using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Data.Store;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.Progress;
using Corvane.Screens.Rewards;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Quests;

/// <summary>Asks whether a quest shall be exchanged, and says when that is possible again.</summary>
public sealed class QuestRefreshDialog : GuiPageContent<QuestRefreshDialogParameters>
{
    private readonly ResourceView m_nonAdvertButtonCostView = null!;
    private QuestRefreshDialogParameters m_pageParams = null!;
    private ResourceAmount? m_cost;
    private bool m_isAsking;
    private int m_shownSeconds;

    public Bindable<Sprite?> QuestIcon { get; } = new();

    public Bindable<string> QuestName { get; } = new("");

    public Bindable<string> Description { get; } = new("");

    /// <summary>Nothing stands in the way.</summary>
    public Bindable<bool> CanReplace { get; } = new();

    public Bindable<bool> HasCost { get; } = new();

    public void Action_ConfirmDismiss()
    {
        if (!ResourceManager.CanAfford(m_cost))
        {
            FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString(Strings.BODY_CURRENCY_CANT_AFFORD), pushMessageToFront: true);
            return;
        }
        m_isAsking = true;
        GuiPage page = ParentPage;
        QuestsManager.DismissQuest(m_pageParams.Quest.Slot, hasWorked =>
        {
            m_isAsking = false;
            if (hasWorked)
            {
                page.OrNull()?.Close();
            }
            else
            {
                FeedbackMessageDispatcher.GenerateFailureFeedbackMessage();
            }
        });
    }

    protected override void OnShow(QuestRefreshDialogParameters parameters)
    {
        (m_pageParams, m_shownSeconds, m_isAsking) = (parameters, -1, false);
        QuestIcon.Value = parameters.Quest.Definition?.ProcessedUIMetaData.Sprites[0]?.Asset<Sprite>();
        QuestName.Value = parameters.Quest.Definition?.Name ?? "";
        Tarvo.Enums.Resources resource = 0;
        int amount = StoreBundleDefinition.Get(parameters.Quest.Definition?.RefreshCostBundle ?? 0)?.GetCost(out resource) ?? 0;
        m_cost = new ResourceAmount(resource, amount);
        m_nonAdvertButtonCostView.SetUp(m_cost);
        HasCost.Value = m_cost.Amount > 0;
        Update();
    }

    protected override void Update()
    {
        int seconds = (int)Math.Ceiling(QuestsManager.QuestDismissResetTimeRemaining.TotalSeconds);
        CanReplace.Value = seconds == 0 && !m_isAsking;
        if (seconds != m_shownSeconds)
        {
            m_shownSeconds = seconds;
            Description.Value = seconds > 0
                ? StringTable.GetString("BODY_QUEST_REPLACE_LATER", TimeFormatting.LocaliseDuration(TimeSpan.FromSeconds(seconds)))
                : StringTable.GetString("BODY_QUEST_REPLACE", Hours);
        }
    }

    private static int Hours => GlobalSettingsManager.TimeBetweenQuestRefreshesHours;
}
