using Corvane.Data;
using Corvane.Localisation;
using Corvane.Meta.Progress;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Seasons;

/// <summary>Explains what a season is to a player who does not take part yet, and to others what they can still win in it.</summary>
public sealed class SeasonInfoDialog : GuiPageContent<SeasonInfoDialogParameters>
{
    private readonly ViewSeason m_seasonView = null!;

    /// <summary>The league whose box the player gets, or could get next.</summary>
    private readonly ViewTier m_tierView = null!;

    /// <summary>The player's league takes part.</summary>
    public Bindable<bool> TakesPart { get; } = new();

    /// <summary>The season's name, or for who is not in it what it is about.</summary>
    public Bindable<string> Title { get; } = new("");

    public Bindable<string> Explanation { get; } = new("");

    public Bindable<string> Prestige { get; } = new("");

    protected override void OnShow(SeasonInfoDialogParameters parameters)
    {
        Season season = parameters.SeasonToShow;
        CurrentSeasonState state = SeasonManager.GetCurrentSeasonState();
        TakesPart.Value = state is CurrentSeasonState.Qualification or CurrentSeasonState.MidSeason;
        m_seasonView.Refresh(new ViewSeasonParameters(season));
        Title.Value = TakesPart ? m_seasonView.SeasonName : StringTable.GetString(Strings.LABEL_SEASON_HEADER_UPSELL_COMPETE);
        TierDefinition? shown = !TakesPart ? SeasonManager.LowestSeasonTier : (state == CurrentSeasonState.MidSeason ? season.GetNextBetterTier() : null) ?? season.GetPeakTier();
        if (shown is not null)
        {
            m_tierView.Refresh(new ViewTierParameters(shown));
            AtHide(m_tierView.Shutdown);
        }
        Explanation.Value = ViewSeason.AddBetterBox(StringTable.GetString("LABEL_SEASON_INFO", Season.SeasonProgressRequirement));
        Prestige.Value = ViewSeason.DescribePrestige();
    }
}
