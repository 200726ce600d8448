using System.Globalization;
using Corvane.Meta.Economy;
using Corvane.Meta.Progress;
using Corvane.Screens.Chests;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Developer;

/// <summary>For developers: asks the server for favours with quests and boxes, and tells what it said. The game's own server does none, since friends can reach it.</summary>
public sealed class DebugRequestsDialog : GuiPageContent
{
    private readonly DebugIntValueView m_placeView = null!;
    private int m_place;
    private int m_answers;

    public Bindable<string> Answer { get; } = new("");

    private QuestSlot Quest => QuestsManager.AllQuestSlots[m_place];

    private ChestOrigin Box => ChestsManager.AllVictoryChestSlots[m_place];

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        m_placeView.SetUp("Place of quest or box", () => m_place + 1, place => m_place = place - 1, 1, Math.Min(QuestsManager.AllQuestSlots.Count, ChestsManager.AllVictoryChestSlots.Count), 1);
    }

    public void Action_CompleteQuest() => QuestsManager.DebugCompleteQuest(Quest, Tell("Finish the quest"));

    public void Action_CollectQuest() => QuestsManager.DebugCollectQuest(Quest, Tell("Collect the quest"));

    public void Action_UnlockQuest() => QuestsManager.DebugUnlockQuest(Quest, Tell("Next quest soon"));

    public void Action_DismissQuest() => QuestsManager.DebugDismissQuest(Quest, Tell("Exchange the quest"));

    public void Action_ProgressQuest() => QuestsManager.DebugProgressQuest(Quest, 1, Tell("One step of the quest"));

    public void Action_AddChest() => ChestsManager.DebugAddChest(Box, Tell("Add a box"));

    public void Action_ForceOpenChest() => ChestsManager.DebugForceOpenChest(Box, content =>
    {
        Tell("Open the box now")(content is not null);
        if (content is not null && IsAlive(this))
        {
            ParentPage.Close();
            BundleOpeningPage.Show(take => take(content));
        }
    });

    /// <summary>Answers are counted, so that one that is like the one before is seen to come.</summary>
    private Action<bool> Tell(string what) => isDone => Answer.Value = string.Create(CultureInfo.InvariantCulture, $"{++m_answers}. {what}: {(isDone ? "done" : "refused")}");
}
