using Corvane.Backend.Player;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <summary>Hands out a box that came by itself, such as the one of a season, and opens it when the player goes on.</summary>
public sealed class AutoChestOpeningDialog : GuiPageContent<ChestInfoDialogParameters>
{
    private ChestOrigin m_origin;

    public Bindable<Sprite?> ChestIcon { get; } = new();

    public Bindable<string> ChestName { get; } = new("");

    /// <summary>Why there is a box.</summary>
    public Bindable<string> ClaimedText { get; } = new("");

    public void OpenChestIfPossible()
    {
        ParentPage.Close();
        if (ChestsManager.GetChest(m_origin) is { PredictedUnlockedCount: > 0 } or { PredictedStatus: ChestStatus.Unlocked })
        {
            BundleOpeningPage.Show(callback => ChestsManager.OpenChest(m_origin, callback));
        }
    }

    public override void OnBack() => OpenChestIfPossible();

    protected override void OnShow(ChestInfoDialogParameters parameters)
    {
        m_origin = parameters.ChestOrigin;
        ChestState? chest = ChestsManager.GetChest(m_origin);
        (ChestIcon.Value, ChestName.Value) = (chest?.ChestCategoryDefinition?.ChestClosedIcon, chest?.ChestCategoryDefinition?.Name ?? "");
        ClaimedText.Value = m_origin switch
        {
            ChestOrigin.LevelUpReward => StringTable.GetString(Strings.BODY_AUTO_OPEN_CHEST_LEVEL_UP_REWARD, PlayerDataManager.GetPlayerLevel()),
            ChestOrigin.Shop => StringTable.GetString(Strings.BODY_AUTO_OPEN_CHEST_SHOP),
            _ => StringTable.GetString(chest is { OpeningMessageId: var message and not 0 } && StringTable.StringExists(message) ? message : Strings.BODY_AUTO_OPEN_CHEST_DEFAULT),
        };
    }
}
