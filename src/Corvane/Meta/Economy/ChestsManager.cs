using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data;
using Corvane.Data.Chests;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Economy;

/// <summary>Knows all chests of the game, and opens those of the player.</summary>
public sealed class ChestsManager : ISystem
{
    /// <summary>The player got what was in a chest.</summary>
    public static FastAction? OnChestOpened { get; set; }

    /// <summary>The clock of a chest runs, or was to and does not; the chests may look different.</summary>
    public static FastAction? OnChestUnlockingStateUpdated { get; set; }

    /// <summary>The places for the chests that races bring.</summary>
    public static IReadOnlyList<ChestOrigin> AllVictoryChestSlots { get; } = [ChestOrigin.VictorySlot0, ChestOrigin.VictorySlot1, ChestOrigin.VictorySlot2, ChestOrigin.VictorySlot3];

    /// <summary>The place for the chest of the race that the player's team has won last; 0 before that, and when all places were taken.</summary>
    public static ChestOrigin PendingVictoryChestSlot { get; set; }

    private static LocalPlayerState? Player => PlayerStateManager.Instance.OrNull()?.LocalPlayerState;

    private static IEnumerable<ChestState> VictoryChests => AllVictoryChestSlots.Select(GetChest).OfType<ChestState>();

    public ChestTypeDefinition? GetChestTypeDefinition(ChestType type) => ChestDefinitions.GetChestTypeDefinition(type);

    public ChestCategoryDefinition? GetChestCategoryDefinition(ChestCategory category) => ChestDefinitions.GetChestCategoryDefinition(category);

    public ChestOriginDefinition? GetChestOriginDefinition(ChestOrigin origin) => ChestDefinitions.GetChestOriginDefinition(origin);

    /// <summary>The chests that are only in one league, in the order in which the league lists them.</summary>
    public static IReadOnlyList<ChestTypeDefinition> GetChestDefsForTier(Tiers tier) => ChestDefinitions.GetChestDefsForTier(tier);

    /// <summary>The chest of a category that players of the local player's tier find; 0 and an error when there is none.</summary>
    public ChestType GetChestTypeFromCategory(ChestCategory category) => ChestDefinitions.GetChestTypeFromCategory(category, Player?.Tier ?? 0);

    /// <summary>The chest in a place, or null when the place is empty.</summary>
    public static ChestState? GetChest(ChestOrigin origin) => Player?.GetChestState(origin) is { Status: not ChestStatus.Inactive } chest ? chest : null;

    /// <summary>The first free place for a chest from a race; 0 when there is none.</summary>
    public static ChestOrigin FindEmptyVictoryChestSlot() => AllVictoryChestSlots.FirstOrDefault(slot => GetChest(slot) is null);

    /// <summary>Whether races have brought all the chests that they can bring in a day.</summary>
    public static bool IsVictoryChestLimitReached() => GlobalSettingsManager.VictoryChestDailyLimit is > 0 and int limit
        && Player is { } player && player.GetCounterState(Counters.VictoryChestCount).Value >= limit
        && ServerTime.CurrentTime < player.GetTimeStampState(TimeStamps.LastVictoryChestLimitResetTime).Value.AddMinutes(GlobalSettingsManager.VictoryChestResetTimeMinutes);

    public static int CountAllVictoryChests() => VictoryChests.Count();

    public static int CountVictoryChestsIgnoringSpecified(ChestOrigin ignored) => VictoryChests.Count(chest => chest.Origin != ignored);

    /// <summary>When the clock that runs is up, by the server's clock; null when none runs.</summary>
    public static DateTime? GetUnlockTime() => VictoryChests.FirstOrDefault(chest => chest.PredictedStatus == ChestStatus.Unlocking)?.PredictedUnlockTime;

    /// <summary>Whether the clock of another chest runs; only one does at a time.</summary>
    public static bool IsAnotherVictoryChestUnlockInProgress(ChestOrigin current) => VictoryChests.Any(chest => chest.Origin != current && chest.PredictedStatus == ChestStatus.Unlocking);

    /// <summary>Whether the player can start the clock of this chest now: no other one runs, nor waits for the server's answer.</summary>
    public static bool CanUnlock(ChestState chest) => chest.PredictedStatus == ChestStatus.Locked && chest.ChestOriginDefinition?.Unlockable == true
        && !IsAnotherVictoryChestUnlockInProgress(chest.Origin) && !IsUnlockChestInTheRestQueue();

    /// <summary>Whether a chest waits for its clock to be started, and none runs.</summary>
    public static bool IsAbleToStartUnlock() => VictoryChests.Any(chest => chest.Status == ChestStatus.Locked) && !IsAnotherVictoryChestUnlockInProgress(0);

    /// <summary>Whether a chest waits to be opened.</summary>
    public static bool IsAbleToOpen() => VictoryChests.Any(chest => chest.PredictedStatus == ChestStatus.Unlocked);

    /// <summary>The player has started a clock, and the server has not answered yet.</summary>
    public static bool IsUnlockChestInTheRestQueue() => RESTPrediction.GetLastObjectByType<ChestUnlockRestData>() is not null;

    /// <summary>Starts the clock of a chest. The callback tells whether it runs.</summary>
    public static void UnlockChest(ChestOrigin origin, Action<bool>? callback = null)
    {
        PlayerRequest.Post(Endpoints.ChestsUnlockChest, new UnlockChestRequest { ChestOrigin = origin }, UpdateTypes.UnlockChest, update =>
        {
            callback?.Invoke(update is not null);
            OnChestUnlockingStateUpdated.Invoke();
        }, new ChestUnlockRestData(origin));
        OnChestUnlockingStateUpdated.Invoke();
    }

    /// <summary>Pays for the time that is left and opens the chest. The callback gets what was in it, or null when it stays as it is.</summary>
    public static void FinishUnlockingChest(ChestOrigin origin, ResourceAmount cost, Action<ContentReceived?>? callback) => Open(
        Endpoints.ChestsFinishUnlockingChestWithBundle,
        new FinishUnlockingChestWithBundleRequest { ChestOrigin = origin },
        UpdateTypes.FinishUnlockChest,
        GetChest(origin),
        callback,
        new ResourceCost(cost));

    /// <summary>Opens a chest whose time is up. The callback gets what was in it, or null when it stays shut.</summary>
    public static void OpenChest(ChestOrigin origin, Action<ContentReceived?>? callback)
    {
        if (GetChest(origin) is not { PredictedUnlockedCount: > 0 } chest)
        {
            QXOutput.LogError("Error: Only unlocked existing chests can be opened");
            callback?.Invoke(null);
            return;
        }
        Open(Endpoints.ChestsOpenChest, new OpenChestRequest { ChestOrigin = origin }, UpdateTypes.OpenChest, chest, callback);
    }

    /// <summary>For developers: asks the server to open a chest whatever its clock says. The callback is that of <see cref="OpenChest"/>.</summary>
    public static void DebugForceOpenChest(ChestOrigin origin, Action<ContentReceived?>? callback)
    {
        int multiplier = GetChest(origin)?.Multiplier ?? 1;
        PlayerRequest.Post(
            Endpoints.ChestsDebugForceOpenChest, new OpenChestRequest { ChestOrigin = origin }, UpdateTypes.OpenChest, update => callback?.Invoke(update is null ? null : new ContentReceived(update, multiplier)));
    }

    /// <summary>For developers: asks the server for a golden chest in a place. The callback tells whether it came.</summary>
    public static void DebugAddChest(ChestOrigin origin, Action<bool>? callback = null) =>
        PlayerRequest.Post(Endpoints.ChestsDebugAddChest, new DebugAddChestRequest { ChestOrigin = origin, ChestType = ChestType.Gold0 }, UpdateTypes.AddChest, update =>
        {
            callback?.Invoke(update is not null);
            OnChestUnlockingStateUpdated.Invoke();
        });

    private static void Open(Endpoints endpoint, Protocol.EncodableMessage request, UpdateTypes type, ChestState? chest, Action<ContentReceived?>? callback, ResourceCost? cost = null)
    {
        // The answer empties the place.
        int multiplier = chest?.Multiplier ?? 1;
        bool canBeDoubled = chest?.ChestCategoryDefinition?.CanDoubleWithAd == true;
        PlayerRequest.Post(endpoint, request, type, update =>
        {
            callback?.Invoke(update is null ? null : new ContentReceived(update, multiplier) { CanBeDoubled = canBeDoubled });
            if (update is not null)
            {
                OnChestOpened.Invoke();
            }
        }, cost);
    }
}
