using Corvane.Data.Store;
using Corvane.Meta.Economy;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Store;

/// <summary>The shelves of a tab of the store. It keeps its place while offers come and go.</summary>
public sealed class StoreSubPage : Component
{
    /// <summary>Room above an offer, so that the heading of its shelf is seen with it.</summary>
    private const float HeadingHeight = 76;

    private readonly Transform m_contentTransform = null!;
    private readonly ScrollRect m_list = null!;
    private readonly string m_shelfTemplate = "store_shelf";
    private readonly string m_offerTemplate = "store_offer";
    private readonly List<StoreLayoutDefinitionView> m_storeLayouts = [];
    private readonly List<StoreBundleDefinitionView> m_offers = [];
    private string m_shown = "";

    /// <summary>The player looks at an offer.</summary>
    public event Action<StoreBundleDefinitionView>? OnNavigated;

    /// <summary>The player wants an offer.</summary>
    public event Action<StoreBundleDefinitionView>? OnSubmitted;

    public IReadOnlyList<StoreBundleDefinitionView> Offers => m_offers;

    /// <summary>Shows the shelves that are open. Only other shelves are built anew.</summary>
    public void Show(IReadOnlyList<StoreLayout> shelves)
    {
        (StoreLayout Shelf, StoreBundles[] Offers)[] all = [.. shelves.Select(shelf => (shelf, OffersOf(shelf))).Where(one => one.Item2.Length > 0)];
        string shown = string.Join(' ', all.Select(one => $"{one.Shelf.LayoutDefinition.StoreSection}.{one.Shelf.EventEnrolment?.EventId}:{string.Join(',', one.Offers)}"));
        if (shown != m_shown)
        {
            m_shown = shown;
            Build(all.Length, all.Sum(one => one.Offers.Length));
        }
        int place = 0;
        for (int i = 0; i < all.Length; i++)
        {
            m_storeLayouts[i].SetUp(all[i].Shelf);
            for (int j = 0; j < all[i].Offers.Length; j++)
            {
                StoreBundleDefinitionView card = m_offers[place++];
                PutAt(card.Transform, m_storeLayouts[i].ContentRoot, j);
                card.SetUp(all[i].Offers[j], all[i].Shelf.EventEnrolment);
            }
        }
    }

    /// <summary>Brings an offer into sight together with the heading of its shelf.</summary>
    public void Reveal(StoreBundleDefinitionView offer) => m_list.Reveal((RectTransform)offer.Transform, HeadingHeight);

    /// <summary>Cards go from shelf to shelf when others open or close.</summary>
    private static void PutAt(Transform card, Transform shelf, int place)
    {
        if (card.Parent != shelf)
        {
            card.SetParent(shelf, keepWorld: false);
        }
        if (card.SiblingIndex != place)
        {
            card.SiblingIndex = place;
        }
    }

    private static StoreBundles[] OffersOf(StoreLayout shelf) =>
        [.. shelf.LayoutDefinition.ValidForPlatform ? shelf.LayoutDefinition.Contents.Where(offer => StoreBundleDefinition.Get(offer) is { } definition && StoreManager.IsOnOffer(definition)) : []];

    /// <summary>Makes as many shelves and cards as are needed. They are used again, so that keys keep their place.</summary>
    private void Build(int shelves, int offers)
    {
        for (; m_storeLayouts.Count < shelves;)
        {
            m_storeLayouts.Add(Instantiate(Engine.Resources.Load<SceneObject>(m_shelfTemplate)!, m_contentTransform).GetComponent<StoreLayoutDefinitionView>()!);
        }
        for (; m_offers.Count < offers;)
        {
            StoreBundleDefinitionView card = Instantiate(Engine.Resources.Load<SceneObject>(m_offerTemplate)!, m_storeLayouts[0].ContentRoot).GetComponent<StoreBundleDefinitionView>()!;
            card.Button.OnClick.AddListener(() => OnSubmitted?.Invoke(card));
            card.Button.SetNavigationAction(() => OnNavigated?.Invoke(card));
            m_offers.Add(card);
        }
        for (; m_offers.Count > offers; m_offers.RemoveAt(m_offers.Count - 1))
        {
            Destroy(m_offers[^1].SceneObject);
        }
        for (; m_storeLayouts.Count > shelves; m_storeLayouts.RemoveAt(m_storeLayouts.Count - 1))
        {
            Destroy(m_storeLayouts[^1].SceneObject);
        }
    }
}
