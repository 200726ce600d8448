using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Meta.Economy;
using Corvane.Meta.Platform;
using Corvane.Meta.Progress;
using Corvane.Screens.Chests;
using Corvane.Screens.Profile;
using Corvane.Screens.Seasons;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>Lets experience, new levels and new leagues be seen at home, one after the other, once nothing else is in the way.</summary>
public sealed class HomeNews : Component
{
    /// <summary>The server has not given out a box that is there: the player is not led to it again before the next level.</summary>
    private static bool s_isRefused;

    private readonly GuiPage m_page = null!;

    /// <summary>There may be news that nobody has looked for yet.</summary>
    private bool m_hasNews;

    private bool IsFree => m_page is { CurrentState: GuiPage.State.Showing } && DialogSystem.Instance.Empty && !OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking);

    protected override void OnEnable()
    {
        m_hasNews = true;
        PlayerXPManager.CanTriggerXPGainOrLevelUp = () => IsFree;
        PlayerXPManager.OnLevelUp += ShowLevel;
        ClientNotificationManager.OnNotificationsChanged += ExpectNews;
    }

    protected override void OnDisable()
    {
        PlayerXPManager.CanTriggerXPGainOrLevelUp = static () => false;
        PlayerXPManager.OnLevelUp -= ShowLevel;
        ClientNotificationManager.OnNotificationsChanged -= ExpectNews;
    }

    protected override void Update()
    {
        if (m_hasNews && IsFree && PlayerXPManager.Instance!.VisibleLevel == PlayerDataManager.GetPlayerLevel())
        {
            m_hasNews = false;
            if (!OpenLevelBox())
            {
                ShowLeague();
            }
        }
    }

    /// <summary>Of several new levels only the last one is celebrated; each of them has left its box.</summary>
    private void ShowLevel(int before, int now)
    {
        (m_hasNews, s_isRefused) = (true, false);
        if (now == PlayerDataManager.GetPlayerLevel())
        {
            DialogSystem.Instance.EnqueuePage(DialogPageIdentifier.player_level_up, new LevelUpDialogParameters(before, now));
        }
    }

    /// <summary>Opens one box that a level has brought, now or before the game was closed. The way back home leads to the next one.</summary>
    private static bool OpenLevelBox()
    {
        if (s_isRefused || ChestsManager.GetChest(ChestOrigin.LevelUpReward) is not { PredictedUnlockedCount: > 0 })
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

    /// <summary>Of several new leagues only the highest counts.</summary>
    private static void ShowLeague()
    {
        ClientNotificationManager? news = ProcessManager.GetSystemSafe<ClientNotificationManager>();
        TierDefinition? reached = news?.GetNotificationCategoryPayload(ClientNotificationCategory.TierUp).Select(tier => TierDefinition.Get((Tiers)tier)).MaxBy(tier => tier?.TierIndex);
        if (reached is not null)
        {
            news!.MarkCategorySeen(ClientNotificationCategory.TierUp);
            DialogSystem.Instance.EnqueuePage(DialogPageIdentifier.tier_unlocked, new TierUnlockedDialogParameters(reached));
        }
    }

    private void ExpectNews() => m_hasNews = true;
}
