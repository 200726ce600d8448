namespace Corvane.Meta.Adverts;

/// <summary>What is there to tell of other games.</summary>
/// <param name="Ads">The games, in their order.</param>
/// <param name="FirstAd">The name of the one to begin with.</param>
/// <param name="PressToPlayString">What the button to the store says.</param>
public sealed record CrossPromoMetaData(IReadOnlyList<CrossPromoAd> Ads, string FirstAd, string PressToPlayString)
{
    public int GetFirstAdIndex() => Math.Max(0, Ads.Select(ad => ad.Name).ToList().IndexOf(FirstAd));
}
