using Corvane.Backend.Player;
using Corvane.Data.PowerUps;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.Roster;
using Corvane.Screens.Rewards;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The page of a power-up: what it does, what the next level adds, and the way there.</summary>
public sealed class UpgradeGlimletDialog : GuiPageContent<UpgradeGlimletDialogParameters>
{
    private readonly ViewGlimletState m_viewGlimletState = null!;
    private readonly GlimletGrowth m_growth = null!;
    private readonly GarageStage m_stage = null!;
    private readonly ResourceView m_costView = null!;
    private Glimlet m_glimlet;
    private bool m_isUpgrading;

    public Bindable<string> GlimletName { get; } = new("");

    /// <summary>The cards for the next level are there, and nothing is under way.</summary>
    public Bindable<bool> CanUpgrade { get; } = new();

    public Bindable<string> UpgradeLabel { get; } = new("");

    /// <summary>The next level has a price, unlike the first two, which come with their cards.</summary>
    public Bindable<bool> HasCost { get; } = new();

    /// <summary>Pays for the next level.</summary>
    public void Action_Upgrade()
    {
        if (CanUpgrade && GlimletManager.GetUpgradeCost(m_glimlet) is { } cost)
        {
            StoreManager.AttemptTransaction(cost, () => Upgrade(cost));
        }
    }

    protected override void OnShow(UpgradeGlimletDialogParameters parameters)
    {
        m_glimlet = parameters.Glimlet;
        m_stage.Show(m_glimlet);
        m_stage.MakeRoomForFilm(GlimletDefinition.Get(m_glimlet)!.AbilityVideo != null);
        Refresh();
        AtHide(EndCelebration);
    }

    /// <summary>The page rests beneath until the player has seen what the new level brings.</summary>
    private void Upgrade(ResourceAmount cost)
    {
        m_isUpgrading = true;
        CanUpgrade.Value = false;
        ParentPage.SetCovered(true);
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.power_up_upgrade, new UpgradeGlimletCompleteOverlayParameters(m_glimlet, GlimletManager.GetGlimletState(m_glimlet).Glimlet.Level, EndCelebration));
        GlimletManager.Instance!.UpgradeGlimlet(m_glimlet, cost, OnUpgraded);
    }

    /// <summary>The answer may come when the page has gone.</summary>
    private void OnUpgraded(bool isDone)
    {
        if (!isDone)
        {
            FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString("LABEL_CHOICE_NOT_SAVED"), pushMessageToFront: true);
        }
        if (this != null && IsActiveAndEnabled)
        {
            Refresh();
        }
    }

    private void EndCelebration()
    {
        if (m_isUpgrading)
        {
            m_isUpgrading = false;
            OverlaySystem.Instance.HidePage(OverlayPageIdentifier.power_up_upgrade);
            Refresh();
            ParentPage.SetCovered(false);
        }
    }

    private void Refresh()
    {
        GlimletState state = GlimletManager.GetGlimletState(m_glimlet);
        m_viewGlimletState.Refresh(new ViewGlimletDefinitionParameters(m_glimlet));
        m_growth.Show(state, state.Glimlet.Level);
        GlimletName.Value = GlimletDefinition.Get(m_glimlet)!.Name;
        CanUpgrade.Value = state.IsUpgradable && !m_isUpgrading && !GlimletManager.Instance!.GlimletUpgradeInProgress;
        ResourceAmount? cost = state.IsMaxLevel ? null : GlimletManager.GetUpgradeCost(m_glimlet);
        UpgradeLabel.Value = StringTable.GetString(state.IsLocked ? "LABEL_WON_IN_BOXES" : cost is null ? nameof(Strings.LABEL_MAX) : "BUTTON_UPGRADE");
        HasCost.Value = cost?.Amount > 0;
        m_costView.SetUp(cost);
    }
}
