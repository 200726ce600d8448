using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Data.Chests;
using Tarvo.Enums;
using SeasonState = Corvane.Backend.Player.SeasonState;

namespace Corvane.Meta.Progress;

/// <summary>One season as the schedules and the player's state have it now.</summary>
public sealed class Season(int seasonNumber)
{
    /// <summary>The progress that completes a season.</summary>
    public static int SeasonProgressRequirement => GlobalSettingsManager.SeasonProgressRequirement;

    /// <summary>0 stands for the time before the player's first season.</summary>
    public int SeasonNumber => seasonNumber;

    /// <summary>The beginning of 1970 for a season that no schedule knows.</summary>
    public DateTime End => StateChange.ToTime(Schedule?.End ?? 0);

    public TimeSpan TimeRemainingToEnd => HasReachedEndTime ? TimeSpan.Zero : End - ServerTime.CurrentTime;

    public bool HasReachedEndTime => End <= ServerTime.CurrentTime;

    public int PlayerProgress => Math.Clamp(PlayerSeasonState?.Progress ?? 0, 0, SeasonProgressRequirement);

    /// <summary>The most trophies that the player had in the season.</summary>
    public int PlayerScore => PlayerSeasonState?.Score ?? 0;

    public bool ProgressComplete => PlayerProgress >= SeasonProgressRequirement;

    private ClientDataApi.SeasonSchedule? Schedule => DataManager.SeasonSchedules?.Schedules?.FirstOrDefault(one => one?.Season == seasonNumber);

    private SeasonState? PlayerSeasonState =>
        PlayerStateManager.Instance.OrNull()?.LocalPlayerState.SeasonStates is not { } states ? null
        : states.Current.Season == seasonNumber ? states.Current
        : states.Previous.Season == seasonNumber ? states.Previous
        : null;

    /// <summary>The highest league that counts for the season: the player's own, or the one that the score reached.</summary>
    public TierDefinition? GetPeakTier() =>
        new[] { TiersManager.GetTierForTrophyAmount(PlayerScore), TiersManager.CurrentTierDefinition }.OfType<TierDefinition>().MaxBy(tier => tier.TierIndex);

    /// <summary>The league below that one; null for the lowest.</summary>
    public TierDefinition? GetPreviousToPeakTier() => TiersManager.SortedTiers.LastOrDefault(tier => tier.TierIndex < GetPeakTier()?.TierIndex);

    /// <summary>The next league above that has a better box; null beyond the best one.</summary>
    public TierDefinition? GetNextBetterTier() =>
        GetPeakTier() is { } peak ? TiersManager.SortedTiers.FirstOrDefault(tier => tier.TierIndex > peak.TierIndex && tier.SeasonChestCategory != peak.SeasonChestCategory) : null;

    /// <summary>The box that the season brings as things stand; 0 for none.</summary>
    public ChestType GetCurrentChestType() => GetChestOf(GetPeakTier());

    /// <summary>The box that it would bring one league below.</summary>
    public ChestType GetPreviousToPeakChestType() => GetChestOf(GetPreviousToPeakTier());

    private static ChestType GetChestOf(TierDefinition? tier) => tier is { SeasonChestCategory: not 0 } ? ChestDefinitions.GetChestTypeFromCategory(tier.SeasonChestCategory, tier.Tier) : 0;
}
