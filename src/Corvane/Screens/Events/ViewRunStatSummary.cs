using Corvane.Data;
using Corvane.Localisation;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Events;

/// <summary>What a race has brought for an event, and how good that is.</summary>
public sealed class ViewRunStatSummary : ViewBase<ViewRunStatSummaryParameters>
{
    /// <summary>From the best to the worst.</summary>
    private readonly RankingConfig[] m_rankingConfigs = [];
    private readonly Text? m_rankingText;
    private RankingConfig? m_rankingConfig;

    public Bindable<bool> DisplaySummary { get; } = new();

    public Bindable<string> StatValue { get; } = new("");

    public Bindable<Sprite?> IconSprite { get; } = new();

    /// <summary>The event rates scores.</summary>
    public Bindable<bool> DisplayRanking { get; } = new();

    public Bindable<string> RankingText { get; } = new("");

    public void Action_PlayRankSFX()
    {
        if (m_rankingConfig is { AudioType: not 0 and var sound })
        {
            QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(sound);
        }
    }

    protected override void OnSetup(ViewRunStatSummaryParameters parameters)
    {
        (DisplaySummary.Value, DisplayRanking.Value, m_rankingConfig) = (false, false, null);
        if (parameters.EventInstance is not { } instance || instance.GetRunStatSummaryEventEffect() is not { } effect)
        {
            return;
        }
        int gain = instance.Score - instance.StartOfRaceScore, ranking = instance.GetEventScoreRanking(gain);
        DisplaySummary.Value = true;
        (IconSprite.Value, StatValue.Value) = (effect.IconSprite.Asset<Sprite>(), StringTable.GetString(effect.TextFormat, gain));
        if (ranking >= 0 && m_rankingConfigs.Length > 0)
        {
            m_rankingConfig = m_rankingConfigs[Math.Min(ranking, m_rankingConfigs.Length - 1)];
            (DisplayRanking.Value, RankingText.Value) = (true, StringTable.GetString(m_rankingConfig.Text));
            m_rankingConfig.TextPalette.OrNull()?.ApplyToText(m_rankingText, TextPalette.Parameters.All);
        }
    }

    /// <summary>How a ranking is told.</summary>
    public sealed class RankingConfig
    {
        /// <summary>The id of the text.</summary>
        public string Text { get; set; } = "";

        public TextPalette? TextPalette { get; set; }

        public QXAudioTypes AudioType { get; set; }
    }
}
