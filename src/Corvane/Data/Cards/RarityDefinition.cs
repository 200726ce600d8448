using Corvane.Data.Looks;
using Corvane.Localisation;
using Tarvo.Enums;
using Record = ClientDataApi.RarityDefinition;

namespace Corvane.Data.Cards;

/// <summary>How things of a rarity look, and what each level of them costs and earns.</summary>
public sealed class RarityDefinition : DataDefinition<Rarities, RarityDefinition>
{
    /// <summary>The rarity of things that have none.</summary>
    public const Rarities NoRarity = 0;

    private static readonly Colour s_ink = Colour.Parse("#0C2C36");

    private readonly Record m_definitionData;
    private readonly Dictionary<GachaInventoryType, RarityGatchaInventoryTypeDefinition> m_gatchaInventoryTypeDefinition = [];

    public RarityDefinition(Record record)
    {
        m_definitionData = record;
        foreach (ClientDataApi.RarityGachaInventoryType ladder in record.LevelData?.OfType<ClientDataApi.RarityGachaInventoryType>() ?? [])
        {
            m_gatchaInventoryTypeDefinition.Add(ladder.GachaInventoryType, new RarityGatchaInventoryTypeDefinition(ladder));
        }
    }

    public Rarities RarityID => m_definitionData.Rarity;

    public Strings NameStringID => m_definitionData.Label?.Name ?? 0;

    public string Name => StringTable.GetString(NameStringID);

    /// <summary>The place among the rarities, the most common first.</summary>
    public int Order => m_definitionData.Order;

    public Sprite? FrameSprite => m_definitionData.Image?.CardFrame.Asset<Sprite>();

    public Sprite? SecondFrameSprite => m_definitionData.Image?.SecondCardFrame.Asset<Sprite>();

    public Colour BackgroundGradientStart => m_definitionData.GradientStart.ToColour();

    public Colour BackgroundGradientEnd => m_definitionData.GradientEnd.ToColour();

    /// <summary>Cards are light, and an older server knows no colours of texts.</summary>
    public Colour TitleColor => m_definitionData.TitleColor is { } own ? own.ToColour() : s_ink;

    public Colour SubtitleColor => m_definitionData.SubtitleColor is { } own ? own.ToColour() : s_ink;

    public Colour PanelColor => m_definitionData.PanelColor.ToColour();

    /// <summary>The colours of the rarity, or null.</summary>
    public ThemeAsset? ColourAsset => m_definitionData.ColourAsset.Asset<ThemeAsset>();

    /// <summary>The levels of one kind of item, or null.</summary>
    public RarityGatchaInventoryTypeDefinition? GetRarityGatchaInventoryTypeDefinition(GachaInventoryType type) =>
        m_gatchaInventoryTypeDefinition.GetValueOrDefault(type);

    /// <summary>The levels of one kind of item at this rarity.</summary>
    public sealed class RarityGatchaInventoryTypeDefinition(ClientDataApi.RarityGachaInventoryType record)
    {
        private readonly RarityCardLevelDefinition[] m_levelDefinitions =
            [.. record.Levels?.Take(record.NumLevels).Select(level => new RarityCardLevelDefinition(level ?? new())) ?? []];

        public int MaxLevel => record.MaxLevel;

        /// <summary>What leads from a level to the next one, or null.</summary>
        public RarityCardLevelDefinition? GetRarityCardLevelDefinition(int level) => m_levelDefinitions.ElementAtOrDefault(level);
    }

    /// <summary>The step from one level to the next.</summary>
    public sealed class RarityCardLevelDefinition(ClientDataApi.RarityCardLevels record)
    {
        public int RequiredCardsToUpgrade => record.RequiredCardsToUpgrade;

        /// <summary>The bundle whose cost is the price.</summary>
        public StoreBundles UpgradeStoreBundleId => record.UpgradeStoreBundleId;

        public int XpAward => record.XpAward;
    }
}
