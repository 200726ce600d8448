using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.Progress;
using Corvane.Screens.Chests;
using Corvane.Screens.Rewards;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Store;

/// <summary>Asks before the player pays, and shows what is left afterwards. What cannot be paid cannot be had here.</summary>
public sealed class ConfirmPurchaseDialog : GuiPageContent<ConfirmPurchaseDialogParameters>
{
    private readonly StoreBundleDefinitionView m_storeBundleView = null!;
    private readonly ChestTypeDefinitionView m_chestDefinitionView = null!;
    private readonly ResourceView m_costView = null!;
    private readonly Selectable m_notNow = null!;
    private bool m_isAgain;

    /// <summary>The player's league when the offer was shown.</summary>
    private Tiers m_league;

    public Bindable<string> Prompt { get; } = new("");

    /// <summary>It costs something.</summary>
    public Bindable<bool> HasCost { get; } = new();

    /// <summary>How much the player has, and how much is left.</summary>
    public Bindable<string> Before { get; } = new("");

    public Bindable<string> After { get; } = new("");

    /// <summary>What the player lacks; empty when it can pay.</summary>
    public Bindable<string> Missing { get; } = new("");

    public Bindable<bool> CanPay { get; } = new();

    protected internal override Selectable? FirstSelected => m_isAgain ? m_notNow : base.FirstSelected;

    public void ConfirmPurchase()
    {
        GuiPage page = ParentPage;
        m_storeBundleView.PurchaseBundle(1, () => page.OrNull()?.Close());
    }

    protected override void OnShow(ConfirmPurchaseDialogParameters parameters)
    {
        (m_isAgain, m_league) = (parameters.IsAgain, TiersManager.CurrentTier);
        m_storeBundleView.SetUp(parameters.StoreBundleID, parameters.EventEnrolmentState);
        if (m_storeBundleView.Definition is not { IsIAP: false } bundle)
        {
            m_storeBundleView.PurchaseBundle(1);
            ParentPage.Close();
            return;
        }
        ResourceAmount cost = StoreManager.GetResourceAmountCost(bundle);
        int owned = PlayerStateManager.Instance!.LocalPlayerState.GetResourceAmount(cost.Type), left = owned - cost.Amount;
        m_costView.SetUp(cost);
        m_chestDefinitionView.SetUp(bundle.Chest, showOpenVisuals: false);
        (HasCost.Value, CanPay.Value) = (cost.Amount > 0, left >= 0);
        Prompt.Value = HasCost ? StringTable.GetString("LABEL_STORE_PROMPT", cost.Label) : bundle.Name;
        (Before.Value, After.Value) = (Number(owned), Number(Math.Max(0, left)));
        Missing.Value = CanPay ? "" : StringTable.GetString("LABEL_STORE_MISSING", new ResourceAmount(cost.Type, -left).Label);
    }

    /// <summary>While the player thinks about an offer, its event may end, or a race bring a league in which it holds more.</summary>
    protected override void Update()
    {
        if (m_storeBundleView.Purchasing)
        {
            return;
        }
        if (m_storeBundleView.HasExpired)
        {
            ParentPage.Close();
        }
        else if (m_league != TiersManager.CurrentTier)
        {
            OnShow(ParentPage.PageParameters);
        }
    }

    private static string Number(int number) => number.ToString("n0", CultureInfo.CurrentCulture);
}
