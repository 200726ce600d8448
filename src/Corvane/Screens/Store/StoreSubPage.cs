using Corvane.Data;
using Corvane.Data.Store;
using Corvane.Meta.Economy;
using Corvane.Screens.Events;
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
    private readonly Dictionary<Component, Component> m_madeOf = [];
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
            Build(all);
        }
        int place = 0;
        for (int i = 0; i < all.Length; i++)
        {
            PutAt(m_storeLayouts[i].Transform, m_contentTransform, i);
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

    /// <summary>Makes as many shelves and cards as are needed; those of an event look like it. They are used again, so that keys keep their place.</summary>
    private void Build((StoreLayout Shelf, StoreBundles[] Offers)[] all)
    {
        EventBundle?[] looks = [.. all.Select(one => EventBundle.Find(one.Shelf.AssetBundle))];
        // cards leave a shelf before it can go
        m_offers.ForEach(card => card.Transform.SetParent(m_contentTransform, keepWorld: false));
        Refill(m_storeLayouts, all.Zip(looks, (one, look) => look.OrNull()?.StoreHeaderTemplate.OrNull() ?? TemplateOf<StoreLayoutDefinitionView>(one.Shelf.LayoutDefinition.UITemplate, m_shelfTemplate)), static _ => { });
        Refill(m_offers, all.Zip(looks).SelectMany(one => one.First.Offers.Select(offer => one.Second.OrNull()?.StoreEntryTemplate.OrNull()
            ?? TemplateOf<StoreBundleDefinitionView>(StoreBundleDefinition.Get(offer)!.UITemplate, m_offerTemplate))), card =>
        {
            card.Button.OnClick.AddListener(() => OnSubmitted?.Invoke(card));
            card.Button.SetNavigationAction(() => OnNavigated?.Invoke(card));
        });
    }

    /// <summary>What the definitions name, or the usual one.</summary>
    private static T TemplateOf<T>(string name, string usual) where T : Component => (name.Asset<SceneObject>().OrNull() ?? Engine.Resources.Load<SceneObject>(usual)!).GetComponent<T>()!;

    /// <summary>Puts one view of each template into a list, in this order, and makes only those that it lacks.</summary>
    private void Refill<T>(List<T> views, IEnumerable<T> templates, Action<T> onMade) where T : Component
    {
        List<T> spare = [.. views];
        views.Clear();
        foreach (T template in templates)
        {
            T? view = spare.Find(one => m_madeOf[one] == template);
            if (view == null)
            {
                view = Instantiate(template.SceneObject, m_contentTransform).GetComponent<T>()!;
                m_madeOf[view] = template;
                onMade(view);
            }
            spare.Remove(view);
            views.Add(view);
        }
        foreach (T gone in spare)
        {
            m_madeOf.Remove(gone);
            Destroy(gone.SceneObject);
        }
    }
}
