using Corvane.Backend.Player;
using Corvane.Data;
using Tarvo.Enums;

namespace Corvane.Meta.Progress;

/// <summary>The ladder of leagues that players climb by trophies, and where the local player stands on it.</summary>
public sealed class TiersManager : ComponentSingleton<TiersManager>
{
    /// <summary>The leagues from the lowest to the highest.</summary>
    public static IReadOnlyList<TierDefinition> SortedTiers => [.. TierDefinition.GetAll().OrderBy(tier => tier.TierIndex)];

    /// <summary>The player's league as the server has it.</summary>
    public static Tiers CurrentTier => PlayerStateManager.Instance.OrNull()?.LocalPlayerState.Tier ?? 0;

    public static TierDefinition? CurrentTierDefinition => TierDefinition.Get(CurrentTier);

    /// <summary>The league above the player's; 0 on the highest one.</summary>
    public static Tiers NextTier => SortedTiers.FirstOrDefault(tier => tier.TierIndex > (CurrentTierDefinition?.TierIndex ?? -1))?.Tier ?? 0;

    /// <summary>The latest change of the player's league.</summary>
    public TiersSnapshotAndDelta CurrentTierSnapshotAndDelta { get; } = new();

    /// <summary>The league that begins at or below a number of trophies; null without any leagues.</summary>
    public static TierDefinition? GetTierForTrophyAmount(int trophies) => ClimbWhile(tier => tier.EntryTrophies <= trophies);

    /// <summary>Whether a league is the highest one below those for the best.</summary>
    public static bool IsFinalVisibleTier(Tiers tier) => ClimbWhile(next => !next.HasPrestige)?.Tier == tier;

    protected override void Awake()
    {
        base.Awake();
        QXEventDispatch.RegisterInterest(EventNames.IngestingTierUpdate, this);
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterAllInterests(this);
        base.OnDestroy();
    }

    /// <summary>Goes up from the lowest league, which is open to all, as far as a condition allows.</summary>
    private static TierDefinition? ClimbWhile(Func<TierDefinition, bool> isOpen)
    {
        IReadOnlyList<TierDefinition> tiers = SortedTiers;
        return tiers.Skip(1).TakeWhile(isOpen).LastOrDefault(tiers.FirstOrDefault());
    }

    private void Event_IngestingTierUpdate(Tiers tier) => CurrentTierSnapshotAndDelta.SetSnapshot(CurrentTier, tier);
}
