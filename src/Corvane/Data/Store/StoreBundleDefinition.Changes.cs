using Corvane.Data.Chests;
using Corvane.Data.Drivers;
using Corvane.Data.PowerUps;
using Corvane.Data.Profile;
using Corvane.Data.Rewards;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;
using StoreBundleContent = ClientDataApi.StoreBundleContent;

namespace Corvane.Data.Store;

/// <summary>What buying the bundle changes for the player, and how that is listed.</summary>
public sealed partial class StoreBundleDefinition
{
    public const int CarPartSetSize = 3;

    private Tiers m_tier;
    private StoreBundleResourceChange? m_resourceChanges;
    private List<ViewRewardParameters>? m_externalRewardViewParamList;
    private List<ViewRewardParameters>? m_externalSimpleRewardViewParamList;

    /// <summary>All that a player of the local player's tier gains and pays.</summary>
    public StoreBundleResourceChange ResourceChanges
    {
        get
        {
            if (m_resourceChanges is null || m_tier != PlayerTier)
            {
                RefreshResourceChanges();
            }
            return m_resourceChanges!;
        }
    }

    public ChestType Chest => ResourceChanges.Chest;

    /// <summary>There is a chest in it and nothing else, and it costs neither coins nor gems.</summary>
    public bool ContainsOnlyChest => ResourceChanges is { Chest: not 0, Characters: [], CarParts: [], RandomCarParts: [] } changes
        && changes.Changes.GetValueOrDefault(Resource.SoftCurrencyA) == 0 && changes.Changes.GetValueOrDefault(Resource.HardCurrencyA) == 0;

    /// <summary>Works out anew what the bundle changes, for the tier that the player has now.</summary>
    public void RefreshResourceChanges()
    {
        m_tier = PlayerTier;
        m_externalRewardViewParamList = m_externalSimpleRewardViewParamList = null;
        m_resourceChanges = new StoreBundleResourceChange();
        if (BundleType == StoreBundleType.Token || GetContentAndCosts(m_tier) is not { } entry)
        {
            return;
        }
        int cost = GetCostForTier(m_tier, out Resource resource);
        m_resourceChanges.Changes[resource] = -cost;
        foreach (StoreBundleContent content in entry.Contents?.OfType<StoreBundleContent>() ?? [])
        {
            Add(content, m_resourceChanges);
            RewardUtilities.TransferFullCharactersFromSubCardListToCharacterList(m_resourceChanges.CharacterCards, m_resourceChanges.Characters);
        }
    }

    /// <summary>All that is in the bundle; the simple list counts cards by their rarity in place of naming them. Callers share it.</summary>
    public List<ViewRewardParameters> GetAllRewardViewParameters(bool simplified)
    {
        StoreBundleResourceChange changes = ResourceChanges;
        return simplified
            ? m_externalSimpleRewardViewParamList ??= ContainsOnlyChest ? [new ViewRewardParameters(StoreBundleCategory.Chest, 1) { TargetChest = Chest }] : List(changes, simplified)
            : m_externalRewardViewParamList ??= ContainsOnlyChest && ChestDefinition is { } chest ? chest.GetAllRewardViewParameters(simplified: false) : List(changes, simplified);
    }

    private ChestTypeDefinition? ChestDefinition => ChestDefinitions.GetChestTypeDefinition(Chest);

    private static void Add(StoreBundleContent content, StoreBundleResourceChange changes)
    {
        (int item, int quantity) = (content.Item, content.Quantity);
        switch (content.Category)
        {
            case StoreBundleCategory.Glimlet:
                changes.Glimlets.Add(new GlimletChange((Glimlet)item, GlimletDefinition.Get((Glimlet)item)?.Rarity ?? 0, quantity));
                break;
            case StoreBundleCategory.Character:
                changes.Characters.Add(new CharacterChange((Characters)item, quantity));
                break;
            case StoreBundleCategory.CharacterSpeed or StoreBundleCategory.CharacterTechnique or StoreBundleCategory.CharacterPower:
                changes.CharacterCards.Add(new StoreBundleCharacterCardChange((Characters)item, content.Category, quantity));
                break;
            case StoreBundleCategory.Resource or StoreBundleCategory.PaidResource:
                changes.Changes[(Resource)item] = changes.Changes.GetValueOrDefault((Resource)item) + quantity;
                break;
            case StoreBundleCategory.RandomCarPart or StoreBundleCategory.RandomCarPartGold:
                changes.RandomCarParts.Add(new RandomCarPartChange(quantity, content.Category == StoreBundleCategory.RandomCarPartGold));
                break;
            case StoreBundleCategory.RandomCarPartSet or StoreBundleCategory.RandomCarPartSetGold:
                changes.RandomCarParts.Add(new RandomCarPartChange(quantity * CarPartSetSize, content.Category == StoreBundleCategory.RandomCarPartSetGold));
                break;
            case StoreBundleCategory.CarPart:
                changes.CarParts.Add(new CarPartChange((CarPart)item, CarPartDefinition.Get((CarPart)item)?.Rarity ?? 0, quantity));
                break;
            case StoreBundleCategory.ProfileItem:
                changes.ProfileItems.Add(ProfileChange(item, quantity));
                break;
            case StoreBundleCategory.ProfileBadge:
                changes.ProfileBadges.Add(ProfileChange(item, quantity));
                break;
            case StoreBundleCategory.ProfileTitle:
                changes.ProfileTitles.Add(ProfileChange(item, quantity));
                break;
            case StoreBundleCategory.ChestCategory:
                changes.Chest = ChestDefinitions.GetChestTypeFromCategory((ChestCategory)item, PlayerTier);
                break;
            case StoreBundleCategory.Chest:
                changes.Chest = (ChestType)item;
                break;
        }
    }

    private static ProfileItemChange ProfileChange(int item, int quantity) => new((ProfileItem)item, ProfileItemDefinition.Get((ProfileItem)item).Rarity, quantity);

    private List<ViewRewardParameters> List(StoreBundleResourceChange changes, bool simplified)
    {
        var list = new List<ViewRewardParameters>();
        foreach (Resource resource in new[] { Resource.HardCurrencyA, Resource.SoftCurrencyA, Resource.XP })
        {
            if (changes.Changes.GetValueOrDefault(resource) is > 0 and int amount)
            {
                list.Add(new ViewRewardParameters(StoreBundleCategory.Resource, amount) { TargetResource = resource });
            }
        }
        list.AddRange(changes.Characters.Select(driver => new ViewRewardParameters(StoreBundleCategory.Character, driver.Delta) { TargetCharacter = driver.Character }));
        list.AddRange(changes.CharacterCards.OfType<StoreBundleCharacterCardChange>().Select(card => simplified
            ? new ViewRewardParameters(StoreBundleCategory.Character, card.Delta) { Rarity = CharacterDefinition.Get(card.Character)?.Rarity(card.TuneUpCardType) ?? 0 }
            : new ViewRewardParameters(card.BundleCategory, card.Delta) { TuneUpCardType = card.TuneUpCardType, TargetCharacter = card.Character }));
        list.AddRange(changes.Glimlets.Select(one => simplified
            ? new ViewRewardParameters(StoreBundleCategory.Glimlet, one.Delta) { Rarity = one.Rarity }
            : new ViewRewardParameters(StoreBundleCategory.Glimlet, one.Delta) { TargetGlimlet = one.Glimlet }));
        list.AddRange(changes.CarParts.Select(one => simplified
            ? new ViewRewardParameters(StoreBundleCategory.CarPart, one.Delta) { Rarity = one.Rarity }
            : new ViewRewardParameters(StoreBundleCategory.CarPart, one.Delta) { TargetCarPart = one.CarPart }));
        list.AddRange(changes.RandomCarParts.Select(one => new ViewRewardParameters(one.IsGold ? StoreBundleCategory.RandomCarPartGold : StoreBundleCategory.RandomCarPart, one.Delta)));
        if (ChestDefinition is { } chest)
        {
            list.Add(new ViewRewardParameters(StoreBundleCategory.Chest, 1) { TargetChest = Chest, TargetCharacter = chest.SpecificCharacterCards is [{ } driver, ..] ? driver.Character : 0 });
            list.AddRange(chest.GetAllRewardViewParameters(simplified: false).Where(reward => reward.DrawType != GachaDrawType.Character));
        }
        AddProfile(StoreBundleCategory.ProfileItem, changes.ProfileItems);
        AddProfile(StoreBundleCategory.ProfileBadge, changes.ProfileBadges);
        AddProfile(StoreBundleCategory.ProfileTitle, changes.ProfileTitles);
        return list;

        void AddProfile(StoreBundleCategory category, List<ProfileItemChange> items) => list.AddRange(items.Select(one => simplified
            ? new ViewRewardParameters(category, one.Delta) { Rarity = one.Rarity }
            : new ViewRewardParameters(category, one.Delta) { TargetProfileItem = one.ProfileItem }));
    }
}
