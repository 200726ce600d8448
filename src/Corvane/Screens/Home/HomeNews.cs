using Corvane.Data;
using Corvane.Meta.Platform;
using Corvane.Meta.Progress;
using Corvane.Screens.Profile;
using Corvane.Screens.Seasons;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Home;

/// <summary>Lets experience, new levels and new leagues be seen at home, one after the other, once nothing else is in the way.</summary>
public sealed class HomeNews : Component
{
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
        if (m_hasNews && IsFree)
        {
            m_hasNews = false;
            ShowLeague();
        }
    }

    private static void ShowLevel(int before, int now) => DialogSystem.Instance.EnqueuePage(DialogPageIdentifier.player_level_up, new LevelUpDialogParameters(before, now));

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
