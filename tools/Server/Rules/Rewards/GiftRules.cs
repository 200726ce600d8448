using ClientDataApi;
using Server.Accounts;
using StateServerApi;
using Tarvo.Enums;

namespace Server.Rules;

/// <summary>Gifts for those who come back each day. Who misses a day goes on where they were. Days without a gift are claimed, too, by games that do so, and pass for all others.</summary>
internal static class GiftRules
{
    private const long Minute = 60_000, Day = 24 * 60 * Minute;

    public static void Claim(Call call, ClaimGiftRequest request)
    {
        FreeGiftsDefinition definition = Call.Require(Array.Find(call.Game.Definitions.FreeGifts!, one => one!.FreeGift == request.FreeGiftType && one.Enabled), ErrorCodes.FreeGiftsDisabled);
        FreeGift gift = call.State.FreeGift(definition.FreeGift);
        Call.Require(gift.CycleScore < definition.RewardsPerCycle, ErrorCodes.FreeGiftsMaxCycleClaimReached);
        Call.Require(gift.LastClaimedGiftTime + (definition.ClaimCooldownInMinutes * Minute) <= call.Now + TimeRules.Tolerance, ErrorCodes.FreeGiftsCooldownActive);
        int taken = gift.CycleScore + (definition.RewardsPerCycle * gift.CycleIndex);
        RewardScheduleDefinition step = Call.Require(Steps(call, definition).FirstOrDefault(one => one.Requirement > taken), ErrorCodes.FreeGiftsInvalidRewardId);
        Call.Require(!IsOwnedDriver(call, step.Reward), ErrorCodes.FreeGiftsInvalidRewardId);
        (gift.CycleScore, gift.LastClaimedGiftTime) = (gift.CycleScore + 1, call.Now);
        call.Give(step.Reward);
    }

    /// <summary>Begins a new day of gifts; after the last gift comes the first. Days without a gift, and those of drivers whom the player has, pass by the calendar, as the game counts them.</summary>
    public static void CatchUp(Call call)
    {
        foreach (FreeGiftsDefinition definition in (call.Game.Definitions.FreeGifts ?? []).OfType<FreeGiftsDefinition>().Where(one => one.Enabled))
        {
            FreeGift gift = call.State.FreeGift(definition.FreeGift);
            (gift.LastClaimedGiftTime, gift.LastCycleResetTime) = (TimeRules.EndOf(call, gift.LastClaimedGiftTime, 0), TimeRules.EndOf(call, gift.LastCycleResetTime, TimeRules.Tolerance));
            long today = call.Now + TimeRules.Tolerance - (definition.DailyResetTimeInMinutes * Minute);
            long dayStart = today - (today % Day) + (definition.DailyResetTimeInMinutes * Minute);
            if (gift.LastCycleResetTime >= dayStart)
            {
                continue;
            }
            bool hasBegun = gift.LastCycleResetTime != 0;
            long days = hasBegun ? 1 + ((dayStart - gift.LastCycleResetTime - 1) / Day) : 1;
            gift.LastCycleResetTime = Math.Max(call.Now, dayStart);
            RewardScheduleDefinition[] steps = [.. Steps(call, definition)];
            for (long left = Math.Min(days, steps.Length); left > 0 && (!hasBegun || gift.CycleScore > 0 || PassesByItself(call, definition, gift, steps)); left--)
            {
                int next = hasBegun ? gift.CycleIndex + 1 : gift.CycleIndex;
                (gift.CycleScore, gift.CycleIndex, hasBegun) = (0, next * definition.RewardsPerCycle < steps[^1].Requirement ? next : 0, true);
            }
            // The pause lies between the gifts of one day; nobody waits for it after midnight. From the beginning of a day without a gift the game counts the days to the next one.
            long ready = dayStart - (definition.ClaimCooldownInMinutes * Minute);
            gift.LastClaimedGiftTime = PassesByItself(call, definition, gift, steps) ? ready : Math.Min(gift.LastClaimedGiftTime, ready);
        }
    }

    private static bool PassesByItself(Call call, FreeGiftsDefinition definition, FreeGift gift, RewardScheduleDefinition[] steps) =>
        Array.Find(steps, one => one.Requirement > definition.RewardsPerCycle * gift.CycleIndex) is { } step && (step.Reward == StoreBundles.DummyBundle || IsOwnedDriver(call, step.Reward));

    private static bool IsOwnedDriver(Call call, StoreBundles gift) => Purse.FindEntry(call, gift).Contents is [{ Category: StoreBundleCategory.Character } driver] && call.State.Owns((Characters)driver.Item);

    private static IEnumerable<RewardScheduleDefinition> Steps(Call call, FreeGiftsDefinition definition) =>
        call.Game.Definitions.RewardScheduleItems!.OfType<RewardScheduleDefinition>().Where(one => one.RewardSchedule == definition.RewardSchedule).OrderBy(one => one.Requirement);
}
