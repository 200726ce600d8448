using ClientDataApi;
using Corvane.Data.Cards;
using Corvane.Data.Rewards;
using Tarvo.Enums;
using Record = ClientDataApi.ChestTypeDefinition;

namespace Corvane.Data.Chests;

/// <summary>A chest as players of one tier find it: what is in it for certain, and how much of what is drawn by lot.</summary>
public sealed partial class ChestTypeDefinition : ChestCategoryDefinition
{
    private readonly Record m_definitionData;

    public ChestTypeDefinition(Record record, ClientDataApi.ChestCategoryDefinition category) : base(category)
    {
        m_definitionData = record;
        PopulateSpecificCardLists();
    }

    public ChestType Type => m_definitionData.ChestType;

    /// <summary>The tier in which it is found; 0 for all.</summary>
    public Tiers Tier => m_definitionData.Tier;

    public Sprite? ChestTopOpen => m_definitionData.Image?.LargeTopOpen.Asset<Sprite>();

    public Sprite? ChestTopOpenVariant => m_definitionData.Image?.LargeTopOpenVariant.Asset<Sprite>();

    public Sprite? ChestTopClosed => m_definitionData.Image?.LargeTopClosed.Asset<Sprite>();

    public Sprite? ChestTopClosedVariant => m_definitionData.Image?.LargeTopClosedVariant.Asset<Sprite>();

    public Sprite? ChestBottom => m_definitionData.Image?.LargeBottom.Asset<Sprite>();

    public Sprite? ChestBottomVariant => m_definitionData.Image?.LargeBottomVariant.Asset<Sprite>();

    /// <summary>Cards of certain drivers that are always in it.</summary>
    public List<GatchaCharacterCardChange> SpecificCharacterTuneUpCards { get; } = [];

    /// <summary>Drivers of whom all three cards are always in it.</summary>
    public List<CharacterChange> SpecificCharacterCards { get; } = [];

    public List<GlimletChange> SpecificGlimletCards { get; } = [];

    public List<CarPartChange> SpecificCarParts { get; } = [];

    /// <summary>Chests hold no certain profile items so far.</summary>
    public List<ProfileItemChange> SpecificProfileItems { get; } = [];

    private IEnumerable<ChestSubTypeDefinition> SubTypes => m_definitionData.ChestSubTypeData?.OfType<ChestSubTypeDefinition>() ?? [];

    /// <summary>Lists what is always in the chest.</summary>
    public void PopulateSpecificCardLists()
    {
        SpecificCharacterTuneUpCards.Clear();
        SpecificCharacterCards.Clear();
        SpecificGlimletCards.Clear();
        SpecificCarParts.Clear();
        foreach (ChestSubTypeDefinition subType in SubTypes)
        {
            foreach (ChestSubTypeDrawsDefinition draws in subType.DrawsData?.OfType<ChestSubTypeDrawsDefinition>() ?? [])
            {
                foreach (GachaCard card in draws.SpecificCards ?? [])
                {
                    AddSpecificCard(GatchaCardDefinition.Get(card), subType.GachaDrawType, draws);
                }
            }
        }
        SpecificCharacterTuneUpCards.Sort((one, other) => (one.Character, one.TuneUpCardType).CompareTo((other.Character, other.TuneUpCardType)));
        RewardUtilities.TransferFullCharactersFromSubCardListToCharacterList(SpecificCharacterTuneUpCards, SpecificCharacterCards);
    }

    private void AddSpecificCard(GatchaCardDefinition? card, GachaDrawType drawType, ChestSubTypeDrawsDefinition draws)
    {
        switch (card?.GatchaCardType)
        {
            case GachaCardType.Glimlet:
                SpecificGlimletCards.Add(new GlimletChange((Glimlet)card.Target, draws.Rarity, draws.CardsMinimum));
                break;
            case GachaCardType.CharacterSpeed or GachaCardType.CharacterTechnique or GachaCardType.CharacterPower:
                SpecificCharacterTuneUpCards.Add(new GatchaCharacterCardChange(card.GatchaCard, (Characters)card.Target, drawType, draws.Rarity, draws.CardsMinimum));
                break;
            case GachaCardType.CarPart:
                SpecificCarParts.Add(new CarPartChange((CarPart)card.Target, draws.Rarity, draws.CardsMinimum));
                break;
        }
    }
}
