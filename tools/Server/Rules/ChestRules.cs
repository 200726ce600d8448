using ClientDataApi;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>Unlocking and opening boxes.</summary>
internal static class ChestRules
{
    /// <summary>Starts the clock of a box; only one runs at a time.</summary>
    public static void Unlock(Call call, UnlockChestRequest request)
    {
        Chest chest = Find(call, request.ChestOrigin);
        Call.Require(Array.Find(call.Game.Definitions.ChestOrigin!, one => one!.ChestOrigin == chest.Type)?.Unlockable == true, ErrorCodes.ChestNotLockedCantUnlock);
        Call.Require(chest.Status == ChestStatus.Locked, ErrorCodes.ChestNotLockedCantUnlock);
        Call.Require(!call.State.Chests!.Any(other => other!.Status == ChestStatus.Unlocking), ErrorCodes.ChestCantUnlockAnotherChestUnlocking);
        (chest.Status, chest.UnlockTime) = (ChestStatus.Unlocking, call.Now + (Chests.Find(call, chest.ChestCategory).OpeningTimeSeconds * 1000L));
    }

    /// <summary>Opens a box whose clock still runs. The price falls with the time that is left.</summary>
    public static void Finish(Call call, FinishUnlockingChestWithBundleRequest request)
    {
        Chest chest = Find(call, request.ChestOrigin);
        Call.Require(chest.Status == ChestStatus.Unlocking, ErrorCodes.ChestCantReduceTimeNotUnlocking);
        ChestCategoryDefinition category = Chests.Find(call, chest.ChestCategory);
        StoreBundleCost price = Call.Require(Purse.FindEntry(call, category.ChestUnlockStoreBundleId).Costs?.FirstOrDefault(), ErrorCodes.StoreMissingContent);
        double left = Math.Max(0, chest.UnlockTime - call.Now) / (category.OpeningTimeSeconds * 1000.0);
        call.Pay(price.Type, Math.Max(1, (long)Math.Ceiling(price.Amount * left)));
        Empty(call, chest);
    }

    public static void Open(Call call, OpenChestRequest request)
    {
        Chest chest = Find(call, request.ChestOrigin);
        Call.Require(chest.Status == ChestStatus.Unlocked, ErrorCodes.ChestLockedCantOpen);
        Empty(call, chest);
    }

    /// <summary>Boxes whose time is up can be opened.</summary>
    public static void CatchUp(Call call)
    {
        foreach (Chest chest in (call.State.Chests ?? []).OfType<Chest>().Where(chest => chest.Status == ChestStatus.Unlocking && chest.UnlockTime <= call.Now + TimeRules.Tolerance))
        {
            (chest.Status, chest.UnlockedCount) = (ChestStatus.Unlocked, 1);
        }
    }

    private static Chest Find(Call call, ChestOrigin place) => Call.Require(Array.Find(call.State.Chests ?? [], one => one!.Type == place), ErrorCodes.ChestDoesntExist);

    private static void Empty(Call call, Chest chest)
    {
        ChestType type = chest.ChestType;
        Chests.Clear(call, chest);
        Chests.Open(call, type);
    }
}
