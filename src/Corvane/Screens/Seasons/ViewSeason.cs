using System.Globalization;
using Corvane.Localisation;
using Corvane.Meta;
using Corvane.Meta.Progress;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Seasons;

/// <summary>A season: its name, how long it lasts, and how many of its races are done. The view follows the season by itself.</summary>
public sealed class ViewSeason : ViewBase<ViewSeasonParameters>
{
    private readonly RemainingTime m_time = new();

    /// <summary>The text into which the season's number goes.</summary>
    private readonly string m_nameStringID = nameof(Strings.LABEL_SEASON_X);
    private (int Season, int Progress, Tiers Tier) m_shown;

    public Season? Season { get; private set; }

    public Bindable<string> SeasonName { get; } = new("");

    /// <summary>How long the season lasts, and for who has earned its box, how long it is until that comes.</summary>
    public Bindable<string> SeasonTimeRemainingToEnd { get; } = new("");

    /// <summary>The season is over, or nobody knows when it ends.</summary>
    public Bindable<bool> HasReachedEndTime { get; } = new();

    public Bindable<string> PlayerQualificationProgressString { get; } = new("");

    public Bindable<float> CurrentProgressNormalisedPercent { get; } = new();

    /// <summary>How many races earn the box.</summary>
    public Bindable<int> PlayerProgressGoal { get; } = new();

    public Bindable<bool> HasSecuredReward { get; } = new();

    /// <summary>What is still to be done for the box, or that it is certain.</summary>
    public Bindable<string> NextStep { get; } = new("");

    /// <summary>A sentence about the season's box, and after it that it can still grow, unless the player's league has the best one.</summary>
    public static string AddBetterBox(string sentence) =>
        SeasonManager.CurrentSeason.GetNextBetterTier() is null ? sentence : StringTable.GetString("LABEL_SEASON_STILL_BETTER", sentence);

    /// <summary>What the end of a season does to the trophies of the best; empty where all of them are kept.</summary>
    public static string DescribePrestige() => SeasonManager.FirstTierWithTrophyReset is { } tier
        ? StringTable.GetString("LABEL_SEASON_PRESTIGE", tier.SeasonTrophyReset.ToString("n0", CultureInfo.CurrentCulture)) : "";

    protected override void OnSetup(ViewSeasonParameters parameters)
    {
        (Season, m_shown) = (parameters.Season, default);
        Refresh();
    }

    protected override void OnEnable()
    {
        TimerManager.OnIntervalOneSecondEvent += Refresh;
        Refresh();
    }

    protected override void OnDisable() => TimerManager.OnIntervalOneSecondEvent -= Refresh;

    /// <summary>What a player of a too low league reads, or one who has done all races.</summary>
    private static string DescribeNextStep(Season season) => SeasonManager.GetCurrentSeasonState() switch
    {
        CurrentSeasonState.Qualification when season.PlayerProgress == Season.SeasonProgressRequirement - 1 => StringTable.GetString("LABEL_SEASON_RACE_LEFT"),
        CurrentSeasonState.Qualification => StringTable.GetString("LABEL_SEASON_RACES_LEFT", Season.SeasonProgressRequirement - season.PlayerProgress),
        CurrentSeasonState.MidSeason => season.GetNextBetterTier() is { } better ? StringTable.GetString("LABEL_SEASON_BETTER_BOX", better.NameString) : StringTable.GetString("LABEL_SEASON_BEST_BOX"),
        _ => StringTable.GetString(Strings.LABEL_SEASON_INFO_ENTRY, SeasonManager.LowestSeasonTier?.NameString ?? ""),
    };

    private void Refresh()
    {
        if (Season is not { } season)
        {
            return;
        }
        HasReachedEndTime.Value = season.HasReachedEndTime;
        SeasonTimeRemainingToEnd.Value = m_time.Write(season.ProgressComplete ? Strings.LABEL_SEASON_COLLECT_REWARD : Strings.LABEL_SEASON_ENDS_IN, season.TimeRemainingToEnd);
        if ((season.SeasonNumber, season.PlayerProgress, TiersManager.CurrentTier) is var now && now == m_shown)
        {
            return;
        }
        m_shown = now;
        SeasonName.Value = season.SeasonNumber == 0 ? StringTable.GetString(Strings.LABEL_SEASONS) : StringTable.GetString(m_nameStringID, season.SeasonNumber);
        PlayerProgressGoal.Value = Season.SeasonProgressRequirement;
        CurrentProgressNormalisedPercent.Value = PlayerProgressGoal > 0 ? (float)season.PlayerProgress / PlayerProgressGoal : 0;
        PlayerQualificationProgressString.Value = StringTable.GetString(Strings.LABEL_X_OF_Y, season.PlayerProgress, PlayerProgressGoal.Value);
        HasSecuredReward.Value = season.ProgressComplete;
        NextStep.Value = DescribeNextStep(season);
    }
}
