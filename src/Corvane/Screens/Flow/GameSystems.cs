using Corvane.Backend;
using Corvane.Meta.Achievements;
using Corvane.Meta.Adverts;
using Corvane.Meta.Economy;
using Corvane.Meta.Leaderboards;
using Corvane.Meta.Platform;
using Corvane.Meta.Progress;
using Corvane.Platform;
using Corvane.Screens.App;
using Corvane.Screens.Lobby;

namespace Corvane.Screens.Flow;

/// <summary>
/// The services that are no components. Each subscribes to the registry's actions when it is made: the app's start calls Initialise, and
/// whatever a service begins there it ends at Shutdown.
/// </summary>
public static class GameSystems
{
    /// <summary>In the order in which they are made; later ones find earlier ones.</summary>
    private static readonly Func<ISystem?>[] s_makers =
    [
        () => new ClientSettingsManager(),
        () => new QXNativeShare(),
        () => new ExternalServicesManager(
            () => ProcessManager.GetSystemSafe<LegalPlugin>() is { IsAccessGranted: true },
            () => ProcessManager.GetSystemSafe<LegalPlugin>() is { IsAppInRestrictedMode: true }),
        () => new QXTrackingEvent(() => HomeServices.Attribution),
        () => new AdvertManager(new QXAdvertising()),
        () => new CrossPromo(SystemConfiguration.GetConfig<CrossPromoConfigurationAsset>()),
        () => new ChestsManager(),
        () => new ProgressionRewardManager(),
        () => new AchievementsManager(),
        () => new ClientNotificationManager(),
        () => new NewsHistory(),
        () => new PracticeRaceChoice(),
        () => new LeaderboardProvider(new HomeLeaderboard()),
        () => new PrivateRaceManager(),
        () => new AppRatingManager(),
    ];

    private static ISystem[] s_made = [];

    /// <summary>Makes all of them and puts them into the registry, in place of those of a game before.</summary>
    public static void Register()
    {
        Shutdown();
        s_made = [.. s_makers.Select(Add).OfType<ISystem>()];
    }

    /// <summary>Lets each of them end what it does and takes it out of the registry.</summary>
    public static void Shutdown()
    {
        foreach (ISystem system in s_made)
        {
            ProcessManager.ProcessSystemAction(system, SystemAction.Shutdown);
            ProcessManager.UnregisterSystem(system);
        }
        s_made = [];
    }

    private static ISystem? Add(Func<ISystem?> make)
    {
        ISystem? made = make();
        if (made is not null)
        {
            ProcessManager.RegisterSystem(made, canReplace: true);
        }
        return made;
    }
}
