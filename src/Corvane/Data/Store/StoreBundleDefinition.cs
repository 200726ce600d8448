using Corvane.Localisation;
using Tarvo.Enums;
using Record = ClientDataApi.StoreBundleDefinition;
using Resource = Tarvo.Enums.Resources;
using StoreTierContentAndCost = ClientDataApi.StoreTierContentAndCost;

namespace Corvane.Data.Store;

/// <summary>Something that the game sells or pays out. What is in it and what it costs may differ by the player's tier.</summary>
public sealed partial class StoreBundleDefinition(Record record) : DataDefinition<StoreBundles, StoreBundleDefinition>
{
    /// <summary>The platform's store has told what the offer costs in real money.</summary>
    public FastAction? OnStoreResponse { get; set; }

    /// <summary>The player is paying for it with real money.</summary>
    public FastAction? OnPurchaseInProgress { get; set; }

    /// <summary>The player is paying for another offer with real money.</summary>
    public FastAction? OnOtherPurchaseInProgress { get; set; }

    /// <summary>That payment is over, whichever offer it was for.</summary>
    public FastAction? OnAnyPurchaseComplete { get; set; }

    public StoreBundles StoreBundleID => record.StoreBundle;

    public bool Enabled => record.Enabled;

    public StoreBundleType BundleType => record.StoreBundleType;

    /// <summary>It is paid for with real money.</summary>
    public bool IsIAP => BundleType == StoreBundleType.IAP;

    public string ProductId => record.ProductId ?? "";

    public int PurchaseLimit => record.PurchaseLimit;

    public double IapValueForMetrics => record.IapValueForMetrics;

    /// <summary>This device has none of the stores that some bundles are meant for.</summary>
    public bool ValidForPlatform => record.Platform == 0;

    public Strings NameStringID => record.Label?.Name ?? 0;

    public Strings PromoStringID => record.Label?.Description ?? 0;

    public string Name => StringTable.GetString(NameStringID);

    /// <summary>Names of templates: the offer's card, and what is shown while it is opened.</summary>
    public string UITemplate => record.UiTemplate ?? "";

    public string OpeningTemplate => record.OpeningTemplate ?? "";

    /// <summary>Whether the offer shows off a power-up, a kart part or a profile item, and which.</summary>
    public bool HasGlimletData => record.HasGlimletData;

    public Glimlet Glimlet => record.Glimlet;

    public bool HasCarPartData => record.HasCarPartData;

    public CarPart CarPart => record.CarPart;

    public bool HasProfileItemData => record.HasProfileItemData;

    public ProfileItem ProfileItem => record.ProfileItem;

    public ProfileItemType ProfileItemType => record.ProfileItemType;

    public Sprite? ClosedContainerSprite => record.Image?.Icon.Asset<Sprite>();

    public Sprite? OpenedContainerSprite => record.Image?.SecondaryIcon.Asset<Sprite>();

    public Sprite? ContainerTopOpen => record.Image?.LargeTopOpen.Asset<Sprite>();

    public Sprite? ContainerTopOpenVariant => record.Image?.LargeTopOpenVariant.Asset<Sprite>();

    public Sprite? ContainerTopClosed => record.Image?.LargeTopClosed.Asset<Sprite>();

    public Sprite? ContainerTopClosedVariant => record.Image?.LargeTopClosedVariant.Asset<Sprite>();

    public Sprite? ContainerBottom => record.Image?.LargeBottom.Asset<Sprite>();

    public Sprite? ContainerBottomVariant => record.Image?.LargeBottomVariant.Asset<Sprite>();

    /// <summary>What players of the local player's tier get.</summary>
    public IReadOnlyList<ClientDataApi.StoreBundleContent?> StoreBundleContent => GetContentAndCosts(PlayerTier)?.Contents ?? [];

    /// <summary>The rarity of the kart part that it draws; 0 for all else.</summary>
    public Rarities DrawnPart => StoreBundleContent is not [{ } content] ? 0 : content.Category switch
    {
        StoreBundleCategory.RandomCarPart => Rarities.Rare,
        StoreBundleCategory.RandomCarPartGold => Rarities.Mythical,
        _ => 0,
    };

    /// <summary>Tells the league of the local player, whose prices count.</summary>
    public static Func<Tiers> LocalPlayerTier { get; set; } = () => 0;

    private static Tiers PlayerTier => LocalPlayerTier();

    /// <summary>The entry of a tier, else the one for all tiers, else null.</summary>
    public StoreTierContentAndCost? GetContentAndCosts(Tiers tier)
    {
        StoreTierContentAndCost?[] entries = record.CostAndContents ?? [];
        return Array.Find(entries, entry => entry is not null && entry.Tier == tier) ?? Array.FindLast(entries, entry => entry?.Tier == 0);
    }

    /// <summary>The price for the local player. What costs real money costs none of the game's own.</summary>
    public int GetCost(out Resource resource) => GetCostForTier(PlayerTier, out resource);

    public int GetCostForTier(Tiers tier, out Resource resource)
    {
        ClientDataApi.StoreBundleCost? cost = IsIAP ? null : GetContentAndCosts(tier)?.Costs?.FirstOrDefault();
        resource = cost?.Type ?? Resource.Currency;
        return cost?.Amount ?? 0;
    }
}
