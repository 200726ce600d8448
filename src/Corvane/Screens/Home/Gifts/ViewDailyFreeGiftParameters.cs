using Corvane.Backend.Player;
using Corvane.Data.Rewards;
using Corvane.Ui.Framework;

namespace Corvane.Screens.Home;

/// <summary>One of the gifts of a day.</summary>
public sealed class ViewDailyFreeGiftParameters : ViewParameters
{
    /// <summary>How many of them the player has taken, and when.</summary>
    public required FreeGiftState TrackedFreeGiftState { get; init; }

    public required RewardScheduleDefinition GiftDefinition { get; init; }

    /// <summary>The gift's place among those of the day, from 0 on.</summary>
    public int GiftCycleIndex { get; init; }

    /// <summary>All gifts of the day are taken.</summary>
    public bool IsEmpty { get; init; }

    /// <summary>Hears that the player wants the gift.</summary>
    public required Action<ViewDailyFreeGift> CollectGiftCallback { get; init; }
}
