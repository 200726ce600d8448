using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Localisation;
using Corvane.Meta.Progress;
using Corvane.Ui.Framework;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

namespace Corvane.Screens.Seasons;

/// <summary>Where the player stands on the ladder of leagues, and in the season that runs.</summary>
public sealed class ViewTiersAndSeasonHeader : Component
{
    private static readonly Colour s_races = Colour.Parse("#16C2CF");
    private static readonly Colour s_trophies = Colour.Parse("#FFC928");
    private static readonly Colour s_done = Colour.Parse("#2BBB68");

    private readonly ViewSeason m_seasonView = null!;

    public Bindable<string> TierName { get; } = new("");

    public Bindable<Sprite?> TierBadge { get; } = new();

    public Bindable<bool> HasNextTier { get; } = new();

    public Bindable<Sprite?> NextTierBadge { get; } = new();

    /// <summary>How many trophies the next league still takes, or that there is none.</summary>
    public Bindable<string> NextGoal { get; } = new("");

    /// <summary>The prestige of who has some, and what becomes of the trophies that the highest league still brings; empty in the others.</summary>
    public Bindable<string> Prestige { get; } = new("");

    public Bindable<string> TrophyProgress { get; } = new("");

    /// <summary>The share of the trophies for the next league.</summary>
    public Bindable<float> TrophyShare { get; } = new();

    /// <summary>The way to the season's box, and then to a better one.</summary>
    public Bindable<string> SeasonProgress { get; } = new("");

    public Bindable<float> SeasonShare { get; } = new();

    public Bindable<Colour> SeasonColour { get; } = new();

    /// <summary>Explains the season that runs.</summary>
    public void Action_OnPressInformation() => DialogSystem.Instance.ShowPage(DialogPageIdentifier.season_progress, new SeasonInfoDialogParameters(SeasonManager.CurrentSeason));

    public void Show()
    {
        int trophies = PlayerStateManager.Instance!.LocalPlayerState.GetResourceAmount(Resource.Trophies);
        ShowSeason(trophies);
        TierDefinition? tier = TiersManager.CurrentTierDefinition, next = TierDefinition.Get(TiersManager.NextTier);
        (TierName.Value, TierBadge.Value) = (tier?.NameString ?? "", tier?.TierBadgeWreath);
        (HasNextTier.Value, NextTierBadge.Value) = (next is not null, next?.TierBadgeWreath);
        Prestige.Value = tier?.SeasonTrophyReset > 0 ? DescribePrestige() : "";
        TrophyShare.Value = next is null ? 1 : Maths.Clamp01((float)trophies / next.EntryTrophies);
        TrophyProgress.Value = next is null ? Number(trophies) : StringTable.GetString(Strings.LABEL_X_OF_Y, Number(trophies), Number(next.EntryTrophies));
        NextGoal.Value = next is null ? StringTable.GetString("LABEL_TIER_HIGHEST") : StringTable.GetString(Strings.LABEL_TROPHIES_TO_TIER, Number(Math.Max(0, next.EntryTrophies - trophies)), next.NameString);
    }

    private static string DescribePrestige() => PlayerStateManager.Instance!.LocalPlayerState.GetResourceAmount(Resource.Prestige) is > 0 and int won
        ? StringTable.GetString("LABEL_ONE_AND_OTHER", StringTable.GetString("GOAL_PRESTIGE", Number(won)), ViewSeason.DescribePrestige())
        : ViewSeason.DescribePrestige();

    private void ShowSeason(int trophies)
    {
        Season season = SeasonManager.CurrentSeason;
        m_seasonView.Refresh(new ViewSeasonParameters(season));
        (SeasonProgress.Value, SeasonShare.Value, SeasonColour.Value) = (m_seasonView.PlayerQualificationProgressString, m_seasonView.CurrentProgressNormalisedPercent, season.ProgressComplete ? s_done : s_races);
        if (SeasonManager.GetCurrentSeasonState() == CurrentSeasonState.MidSeason && season.GetNextBetterTier() is { } better)
        {
            SeasonProgress.Value = StringTable.GetString(Strings.LABEL_X_OF_Y, Number(trophies), Number(better.EntryTrophies));
            (SeasonShare.Value, SeasonColour.Value) = (Maths.Clamp01((float)trophies / better.EntryTrophies), s_trophies);
        }
    }

    private static string Number(int number) => number.ToString("n0", CultureInfo.CurrentCulture);
}
