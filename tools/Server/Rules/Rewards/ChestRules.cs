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
        Call.Require(!call.State.Chests!.Any(other => other!.Status == ChestStatus.Unlocking && other.Type != ChestOrigin.Free), ErrorCodes.ChestCantUnlockAnotherChestUnlocking);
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
        Call.Require(chest.Status == ChestStatus.Unlocked || chest.UnlockedCount > 0, ErrorCodes.ChestLockedCantOpen);
        Empty(call, chest);
    }

    /// <summary>Boxes whose time is up can be opened.</summary>
    public static void CatchUp(Call call)
    {
        FillFreePlace(call);
        foreach (Chest chest in (call.State.Chests ?? []).OfType<Chest>().Where(chest => chest.Type != ChestOrigin.Free && chest.Status == ChestStatus.Unlocking && chest.UnlockTime <= call.Now + TimeRules.Tolerance))
        {
            (chest.Status, chest.UnlockedCount) = (ChestStatus.Unlocked, 1);
        }
    }

    /// <summary>Boxes of the category Free, where there is one, come by themselves and wait together, as many as their place holds.</summary>
    private static void FillFreePlace(Call call)
    {
        if (Array.Find(call.Game.Definitions.ChestCategory!, one => one!.ChestCategory == ChestCategory.Free) is not { OpeningTimeSeconds: > 0 } category)
        {
            return;
        }
        int most = Array.Find(call.Game.Definitions.ChestOrigin!, one => one!.ChestOrigin == ChestOrigin.Free)?.MaxChests ?? 1;
        long period = category.OpeningTimeSeconds * 1000L;
        Chest chest = call.State.Chest(ChestOrigin.Free);
        if (chest.Status == ChestStatus.Inactive || (chest.Status == ChestStatus.Unlocked && chest.UnlockedCount < most))
        {
            int waiting = chest.UnlockedCount;
            Chests.Fill(call, chest, Chests.TypeOf(call, ChestCategory.Free), ChestStatus.Unlocking);
            (chest.UnlockedCount, chest.UnlockTime) = (waiting, call.Now + period);
        }
        for (; chest.Status == ChestStatus.Unlocking && chest.UnlockTime <= call.Now + TimeRules.Tolerance; chest.UnlockTime += period)
        {
            chest.Status = ++chest.UnlockedCount >= most ? ChestStatus.Unlocked : ChestStatus.Unlocking;
        }
    }

    private static Chest Find(Call call, ChestOrigin place) => Call.Require(Array.Find(call.State.Chests ?? [], one => one!.Type == place), ErrorCodes.ChestDoesntExist);

    private static void Empty(Call call, Chest chest)
    {
        ChestType type = chest.ChestType;
        if (chest.Type == ChestOrigin.Free)
        {
            chest.UnlockedCount--;
            FillFreePlace(call);
        }
        else
        {
            Chests.Clear(call, chest);
        }
        Chests.Open(call, type);
    }
}
