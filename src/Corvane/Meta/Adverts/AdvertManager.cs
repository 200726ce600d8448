using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Data.Store;
using Corvane.Meta.Economy;
using Tarvo.Enums;

namespace Corvane.Meta.Adverts;

/// <summary>Shows one advert at a time, where and as often as the game's data allow, and sells what an advert would have brought where there is none.</summary>
public sealed class AdvertManager : ISystem
{
    private static readonly (string Key, AdvertTypes Place)[] s_reported =
        [("PRAState", AdvertTypes.PostRace), ("CFRAState", AdvertTypes.FreeSoftCurrencyA), ("CDAState", AdvertTypes.ChestDoubler), ("CUAState", AdvertTypes.ChestUnlock), ("MBAState", AdvertTypes.MenuBanner)];

    private readonly IAdvertising m_advertising;
    private readonly Dictionary<AdvertTypes, Advert> m_adverts;
    private bool m_isPlaying;

    public AdvertManager(IAdvertising advertising)
    {
        m_advertising = advertising;
        Dictionary<AdvertCategoryTypes, Flags> switches = (DataManager.GameDefinitions?.AdvertCategories ?? []).ToDictionary(category => category!.Type, category => category!.DeactivationFlagType);
        m_adverts = (DataManager.GameDefinitions?.Adverts ?? []).OfType<ClientDataApi.AdvertsDefinition>()
            .ToDictionary(one => one.Type, one => new Advert(one, switches.GetValueOrDefault(one.CategoryType), advertising));
        ProcessManager.SubscribeToAction(this, SystemAction.Initialise, _ =>
        {
            QXPropertyStore.AddHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
            QXDeveloperDiagnostics.AddHandler(Report);
        });
        ProcessManager.SubscribeToAction(this, SystemAction.Shutdown, _ =>
        {
            QXPropertyStore.RemoveHandlers(OnPropertyStoreLoad, OnPropertyStoreSave);
            QXDeveloperDiagnostics.RemoveHandler(Report);
        });
    }

    /// <summary>What the player pays where there is no advert to watch.</summary>
    public static ResourceAmount? AdvertUnavailableFallbackCost =>
        StoreBundleDefinition.Get(StoreBundles.AdvertUnavailableFallback) is { } bundle ? StoreManager.GetResourceAmountCost(bundle) : null;

    /// <summary>The place whose advert was shown last.</summary>
    public AdvertTypes LastPlayedAdvertType { get; private set; }

    /// <summary>A place by its name; null where the data know none.</summary>
    public Advert? GetAdvert(AdvertTypes type) => m_adverts.GetValueOrDefault(type);

    public bool IsAdvertTypeEnabled(AdvertTypes type) => GetAdvert(type) is { IsEnabled: true };

    /// <summary>Whether an advert may come there now, and there is one.</summary>
    public bool CanShowAdvert(AdvertTypes type) => !m_isPlaying && GetAdvert(type) is { } advert && advert.IsAvailable() && ServerTime.CurrentTime > advert.GetReadyAt();

    /// <summary>
    /// Shows an advert if one may come now. The callback comes once, and tells whether it was seen to its end. Whoever wanted to see one for a reward, but was
    /// shown none, is not to blame: that counts, too.
    /// </summary>
    public void ShowAdvert(AdvertTypes type, Action<bool>? callback)
    {
        if (!CanShowAdvert(type))
        {
            callback?.Invoke(false);
            return;
        }
        Advert advert = m_adverts[type];
        m_isPlaying = true;
        LastPlayedAdvertType = type;
        bool isRewarded = advert.AdvertCategoryType == AdvertCategoryTypes.RewardedAdvert;
        m_advertising.Show(advert.AdvertCategoryType, (isPlayed, isSeen) =>
        {
            m_isPlaying = false;
            if (isSeen && isRewarded)
            {
                ForAll(one => one.RewardReceived());
            }
            advert.SetAdvertShown();
            QXPropertyStore.SaveImmediate();
            callback?.Invoke(isSeen || (isRewarded && !isPlayed));
        });
    }

    /// <summary>The player has been through a race and is back in the menus.</summary>
    public void GameLoopComplete()
    {
        ForAll(one => one.GameLoopComplete());
        QXPropertyStore.SaveImmediate();
    }

    /// <summary>Buys what an advert would have brought. The callback comes once with what it is, or with null; who cannot pay is told so.</summary>
    public static void PurchaseFallbackBundle(Action<ContentReceived?> callback)
    {
        if (ResourceManager.CanAfford(AdvertUnavailableFallbackCost))
        {
            StoreManager.PurchaseStoreBundle(StoreBundles.AdvertUnavailableFallback, callback);
        }
        else
        {
            StoreManager.OnCannotAfford.Invoke();
            callback(null);
        }
    }

    /// <summary>Which kinds of adverts the platform has, and why none comes in a place.</summary>
    private void Report(IDictionary<string, string> diagnostics)
    {
        foreach ((string key, AdvertCategoryTypes kind) in new[] { ("IAStatus", AdvertCategoryTypes.Interstitial), ("RVAStatus", AdvertCategoryTypes.RewardedAdvert), ("BAStatus", AdvertCategoryTypes.BannerAdvert) })
        {
            diagnostics[key] = m_advertising.IsAvailable(kind) ? "Available" : "Unavailable";
        }
        foreach ((string key, AdvertTypes place) in s_reported)
        {
            diagnostics[key] = GetAdvert(place)?.GetDiagnosticsString() ?? "Unknown";
        }
    }

    private void ForAll(Action<Advert> change)
    {
        foreach (Advert advert in m_adverts.Values)
        {
            change(advert);
        }
    }

    private void OnPropertyStoreLoad(QXPropertyList properties, bool isNewFile) => ForAll(one => one.Load(properties));

    private void OnPropertyStoreSave(QXPropertyList properties) => ForAll(one => one.Save(properties));
}
