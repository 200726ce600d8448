using Corvane.Data.Cards;
using Corvane.Data.Chests;
using Corvane.Data.Store;
using Corvane.Meta.Economy;
using Tarvo.Enums;

namespace Corvane.Screens.Chests;

/// <summary>The cards that came out of one box or bundle.</summary>
public sealed class SourcedContent(int source)
{
    private readonly List<GatchaCardDelta> m_content = [];

    /// <summary>A kind of box, a bundle, or 0 for what came without either.</summary>
    public int Source { get; } = source;

    public ChestTypeDefinition? Chest { get; } = ChestDefinitions.GetChestTypeDefinition((ChestType)source);

    public bool IsChest => Chest is not null;

    public bool IsStoreBundle => StoreBundleDefinition.Get((StoreBundles)Source) is not null;

    /// <summary>Each thing once, in the order in which they came.</summary>
    public IReadOnlyList<GatchaCardDelta> Content => m_content;

    /// <summary>Puts cards by where they came from, bundles first.</summary>
    public static List<SourcedContent> Group(IEnumerable<GatchaCardDelta> cards)
    {
        List<SourcedContent> sources = [];
        foreach (GatchaCardDelta card in cards)
        {
            SourcedContent? source = sources.Find(one => one.Source == card.Source);
            if (source is null)
            {
                sources.Add(source = new SourcedContent(card.Source));
            }
            source.IngestContent(card);
        }
        return [.. sources.OrderByDescending(source => source.IsStoreBundle)];
    }

    /// <summary>All of it in one list, the rarest last.</summary>
    public static IReadOnlyList<GatchaCardDelta> Summarise(IEnumerable<SourcedContent> sources)
    {
        var summary = new SourcedContent(0);
        foreach (GatchaCardDelta card in sources.SelectMany(source => source.Content))
        {
            summary.IngestContent(card);
        }
        return [.. summary.Content
            .OrderBy(card => GatchaCardTypeDefinition.Get(card.GatchaCardType)?.Order)
            .ThenBy(card => RarityDefinition.Get(card.Rarity)?.Order)
            .ThenBy(card => card.AmountDelta)];
    }

    private void IngestContent(GatchaCardDelta card)
    {
        int known = m_content.FindIndex(one => one.GatchaCardType == card.GatchaCardType && one.Target == card.Target);
        if (known < 0)
        {
            m_content.Add(card);
        }
        else
        {
            m_content[known] = m_content[known] with { AmountDelta = m_content[known].AmountDelta + card.AmountDelta };
        }
    }
}
