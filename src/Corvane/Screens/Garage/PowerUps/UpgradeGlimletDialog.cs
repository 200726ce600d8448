using System.Collections;
using Corvane.Backend.Player;
using Corvane.Data.PowerUps;
using Corvane.Data.Rewards;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.Roster;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The page of a power-up: what it does, what the next level adds, and the way there.</summary>
public sealed class UpgradeGlimletDialog : GuiPageContent<UpgradeGlimletDialogParameters>
{
    private const float FeastSeconds = 0.9f;

    private readonly ViewGlimletState m_viewGlimletState = null!;
    private readonly ViewGlimletFigure[] m_figures = [];
    private readonly GarageStage m_stage = null!;
    private readonly QXPop m_levelPop = null!;
    private IReadOnlyList<GlimletFigure> m_shownFigures = [];
    private Glimlet m_glimlet;
    private Routine? m_feast;

    public Bindable<string> GlimletName { get; } = new("");

    public Bindable<bool> HasNextLevel { get; } = new();

    public Bindable<int> NextLevel { get; } = new();

    /// <summary>The cards for the next level are there, and nothing is under way.</summary>
    public Bindable<bool> CanUpgrade { get; } = new();

    public Bindable<string> UpgradeLabel { get; } = new("");

    /// <summary>The next level has a price, unlike the first one, which only comes with a card.</summary>
    public Bindable<bool> HasCost { get; } = new();

    public Bindable<Sprite?> CostIcon { get; } = new();

    /// <summary>The new level is celebrated.</summary>
    public Bindable<bool> IsFeast { get; } = new();

    /// <summary>Pays for the next level.</summary>
    public void Action_Upgrade()
    {
        if (CanUpgrade && GlimletManager.GetUpgradeCost(m_glimlet) is { } cost)
        {
            StoreManager.AttemptTransaction(cost, () =>
            {
                CanUpgrade.Value = false;
                GlimletManager.Instance!.UpgradeGlimlet(m_glimlet, cost, OnUpgraded);
            });
        }
    }

    public override void OnHide(GuiPageParameters? parameters, UISystemClosureReason reason)
    {
        IsFeast.Value = false;
        base.OnHide(parameters, reason);
    }

    protected override void OnShow(UpgradeGlimletDialogParameters parameters)
    {
        m_glimlet = parameters.Glimlet;
        m_stage.Show(m_glimlet);
        Refresh();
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
            IReadOnlyList<GlimletFigure> before = m_shownFigures;
            Refresh();
            if (isDone)
            {
                StopRoutine(m_feast);
                m_feast = StartRoutine(Celebrate(before, m_shownFigures));
            }
        }
    }

    /// <summary>The level jumps up, and what grows with it counts up.</summary>
    private IEnumerator Celebrate(IReadOnlyList<GlimletFigure> before, IReadOnlyList<GlimletFigure> after)
    {
        IsFeast.Value = true;
        m_levelPop.Pop();
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.CardUpgradeConfirm);
        m_viewGlimletState.OnLevelUp();
        yield return CurveSteps.Glide(FeastSeconds, share => Show([.. before.Zip(after, (from, to) => to with { Value = float.Lerp(from.Value, to.Value, share) })]));
        IsFeast.Value = false;
    }

    private void Refresh()
    {
        GlimletDefinition definition = GlimletDefinition.Get(m_glimlet)!;
        GlimletState state = GlimletManager.GetGlimletState(m_glimlet);
        m_viewGlimletState.Refresh(new ViewGlimletDefinitionParameters(m_glimlet));
        GlimletName.Value = definition.Name;
        (HasNextLevel.Value, NextLevel.Value) = (!state.IsMaxLevel, state.Glimlet.Level + 1);
        CanUpgrade.Value = state.IsUpgradable && !GlimletManager.Instance!.GlimletUpgradeInProgress;
        ResourceAmount? cost = state.IsMaxLevel ? null : GlimletManager.GetUpgradeCost(m_glimlet);
        UpgradeLabel.Value = state.IsLocked ? StringTable.GetString("LABEL_WON_IN_BOXES")
            : cost is null ? StringTable.GetString(Strings.LABEL_MAX) : StringTable.GetString("BUTTON_UPGRADE_FOR", cost.AmountString);
        (HasCost.Value, CostIcon.Value) = (cost is not null, cost is null ? null : ResourceDefinition.Get(cost.Type)?.ThumbImageSprite);
        m_shownFigures = GlimletFigure.Of(definition, state.Glimlet.Level);
        Show(m_shownFigures);
    }

    private void Show(IReadOnlyList<GlimletFigure> figures)
    {
        for (int i = 0; i < m_figures.Length; i++)
        {
            m_figures[i].SceneObject.SetActive(i < figures.Count);
            if (i < figures.Count)
            {
                m_figures[i].Show(figures[i]);
            }
        }
    }
}
