using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Data.Chests;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.Progress;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Seasons;

/// <summary>Tells how a season has ended: the highest league, the most trophies, and the box, if it was earned.</summary>
public sealed class SeasonResultsDialog : GuiPageContent
{
    private readonly ViewTier m_tierView = null!;

    public Bindable<string> Title { get; } = new("");

    public Bindable<string> Trophies { get; } = new("");

    public Bindable<bool> HasBox { get; } = new();

    /// <summary>How many races there were, for who has not earned the box.</summary>
    public Bindable<string> Races { get; } = new("");

    public Bindable<float> RacesShare { get; } = new();

    public Bindable<string> Consolation { get; } = new("");

    public Bindable<string> ActionLabel { get; } = new("");

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        Season season = SeasonManager.PreviousSeason;
        ChestState? box = ChestsManager.GetChest(ChestOrigin.Season);
        Title.Value = StringTable.GetString("TITLE_SEASON_OVER", season.SeasonNumber);
        Trophies.Value = season.PlayerScore.ToString("n0", CultureInfo.CurrentCulture);
        HasBox.Value = box is { PredictedUnlockedCount: > 0 };
        Races.Value = StringTable.GetString(Strings.LABEL_X_OF_Y, season.PlayerProgress, Season.SeasonProgressRequirement);
        RacesShare.Value = (float)season.PlayerProgress / Math.Max(1, Season.SeasonProgressRequirement);
        Consolation.Value = StringTable.GetString("LABEL_SEASON_NOT_EARNED", Season.SeasonProgressRequirement);
        ActionLabel.Value = StringTable.GetString(HasBox ? "BUTTON_COLLECT" : "BUTTON_CONTINUE");
        if (LeagueOf(season, HasBox ? box!.ChestCategory : 0) is { } tier)
        {
            m_tierView.Refresh(new ViewTierParameters(tier));
            AtHide(m_tierView.Shutdown);
        }
    }

    public void Action_CollectSeasonReward()
    {
        ParentPage.Close();
        SeasonRewardsPage.Open();
    }

    /// <summary>There is no way round the end of a season.</summary>
    public override void OnBack() => Action_CollectSeasonReward();

    /// <summary>The league that counted: the one whose box the player got. Meanwhile the player may have risen.</summary>
    private static TierDefinition? LeagueOf(Season season, ChestCategory box) =>
        TiersManager.SortedTiers.LastOrDefault(tier => box != 0 && tier.SeasonChestCategory == box && tier.TierIndex <= season.GetPeakTier()?.TierIndex) ?? season.GetPeakTier();
}
