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

    /// <summary>Opens a box whose clock still runs, or one that has to wait for its clock. The price falls with the time that is left.</summary>
    public static void Finish(Call call, FinishUnlockingChestWithBundleRequest request)
    {
        Chest chest = Find(call, request.ChestOrigin);
        Call.Require(chest.Status is ChestStatus.Unlocking or ChestStatus.Locked, ErrorCodes.ChestCantReduceTimeNotUnlocking);
        ChestCategoryDefinition category = Chests.Find(call, chest.ChestCategory);
        StoreBundleCost price = Call.Require(Purse.FindEntry(call, category.ChestUnlockStoreBundleId).Costs?.FirstOrDefault(), ErrorCodes.StoreMissingContent);
        double left = chest.Status == ChestStatus.Locked ? 1 : Math.Max(0, chest.UnlockTime - call.Now) / (category.OpeningTimeSeconds * 1000.0);
        call.Pay(price.Type, Math.Max(1, (long)Math.Ceiling(price.Amount * left)));
        Empty(call, chest);
    }

    public static void Open(Call call, OpenChestRequest request)
    {
        Chest chest = Find(call, request.ChestOrigin);
        Call.Require(chest.Status == ChestStatus.Unlocked || chest.UnlockedCount > 0, ErrorCodes.ChestLockedCantOpen);
        Empty(call, chest);
    }

    /// <summary>Gives once more what was in the box that the player has just opened. Each box is doubled once at most.</summary>
    public static void Double(Call call)
    {
        LastChest box = Call.Require(call.Account.DoublableBox, ErrorCodes.StoreBundleDisabled);
        call.Pay(StoreBundles.AdvertUnavailableFallback);
        foreach ((GachaCardType kind, ChestCards card) in box.Cards!.SelectMany(kind => kind!.Value!.Select(card => (kind.Type, card!))))
        {
            if (kind == GachaCardType.Glimlet)
            {
                call.GiveCards((Glimlet)card.Type, card.Value);
            }
            else if (kind is GachaCardType.SoftCurrencyA or GachaCardType.HardCurrencyA or GachaCardType.XP)
            {
                call.Give((Resources)card.Type, card.Value);
            }
        }
        call.Account.DoublableBox = null;
    }

    /// <summary>Boxes whose time is up can be opened.</summary>
    public static void CatchUp(Call call)
    {
        FillFreePlace(call);
        foreach (Chest chest in (call.State.Chests ?? []).OfType<Chest>().Where(chest => chest.Type != ChestOrigin.Free && chest.Status == ChestStatus.Unlocking))
        {
            long length = (Array.Find(call.Game.Definitions.ChestCategory!, one => one!.ChestCategory == chest.ChestCategory)?.OpeningTimeSeconds ?? int.MaxValue) * 1000L;
            chest.UnlockTime = TimeRules.EndOf(call, chest.UnlockTime, length);
        }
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
        chest.UnlockTime = TimeRules.EndOf(call, chest.UnlockTime, period);
        for (; chest.Status == ChestStatus.Unlocking && chest.UnlockTime <= call.Now + TimeRules.Tolerance; chest.UnlockTime += period)
        {
            chest.Status = ++chest.UnlockedCount >= most ? ChestStatus.Unlocked : ChestStatus.Unlocking;
        }
    }

    private static Chest Find(Call call, ChestOrigin place) => Call.Require(Array.Find(call.State.Chests ?? [], one => one!.Type == place), ErrorCodes.ChestDoesntExist);

    private static void Empty(Call call, Chest chest)
    {
        Chests.Open(call, chest.ChestType);
        call.Account.DoublableBox = Chests.Find(call, Chests.Find(call, chest.ChestType).ChestCategory).CanDoubleWithAd ? call.State.LastChest : null;
        if (chest.Type == ChestOrigin.Free)
        {
            chest.UnlockedCount--;
            FillFreePlace(call);
        }
        else
        {
            Chests.Clear(call, chest);
        }
    }
}
