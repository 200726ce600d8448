using System.Collections;
using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Meta.Platform;
using Corvane.Meta.Progress;
using Corvane.Screens.Lobby;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Seasons;

/// <summary>The ladder of leagues with the player's place on it, and the season with the box of each league that takes part.</summary>
public sealed class TiersOverlay : GuiPageContent
{
    private const float SecondsBeforeRise = 0.7f;
    private const float SecondsForRise = 0.5f;

    private readonly ViewTiersAndSeasonHeader m_pageHeader = null!;
    private readonly CardShelf m_tierCards = null!;
    private readonly CardShelf m_seasonCards = null!;
    private readonly string m_tierViewTemplate = "";
    private readonly string m_seasonViewTemplate = "";
    private readonly TabView m_tabs = null!;

    protected internal override Selectable? FirstSelected =>
        (m_tabs.Selected == 0 ? m_tierCards : m_seasonCards).Chosen.OrNull()?.GetComponent<Selectable>() is { IsActiveAndEnabled: true } card ? card : base.FirstSelected;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        m_pageHeader.Show();
        TiersSnapshotAndDelta rise = TiersManager.Instance!.CurrentTierSnapshotAndDelta;
        TierDefinition? before = rise.Active && rise.NewTier == TiersManager.CurrentTier ? TierDefinition.Get(rise.CurrentTier) : null;
        rise.MarkAsInactive();
        Fill(m_tierCards, m_tierViewTemplate, TiersManager.SortedTiers.Where(tier => !tier.HasPrestige), before);
        Fill(m_seasonCards, m_seasonViewTemplate, TiersManager.SortedTiers.Where(tier => tier.SeasonParticipation), null);
        StartRoutine(TellNews(before));
        QXEventDispatch.RegisterInterest("PlayerStateIngestUpdateComplete", this);
        AtHide(() =>
        {
            StopAllRoutines();
            QXEventDispatch.UnregisterAllInterests(this);
            Clear(m_tierCards);
            Clear(m_seasonCards);
        });
    }

    public void Action_Race() => LeagueRace.Begin();

    /// <summary>Keys go on in the part that was opened.</summary>
    public void Action_OnTab(int tab)
    {
        if (QXSelectableController.Instance.OrNull() is { CurrentlySelected: not null } keys && ParentPage is { CurrentState: GuiPage.State.Showing } && FirstSelected is { } first)
        {
            keys.SelectThis(first);
        }
    }

    /// <summary>The game may end while the page is shown.</summary>
    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private static void Fill(CardShelf shelf, string template, IEnumerable<TierDefinition> tiers, TierDefinition? standing)
    {
        Clear(shelf);
        foreach (TierDefinition tier in tiers)
        {
            ViewOf(shelf.Add(template)).Setup(new ViewTierParameters(tier, standing));
        }
        shelf.Choose(shelf.Cards.FirstOrDefault(static card => ViewOf(card).IsCurrent).OrNull() ?? shelf.Cards.FirstOrDefault(), instant: true);
    }

    private static void Clear(CardShelf shelf)
    {
        foreach (ShelfCard card in shelf.Cards)
        {
            ViewOf(card).Shutdown();
        }
        shelf.Clear();
    }

    private static ViewTier ViewOf(ShelfCard card) => card.GetComponent<ViewTier>()!;

    private void Event_PlayerStateIngestUpdateComplete() => m_pageHeader.Show();

    /// <summary>Leads from the league that the player has left to the new one, and then tells what is new in the season.</summary>
    private IEnumerator TellNews(TierDefinition? before)
    {
        if (before is not null)
        {
            yield return new WaitForRealSeconds(SecondsBeforeRise);
            QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.TierFadeOut);
            foreach (ShelfCard card in m_tierCards.Cards)
            {
                ViewOf(card).Refresh(new ViewTierParameters(ViewOf(card).Definition!));
            }
            m_tierCards.Choose(m_tierCards.Cards.FirstOrDefault(static card => ViewOf(card).IsCurrent));
            QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.TierFadeIn);
            yield return new WaitForRealSeconds(SecondsForRise);
        }
        ShowSeasonNews();
    }

    /// <summary>Each notice is told once. What the box has become says more than that there is one, and both more than that the season has begun.</summary>
    private static void ShowSeasonNews()
    {
        ClientNotificationManager news = ProcessManager.GetSystem<ClientNotificationManager>()!;
        Season season = SeasonManager.CurrentSeason;
        bool isUpgraded = IsNew(ClientNotificationCategory.SeasonRewardUpgraded), isEarned = IsNew(ClientNotificationCategory.SeasonRewardEarned), hasEntered = IsNew(ClientNotificationCategory.SeasonStarted);
        news.MarkCategorySeen(ClientNotificationCategory.SeasonEndingSoon);
        if (isUpgraded || isEarned)
        {
            OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.season_reward, new SeasonRewardDropOverlayParameters(isUpgraded, isUpgraded ? season.GetPreviousToPeakChestType() : season.GetCurrentChestType(), season.GetCurrentChestType()));
        }
        else if (hasEntered)
        {
            OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.season_entered);
        }

        bool IsNew(ClientNotificationCategory category)
        {
            bool isNew = news.IsNotificationActive(category, season.SeasonNumber);
            news.MarkCategorySeen(category);
            return isNew;
        }
    }
}
