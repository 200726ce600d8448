using Corvane.Platform.Metrics;

namespace Corvane.Meta.Adverts;

/// <summary>Counts what players see of the studio's other games, and where they follow.</summary>
internal static class CrossPromoReport
{
    /// <summary>Listens to a service for as long as it lives.</summary>
    public static void Follow(CrossPromo service)
    {
        service.Initialised += static known => Count(nameof(CrossPromo.Initialised), amount: known.Ads.Count);
        service.LaunchButtonShown += static (game, impressions) => Count(nameof(CrossPromo.LaunchButtonShown), game, impressions);
        service.FullScreenViewRequested += static (known, place) => Count(nameof(CrossPromo.FullScreenViewRequested), known.Ads[place]);
        service.FullScreenViewShown += static game => Count(nameof(CrossPromo.FullScreenViewShown), game);
        service.FullScreenButtonClicked += static game => Count(nameof(CrossPromo.FullScreenButtonClicked), game);
        service.FullScreenViewClosed += static () => Count(nameof(CrossPromo.FullScreenViewClosed));
    }

    private static void Count(string moment, CrossPromoAd? game = null, int? amount = null) => MetricsCollector.Collect(new MetricsEvent.OtherGames(moment, game?.Name, amount));
}
