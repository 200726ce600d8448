using Tarvo.Enums;

namespace Corvane.Data.Rewards;

/// <summary>One line in a list of rewards: what it is, and how much of it.</summary>
public sealed class ViewRewardParameters : ViewParameters
{
    /// <summary>A line from a bundle.</summary>
    public ViewRewardParameters(StoreBundleCategory bundleCategory, int amount) => (BundleCategory, RewardAmountMin, RewardAmountMax) = (bundleCategory, amount, amount);

    /// <summary>A line from a chest. Only currencies come in a range.</summary>
    public ViewRewardParameters(GachaDrawType drawType, int amountMin, int? amountMax = null) => (DrawType, RewardAmountMin, RewardAmountMax) = (drawType, amountMin, amountMax ?? amountMin);

    /// <summary>An empty place.</summary>
    public ViewRewardParameters()
    {
    }

    public StoreBundleCategory BundleCategory { get; }

    public GachaDrawType DrawType { get; }

    public int RewardAmountMin { get; }

    /// <summary>The upper end of a range; the same as the lower one when the amount is certain.</summary>
    public int RewardAmountMax { get; }

    /// <summary>The rarity of what is drawn by lot.</summary>
    public Rarities Rarity { get; init; }

    /// <summary>Which card of the driver; 0 for the whole driver.</summary>
    public TuneUpCard TuneUpCardType { get; init; }

    public Characters TargetCharacter { get; init; }

    public Glimlet TargetGlimlet { get; init; }

    public Tarvo.Enums.Resources TargetResource { get; init; }

    public ChestType TargetChest { get; init; }

    public CarPart TargetCarPart { get; init; }

    public ProfileItem TargetProfileItem { get; init; }

    public bool IsEmpty => BundleCategory == 0 && DrawType == 0;
}
