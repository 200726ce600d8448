using Corvane.Meta.Economy;
using Corvane.Meta.Platform;
using Corvane.Screens.Chests;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Seasons;

/// <summary>Hands over what a season has brought: first trophies turn into prestige, if there are too many, then its box opens.</summary>
public sealed class SeasonRewardsPage : HubPage
{
    /// <summary>Made up for developers; null for what has really happened.</summary>
    private int? m_sampleTrophies;

    /// <summary>The trophies of which the player has not been told yet.</summary>
    private static int TrophiesConverted => News.GetNotificationCategoryPayload(ClientNotificationCategory.SeasonPrestigeEarned).Sum();

    private static ClientNotificationManager News => ProcessManager.GetSystem<ClientNotificationManager>()!;

    /// <summary>Begins with the first thing that there is to see.</summary>
    public static void Open()
    {
        if (TrophiesConverted > 0)
        {
            MenuSystem.Instance.MoveToPage(MenuPageIdentifier.season_rewards_retrieval_hubpage);
        }
        else
        {
            OpenBox(isAfterTrophies: false);
        }
    }

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        m_sampleTrophies = (parameters as SeasonRewardPageParameters)?.Trophies;
        ShowTrophies();
    }

    public override void SubPageLoadComplete(int pageNumber, SubPageContent? subPage)
    {
        base.SubPageLoadComplete(pageNumber, subPage);
        ShowTrophies();
    }

    /// <summary>The page may be shown before its part has come, or after.</summary>
    private void ShowTrophies()
    {
        int part = GetSubPageNumber(SubPageIdentifier.season_trophy_redistribution);
        if (IsActiveAndEnabled && IsSubPageLoaded(part) && VisibleSubPages.Count == 0)
        {
            MoveToSubPage(part, new TrophyRedistributionPageParameters(
                m_sampleTrophies ?? TrophiesConverted, m_sampleTrophies is null ? static () => OpenBox(isAfterTrophies: true) : MenuSystem.Instance.MoveToPreviousPage));
            SubPageCentered(part);
            News.MarkCategorySeen(ClientNotificationCategory.SeasonPrestigeEarned);
        }
    }

    /// <summary>Without a box the way leads home.</summary>
    private static void OpenBox(bool isAfterTrophies)
    {
        if (ChestsManager.GetChest(ChestOrigin.Season) is { PredictedUnlockedCount: > 0 })
        {
            BundleOpeningPage.Show(answer => ChestsManager.OpenChest(ChestOrigin.Season, answer), MenuPageIdentifier.home_page, replaceCurrent: isAfterTrophies);
        }
        else
        {
            MenuSystem.Instance.MoveToPage(MenuPageIdentifier.home_page);
        }
    }
}
