using Corvane.Backend;
using Corvane.Backend.Player;
using Corvane.Backend.Requests;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.Leaderboards;
using Corvane.Meta.LiveEvents;
using Corvane.Meta.Platform;
using Corvane.Meta.Progress;
using Corvane.Meta.Tutorial;
using Corvane.Race.Net;
using Corvane.Screens.Adverts;
using Corvane.Screens.Chests;
using Corvane.Screens.Flow;
using Corvane.Screens.Profile;
using Corvane.Screens.Seasons;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>Lets be seen at home what is new: experience, levels and their boxes, then whatever is due over the menus. One comes after the other, once nothing else is in the way.</summary>
public sealed class HomeNews : Component
{
    /// <summary>The server has not given out a box that is there: the player is not led to it again before the next level.</summary>
    private static bool s_isRefused;

    /// <summary>Places outside the tray. A box comes there by itself, and nothing else shows it; that of a season comes with the season's result.</summary>
    private static readonly ChestOrigin[] s_hiddenPlaces = [.. Enum.GetValues<ChestOrigin>().Except([ChestOrigin.Free, ChestOrigin.LevelUpReward, ChestOrigin.Season, .. ChestsManager.AllVictoryChestSlots])];

    /// <summary>Those whose box the player was led to. It may not have opened.</summary>
    private static readonly HashSet<ChestOrigin> s_offered = [];

    /// <summary>Since when both count: a game that begins anew, as after a lost connection, leads to all boxes again.</summary>
    private static PlayerXPManager? s_game;

    private readonly GuiPage m_page = null!;

    /// <summary>There may be news that nobody has looked for yet.</summary>
    private bool m_hasNews;

    /// <summary>A new level has been celebrated, and its box has not been opened yet. The next level waits for that.</summary>
    private bool m_isLevelBoxDue;

    /// <summary>What lies over home while the player does something there.</summary>
    private static readonly OverlayPageIdentifier[] s_pagesInTheWay =
        [OverlayPageIdentifier.matchmaking, OverlayPageIdentifier.player_profile, OverlayPageIdentifier.event_info, OverlayPageIdentifier.community_challenge_info];

    /// <summary>
    /// Whoever races on without a look at home passes something by: home itself, which a new player has not seen yet, a new level or league, the end of a season,
    /// or boxes that leave no place for the next one, though something can be done about them.
    /// </summary>
    public static bool IsWorthTheWay => FirstRunFlow.Instance!.IsHomeStillToCome
        || PlayerXPManager.Instance!.VisibleLevel < PlayerDataManager.GetPlayerLevel()
        || SeasonNews.IsLeagueOrResultUntold
        || (ChestsManager.FindEmptyVictoryChestSlot() == 0 && (ChestsManager.IsAbleToOpen() || ChestsManager.IsAbleToStartUnlock()));

    private bool IsFree => m_page is { CurrentState: GuiPage.State.Showing, IsCovered: false } && DialogSystem.Instance.Empty && !Array.Exists(s_pagesInTheWay, OverlaySystem.Instance.IsOpen)
        && FTUEManager.Instance.OrNull()?.IsAnyPhaseInProgress() != true;

    protected override void OnEnable()
    {
        m_hasNews = true;
        if (s_game != PlayerXPManager.Instance)
        {
            (s_game, s_isRefused) = (PlayerXPManager.Instance, false);
            s_offered.Clear();
        }
        PlayerXPManager.CanTriggerXPGainOrLevelUp = () => IsFree && !m_isLevelBoxDue;
        PlayerXPManager.OnLevelUp += ShowLevel;
        ChestsManager.OnChestOpened += s_offered.Clear;
        ClientNotificationManager.OnNotificationsChanged += ExpectNews;
        EventManager.OnGameEventsListUpdated += ExpectNews;
        LeaderboardProvider.OnRewardFound += ExpectNews;
        QXEventDispatch.RegisterInterest(EventNames.PlayerStateIngestUpdateComplete, this);
    }

    protected override void OnDisable()
    {
        PlayerXPManager.CanTriggerXPGainOrLevelUp = static () => false;
        PlayerXPManager.OnLevelUp -= ShowLevel;
        ChestsManager.OnChestOpened -= s_offered.Clear;
        ClientNotificationManager.OnNotificationsChanged -= ExpectNews;
        EventManager.OnGameEventsListUpdated -= ExpectNews;
        LeaderboardProvider.OnRewardFound -= ExpectNews;
        QXEventDispatch.UnregisterAllInterests(this);
    }

    /// <summary>Until the server answers no box opens, and what this device keeps of the player may name some that are open already.</summary>
    protected override void Update()
    {
        if (!RESTClient.IsOffline && AccountManager.Instance is not { IsPlaying: true })
        {
            return;
        }
        if (m_isLevelBoxDue && IsFree)
        {
            m_isLevelBoxDue = false;
            OpenLevelBox();
        }
        else if (m_hasNews && IsFree && PlayerXPManager.Instance!.VisibleLevel == PlayerDataManager.GetPlayerLevel())
        {
            m_hasNews = ShowUnseen() || OpenLevelBox() || OfferHiddenBox() || InterstitialManager.TryShowInterstitial(InterstitialSlot.OverMainMenu, null);
            if (!m_hasNews)
            {
                TellLoss();
            }
        }
    }

    /// <summary>Whoever closed the game in the middle of a race learns what that has cost, once nothing else is to be seen.</summary>
    private static void TellLoss()
    {
        RaceResultReceiver results = RaceResultReceiver.Instance!;
        if (results.UntoldLoss > 0)
        {
            FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage(StringTable.GetString("FEEDBACK_RACE_LEFT", results.UntoldLoss), pushMessageToFront: false);
            results.UntoldLoss = 0;
        }
    }

    private void ShowLevel(int before, int now)
    {
        (m_hasNews, m_isLevelBoxDue, s_isRefused) = (true, true, false);
        DialogSystem.Instance.EnqueuePage(DialogPageIdentifier.player_level_up, new LevelUpDialogParameters(before, now));
    }

    /// <summary>The game may have ended between the purchase of a box and the first look at what is in it.</summary>
    private static bool ShowUnseen()
    {
        if (UnseenContent.Instance!.TakeOwed() is not { } content)
        {
            return false;
        }
        BundleOpeningPage.Show(show => show(content));
        return true;
    }

    /// <summary>Opens one box that a level has brought, now or before the game was closed. The way back home leads to the next one.</summary>
    private static bool OpenLevelBox()
    {
        if (s_isRefused || RESTClient.IsOffline || ChestsManager.GetChest(ChestOrigin.LevelUpReward) is not { PredictedUnlockedCount: > 0 })
        {
            return false;
        }
        BundleOpeningPage.Show(callback => ChestsManager.OpenChest(ChestOrigin.LevelUpReward, content =>
        {
            s_isRefused = content is null;
            callback(content);
        }));
        return true;
    }

    private static bool OfferHiddenBox()
    {
        s_offered.RemoveWhere(static one => ChestsManager.GetChest(one) is null);       // the next box there is another one
        ChestOrigin place = Array.Find(s_hiddenPlaces, one => !s_offered.Contains(one) && ChestsManager.GetChest(one) is { PredictedUnlockedCount: > 0 });
        if (place == 0)
        {
            return false;
        }
        s_offered.Add(place);
        DialogSystem.Instance.EnqueuePage(DialogPageIdentifier.auto_chest_opening, new ChestInfoDialogParameters(place));
        return true;
    }

    private void ExpectNews() => m_hasNews = true;

    private void Event_PlayerStateIngestUpdateComplete() => ExpectNews();
}
