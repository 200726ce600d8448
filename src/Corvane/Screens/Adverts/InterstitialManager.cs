using Corvane.Backend;
using Corvane.Meta.Adverts;
using Corvane.Screens.App;
using Corvane.Screens.Events;
using Corvane.Screens.Flow;
using Corvane.Screens.Leaderboards;
using Corvane.Screens.Seasons;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Adverts;

/// <summary>Decides what comes between the player and the next page, if anything does.</summary>
public static class InterstitialManager
{
    /// <summary>For each moment what may come, the most important first. What has come calls back when it is over.</summary>
    private static readonly Dictionary<InterstitialSlot, Func<Action?, bool>[]> s_waterfalls = new()
    {
        [InterstitialSlot.PostResult] = [TryAskToSave, TryShowAdvert],
        [InterstitialSlot.OverMainMenu] = [SeasonNews.TryShowResult, LeaderboardNews.TryShowReward, SeasonNews.TryShowLeague, SeasonNews.TryShowStart, EventNews.TryAnnounce],
    };

    /// <summary>Shows what is due and tells whether anything was. Only then the callback comes, once that is over.</summary>
    public static bool TryShowInterstitial(InterstitialSlot slot, Action? callback) =>
        s_waterfalls.TryGetValue(slot, out Func<Action?, bool>[]? waterfall) && Array.Exists(waterfall, tryShow => tryShow(callback));

    private static bool TryAskToSave(Action? callback)
    {
        if (AppFlow.Offline || !AppFlow.HasServers || AccountManager.Instance is not { Status: AccountManager.AccountManagerStatus.LoggedIn, ShouldAskUserToSave: true })
        {
            return false;
        }
        DialogSystem.Instance.EnqueuePage(DialogPageIdentifier.save_progress, new SaveProgressDialogParameters(callback));
        return true;
    }

    private static bool TryShowAdvert(Action? callback)
    {
        if (ProcessManager.GetSystemSafe<AdvertManager>() is not { } adverts || !adverts.CanShowAdvert(AdvertTypes.PostRace))
        {
            return false;
        }
        adverts.ShowAdvert(AdvertTypes.PostRace, _ => callback?.Invoke());
        return true;
    }
}
