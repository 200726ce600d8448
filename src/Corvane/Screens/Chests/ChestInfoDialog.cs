using Corvane.Backend.Player;
using Corvane.Meta.Economy;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <summary>Tells what is in a box and how long it takes, and starts its clock, or opens it.</summary>
public sealed class ChestInfoDialog : GuiPageContent<ChestInfoDialogParameters>
{
    private readonly ChestTypeStateView m_chestInfo = null!;

    public void Action_StartUnlockingChest() => ChestsManager.UnlockChest(m_chestInfo.ChestSlot, hasWorked =>
    {
        if (hasWorked)
        {
            ParentPage.Close();
        }
        else
        {
            FeedbackMessageDispatcher.GenerateFailureFeedbackMessage();
        }
    });

    public void Action_OpenChest() => OpenWith(answer => ChestsManager.OpenChest(m_chestInfo.ChestSlot, answer));

    /// <summary>Pays for the time that is left.</summary>
    public void Action_FinishUnlockingChest()
    {
        ResourceAmount? cost = m_chestInfo.EarlyUnlockCost;
        StoreManager.AttemptTransaction(cost, () => OpenWith(answer => ChestsManager.FinishUnlockingChest(m_chestInfo.ChestSlot, cost!, answer)));
    }

    protected override void OnShow(ChestInfoDialogParameters parameters) => m_chestInfo.SetUp(parameters.ChestOrigin);

    private void OpenWith(Action<Action<ContentReceived?>> request)
    {
        ParentPage.Close();
        BundleOpeningPage.Show(request);
    }
}
