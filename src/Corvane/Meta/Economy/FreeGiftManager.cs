using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Data.Rewards;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Meta.Economy;

/// <summary>Hands out the gifts for those who come back each day.</summary>
public static class FreeGiftManager
{
    public static FreeGiftState GetFreeGiftState(FreeGiftType type) => PlayerStateManager.Instance!.LocalPlayerState.GetFreeGiftsState(type);

    /// <summary>Whether there are such gifts at all.</summary>
    public static bool IsFreeGiftAvailable(FreeGiftType type) => FreeGiftsDefinition.Get(type)?.Enabled == true;

    /// <summary>Whether a gift can be taken now.</summary>
    public static bool IsFreeGiftCollectable(FreeGiftType type) =>
        IsFreeGiftAvailable(type) && GetFreeGiftState(type).GetNextGiftCollectionTimeLeft(out _, out _) <= TimeSpan.Zero;

    /// <summary>The gifts of the cycle in which the player is, in their order.</summary>
    public static IReadOnlyList<RewardScheduleDefinition> GetCurrentCycleGifts(FreeGiftType type) => FreeGiftsDefinition.Get(type) is { } definition
        ? [.. definition.RewardCycle.Skip(definition.NumberOfGiftsPerCycle * GetFreeGiftState(type).CycleIndex).Take(definition.NumberOfGiftsPerCycle)]
        : [];

    /// <summary>When the next gift of any kind comes; null when none is to come.</summary>
    public static DateTime? GetNextCollectableGiftTime() => FreeGiftsDefinition.GetAll()
        .Where(definition => definition.Enabled)
        .Select(definition => GetCollectionTime(definition.FreeGift))
        .Where(time => time > ServerTime.CurrentTime)
        .Min(time => (DateTime?)time);

    /// <summary>Takes the next gift. The callback gets what it is, or null when there was none to take.</summary>
    public static void CollectGift(FreeGiftType type, Action<ContentReceived?>? callback) => PlayerRequest.Post(
        Endpoints.ClaimGift, new ClaimGiftRequest { FreeGiftType = type }, UpdateTypes.FreeGiftClaimed, update => callback?.Invoke(update is null ? null : new ContentReceived(update)));

    private static DateTime GetCollectionTime(FreeGiftType type)
    {
        GetFreeGiftState(type).GetNextGiftCollectionTimeLeft(out DateTime time, out _);
        return time;
    }
}
