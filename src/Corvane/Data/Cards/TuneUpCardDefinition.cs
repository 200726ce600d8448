using Corvane.Localisation;
using Tarvo.Enums;
using Image = ClientDataApi.Image;

namespace Corvane.Data.Cards;

/// <summary>One of the three cards that make a driver better.</summary>
public sealed class TuneUpCardDefinition : DataDefinition<TuneUpCard, TuneUpCardDefinition>
{
    private readonly ClientDataApi.TuneUpCardDefinition m_definitionData;
    private readonly Dictionary<Rarities, Image?> m_images = [];

    public TuneUpCardDefinition(ClientDataApi.TuneUpCardDefinition record)
    {
        m_definitionData = record;
        foreach (ClientDataApi.TuneUpCardRarityDefinition rarity in record.Rarities?.OfType<ClientDataApi.TuneUpCardRarityDefinition>() ?? [])
        {
            m_images[rarity.Rarity] = rarity.Image;
        }
    }

    public TuneUpCard TuneUpCardID => m_definitionData.TuneUpCard;

    public Strings NameStringID => m_definitionData.Label?.Name ?? 0;

    public string Name => StringTable.GetString(NameStringID);

    public string SubTitle => StringTable.GetString(m_definitionData.Label?.SubTitle ?? 0);

    public Strings DisplayedStat1NameStringID => m_definitionData.Label?.Stat1 ?? 0;

    public string DisplayedStat1Name => StringTable.GetString(DisplayedStat1NameStringID);

    public Strings DisplayedStat2NameStringID => m_definitionData.Label?.Stat2 ?? 0;

    public string DisplayedStat2Name => StringTable.GetString(DisplayedStat2NameStringID);

    public Sprite? Icon => m_definitionData.Image?.Icon.Asset<Sprite>();

    /// <summary>The card of a driver's card type, or null for other types.</summary>
    public static TuneUpCardDefinition? Get(GachaCardType type) => type switch
    {
        GachaCardType.CharacterSpeed => Get(TuneUpCard.Speed),
        GachaCardType.CharacterTechnique => Get(TuneUpCard.Technique),
        GachaCardType.CharacterPower => Get(TuneUpCard.Power),
        _ => null,
    };

    public Sprite? Stat1Icon(Rarities rarity) => m_images.GetValueOrDefault(rarity)?.Icon.Asset<Sprite>();

    public Sprite? Stat2Icon(Rarities rarity) => m_images.GetValueOrDefault(rarity)?.SecondaryIcon.Asset<Sprite>();

    public Sprite? IconBackground(Rarities rarity) => m_images.GetValueOrDefault(rarity)?.Background.Asset<Sprite>();

    public Sprite? DetailedIcon(Rarities rarity) => m_images.GetValueOrDefault(rarity)?.Main.Asset<Sprite>();
}
