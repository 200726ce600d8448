using System.Collections;
using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Localisation;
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
    private const float SecondsForStep = 0.6f;

    private readonly ViewTiersAndSeasonHeader m_pageHeader = null!;
    private readonly CardShelf m_tierCards = null!;
    private readonly CardShelf m_seasonCards = null!;
    private readonly string m_tierViewTemplate = "";
    private readonly string m_seasonViewTemplate = "";
    private readonly TabView m_tabs = null!;

    /// <summary>The name of the open part.</summary>
    public Bindable<string> TitleLeaguesSeasons { get; } = new("");

    /// <summary>The page leads from the league that the player has left to the new one.</summary>
    public Bindable<bool> IsRising { get; } = new();

    protected internal override Selectable? FirstSelected =>
        (m_tabs.Selected == 0 ? m_tierCards : m_seasonCards).Chosen.OrNull()?.GetComponent<Selectable>() is { IsActiveAndEnabled: true } card ? card : base.FirstSelected;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        m_tabs.Select(0);
        m_pageHeader.Show();
        TiersSnapshotAndDelta rise = TiersManager.Instance!.CurrentTierSnapshotAndDelta;
        TierDefinition? before = rise.Active && rise.NewTier == TiersManager.CurrentTier ? TierDefinition.Get(rise.CurrentTier) : null;
        rise.MarkAsInactive();
        Fill(m_tierCards, m_tierViewTemplate, TiersManager.SortedTiers.Where(tier => tier is { Tier: not Tiers.Tier0, HasPrestige: false }), before);
        Fill(m_seasonCards, m_seasonViewTemplate, TiersManager.SortedTiers.Where(tier => tier.SeasonParticipation), null);
        StartRoutine(TellNews(before));
        QXEventDispatch.RegisterInterest(EventNames.PlayerStateIngestUpdateComplete, this);
        AtHide(() =>
        {
            StopAllRoutines();
            Action_EndRise();
            QXEventDispatch.UnregisterAllInterests(this);
            Clear(m_tierCards);
            Clear(m_seasonCards);
        });
    }

    public void Action_Race()
    {
        Action_EndRise();
        LeagueRace.Begin();
    }

    /// <summary>Whoever does not wait for the steps to the new league sees their end at once.</summary>
    public void Action_EndRise() => IsRising.Value = false;

    /// <summary>The title names the part that was opened, and keys go on in it.</summary>
    public void Action_OnTab(int tab)
    {
        TitleLeaguesSeasons.Value = StringTable.GetString(tab == 0 ? Strings.TITLE_LEAGUES : Strings.LABEL_SEASONS);
        if (tab != 0)
        {
            Action_EndRise();
        }
        if (QXSelectableController.Instance.OrNull() is { CurrentlySelected: not null } keys && ParentPage is { CurrentState: GuiPage.State.Showing } && FirstSelected is { } first)
        {
            keys.SelectThis(first);
        }
    }

    /// <summary>The game may end while the page is shown.</summary>
    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private static void Clear(CardShelf shelf)
    {
        foreach (ShelfCard card in shelf.Cards)
        {
            ViewOf(card).Shutdown();
        }
        shelf.Clear();
    }

    private static ViewTier ViewOf(ShelfCard card) => card.GetComponent<ViewTier>()!;

    private static void Refresh(ShelfCard card) => ViewOf(card).Refresh(new ViewTierParameters(ViewOf(card).Definition!));

    private void Fill(CardShelf shelf, string template, IEnumerable<TierDefinition> tiers, TierDefinition? standing)
    {
        Clear(shelf);
        foreach (TierDefinition tier in tiers)
        {
            ShelfCard card = shelf.Add(template);
            ViewOf(card).Setup(new ViewTierParameters(tier, standing));
            card.OnPressed.AddListener(() => Press(card));
        }
        shelf.Choose(shelf.Cards.FirstOrDefault(static card => ViewOf(card).IsCurrent).OrNull() ?? shelf.Cards.FirstOrDefault(), instant: true);
    }

    private void Press(ShelfCard card)
    {
        if (IsRising)
        {
            Action_EndRise();
        }
        else
        {
            ViewOf(card).Action_ShowDetails();
        }
    }

    private void Event_PlayerStateIngestUpdateComplete() => m_pageHeader.Show();

    /// <summary>Shows a rise, and then what is new in the season, as soon as the player is busy with nothing else.</summary>
    private IEnumerator TellNews(TierDefinition? before)
    {
        if (before is not null && m_tierCards.Cards.FirstOrDefault(static card => ViewOf(card).Definition!.Tier == TiersManager.CurrentTier) is { } reached)
        {
            yield return Rise(reached);
        }
        yield return new WaitForRealSeconds(SecondsForStep);
        while (!ParentPage.IsUsable || !DialogSystem.Instance.Empty)
        {
            yield return null;
        }
        ShowSeasonNews();
    }

    /// <summary>The old league gets its tick, the ladder moves on, and the new league opens. Who turns to another card meanwhile stays there.</summary>
    private IEnumerator Rise(ShelfCard reached)
    {
        ShelfCard? shown = m_tierCards.Chosen;
        IsRising.Value = true;
        yield return Pause(SecondsBeforeRise);
        foreach (ShelfCard card in m_tierCards.Cards.Where(card => card != reached))
        {
            Refresh(card);
        }
        if (IsRising)
        {
            QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.TierFadeOut);
        }
        yield return Pause(SecondsForStep);
        if (m_tierCards.Chosen == shown)
        {
            m_tierCards.Choose(shown = reached, instant: !IsRising);
        }
        yield return Pause(SecondsForStep);
        Refresh(reached);
        QXUIEffectManager.Instance.OrNull()?.PlayAudioClip(QXAudioTypes.TierFadeIn);
        IsRising.Value = false;

        IEnumerator Pause(float seconds)
        {
            for (float time = 0; time < seconds && IsRising; time += Time.UnscaledDelta)
            {
                yield return null;
                IsRising.Value &= m_tierCards.Chosen == shown;
            }
        }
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
            SeasonMoments.Open(OverlayPageIdentifier.season_reward, new SeasonRewardDropOverlayParameters(isUpgraded, isUpgraded ? season.GetPreviousToPeakChestType() : season.GetCurrentChestType(), season.GetCurrentChestType()));
        }
        else if (hasEntered)
        {
            SeasonMoments.Open(OverlayPageIdentifier.season_entered);
        }

        bool IsNew(ClientNotificationCategory category)
        {
            bool isNew = news.IsNotificationActive(category, season.SeasonNumber);
            news.MarkCategorySeen(category);
            return isNew;
        }
    }
}
