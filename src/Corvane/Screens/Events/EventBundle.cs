using Corvane.Data.Bundles;
using Corvane.Data.LiveEvents;
using Corvane.Screens.Store;

namespace Corvane.Screens.Events;

/// <summary>What a live event looks like. It comes with the event's own content, under the same name; what it leaves out looks as usual.</summary>
public sealed class EventBundle : DataAsset
{
    /// <summary>An offer that the event makes in the store.</summary>
    public StoreBundleDefinitionView? StoreEntryTemplate { get; private set; }

    /// <summary>The shelf on which its offers stand.</summary>
    public StoreLayoutDefinitionView? StoreHeaderTemplate { get; private set; }

    /// <summary>A wide picture: the event's sign stands right of the middle, and the player's kart finds room left of it.</summary>
    public Sprite? EventInstanceBanner { get; private set; }

    public Sprite? EventInstanceInterstitialPre { get; private set; }

    public Sprite? EventInstanceInterstitialStart { get; private set; }

    public Sprite? EventInstanceInterstitialDuring { get; private set; }

    public Sprite? EventInstanceInterstitialEnd { get; private set; }

    /// <summary>The game ships with this content; nothing has to be fetched.</summary>
    public bool IsBundledLocally { get; private set; }

    /// <summary>The looks in a content bundle; null when it has none, or has not come.</summary>
    public static EventBundle? Find(string? bundleName) =>
        bundleName is { Length: > 0 } && AssetManager.Instance.OrNull() is { } assets && assets.IsBundleLoaded(bundleName) && assets.HasAsset(bundleName) ? assets.LoadObject<EventBundle>(bundleName, bundleName) : null;

    /// <summary>The picture of an announcement.</summary>
    public Sprite? GetInterstitial(EventAnnouncementType type) => type switch
    {
        EventAnnouncementType.Pre => EventInstanceInterstitialPre,
        EventAnnouncementType.Start => EventInstanceInterstitialStart,
        EventAnnouncementType.During => EventInstanceInterstitialDuring,
        EventAnnouncementType.End => EventInstanceInterstitialEnd,
        _ => null,
    };
}
