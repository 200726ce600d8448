using System.Collections;
using Corvane.Backend.Player;
using Corvane.Localisation;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The panel that tells how far a power-up has come, what the next level adds, and what that takes.</summary>
public sealed class GlimletGrowth : Component
{
    private const float CelebrationSeconds = 0.9f;

    private readonly ViewGlimletCard m_card = null!;
    private readonly ViewGlimletFigure[] m_figures = [];
    private readonly QXPop m_nextLevelPop = null!;
    private IReadOnlyList<GlimletFigure> m_shownFigures = [];

    public Bindable<bool> HasNextLevel { get; } = new();

    public Bindable<int> NextLevel { get; } = new();

    /// <summary>The experience that comes with the next level; empty where there is none.</summary>
    public Bindable<string> XPAward { get; } = new("");

    /// <summary>Shows a power-up at a level that the player may have left behind already.</summary>
    public void Show(GlimletState state, int level)
    {
        m_card.Refresh(new ViewGlimletCardParameters(state, level));
        (HasNextLevel.Value, NextLevel.Value) = (!state.IsMaxLevel || level < state.Glimlet.Level, level + 1);
        int award = level == 0 ? 0 : state.RarityGatchaInventoryTypeDefinition(GachaCardType.Glimlet)?.GetRarityCardLevelDefinition(level)?.XpAward ?? 0;
        XPAward.Value = award == 0 ? "" : StringTable.GetString("LABEL_GAINS_XP", award);
        m_shownFigures = GlimletFigure.Of(state.GlimletDefinition!, level);
        Show(m_shownFigures);
    }

    /// <summary>The next level is reached: its number jumps up, the cards are gone, and what grows with it counts up.</summary>
    public IEnumerator Celebrate()
    {
        m_nextLevelPop.Pop();
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.CardUpgradeConfirm);
        m_card.Refresh(m_card.ViewParameters);
        m_card.OnLevelUp();
        yield return CurveSteps.Glide(CelebrationSeconds, share => Show([.. m_shownFigures.Select(figure => figure with { Value = figure.Value + (figure.Gain * share) })]));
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
