using Corvane.Data.Progress;
using Corvane.Localisation;
using Corvane.Meta;
using Corvane.Meta.LiveEvents;
using Corvane.Meta.Progress;
using Corvane.Screens.Lobby;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Screens.Events;

/// <summary>All events that are announced, run or have just ended, each on a card; and the quests beside them.</summary>
public sealed class EventsPage : GuiPageContent
{
    private readonly CardShelf m_cards = null!;
    private readonly string m_eventViewTemplate = "";
    private readonly TabView m_tabs = null!;
    private readonly ViewEventRewardsInfo m_rewardsRoot = null!;
    private EventInstance[] m_eventInstances = [];

    /// <summary>The name of the open part.</summary>
    public Bindable<string> TitleEventsChallenges { get; } = new("");

    /// <summary>There is nothing to show.</summary>
    public Bindable<bool> ShowNoEventsSplash { get; } = new();

    /// <summary>Races do not count for quests yet.</summary>
    public Bindable<bool> AreQuestsLater { get; } = new();

    /// <summary>From when on they do.</summary>
    public Bindable<string> QuestsLater { get; } = new("");

    /// <summary>The chosen event is over: there is nothing to do for it.</summary>
    public Bindable<bool> IsOver { get; } = new();

    /// <summary>What the first action does for the chosen event: collect, take part or race.</summary>
    public Bindable<string> ActionLabel { get; } = new("");

    public Bindable<Sprite?> ActionSign { get; } = new();

    /// <summary>The chosen event brings something by its steps.</summary>
    public Bindable<bool> HasRewardDetails { get; } = new();

    /// <summary>That stands where the cards are.</summary>
    public Bindable<bool> ShowsRewardDetails { get; } = new();

    public Bindable<string> RewardDetailsLabel { get; } = new("");

    private EventInstance? Chosen => m_cards.Chosen is { } card ? card.GetComponent<ViewEventInstance>()!.TrackedEventInstance : null;

    protected internal override Selectable? FirstSelected => m_tabs.Selected == 0 && m_cards.Chosen.OrNull()?.GetComponent<Selectable>() is { IsActiveAndEnabled: true } card ? card : base.FirstSelected;

    public override void OnShow(GuiPageParameters? parameters)
    {
        base.OnShow(parameters);
        AreQuestsLater.Value = !QuestsManager.QuestsAreActive;
        QuestsLater.Value = StringTable.GetString("LABEL_QUESTS_LATER", FeatureRestrictionDefinition.Get(FeatureRestriction.Quest)?.MinPlayerLevel ?? 0);
        m_cards.Clear();                                                    // whoever comes back from a reward finds the next one in the middle
        ShowEvents();
        EventManager.Instance!.ClearEventNotifications();
        EventManager.OnGameEventsListUpdated += ShowEvents;
        TimerManager.OnIntervalOneSecondEvent += ShowEvents;
        QXEventDispatch.RegisterInterest(EventNames.PlayerStateIngestUpdateComplete, this);
        AtHide(HideRewardDetails);
        AtHide(() =>
        {
            EventManager.OnGameEventsListUpdated -= ShowEvents;
            TimerManager.OnIntervalOneSecondEvent -= ShowEvents;
            QXEventDispatch.UnregisterAllInterests(this);
        });
    }

    /// <summary>The shelf has another card in the middle.</summary>
    public void Action_OnChosen()
    {
        ShowAction();
        TryDisplayCharacterPopup();
    }

    public void Action_Go()
    {
        if (Chosen is { } one && one.HasRewardToClaim())
        {
            EventRewardDialog.Open(one);
        }
        else if (Chosen is { IsForSale: true } paid)
        {
            EventEntryDialog.Open(paid);
        }
        else
        {
            Action_Race();
        }
    }

    public void Action_Race() => LeagueRace.Begin();

    public void Action_ToggleRewardDetails()
    {
        if (ShowsRewardDetails)
        {
            HideRewardDetails();
        }
        else if (Chosen is { } one)
        {
            ShowRewardDetails(one);
        }
    }

    public void ShowRewardDetails(EventInstance one)
    {
        m_rewardsRoot.Refresh(new ViewEventRewardsInfoParameters(one));
        ShowsRewardDetails.Value = true;
        ShowAction();
    }

    public void HideRewardDetails()
    {
        ShowsRewardDetails.Value = false;
        ShowAction();
    }

    /// <summary>From the rewards the way leads back to the cards.</summary>
    public override void OnBack()
    {
        if (ShowsRewardDetails && m_tabs.Selected == 0)
        {
            HideRewardDetails();
        }
        else
        {
            base.OnBack();
        }
    }

    /// <summary>The title names the part that was opened, and keys go on in it.</summary>
    public void Action_OnTab(int tab)
    {
        TitleEventsChallenges.Value = StringTable.GetString(tab == 0 ? Strings.LABEL_LOBBY_EVENTS : Strings.TITLE_QUEST_PAGE);
        if (QXSelectableController.Instance.OrNull() is { CurrentlySelected: not null } keys && ParentPage is { CurrentState: GuiPage.State.Showing } && FirstSelected is { } first)
        {
            keys.SelectThis(first);
        }
    }

    /// <summary>The game may end while the page is shown.</summary>
    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_PlayerStateIngestUpdateComplete() => ShowEvents();

    /// <summary>Makes the cards anew when others are needed, and has the one that matters most in the middle.</summary>
    private void ShowEvents()
    {
        EventInstance[] listed = [.. EventManager.Instance!.GetEventInstances().Where(one => one.IsListed)];
        if (!listed.SequenceEqual(m_eventInstances) || m_cards.Cards.Count != listed.Length)
        {
            EventInstance? wanted = EventManager.GetEventInstanceMostRelevant(listed, visibleOnly: false);
            m_eventInstances = listed;
            m_cards.Clear();
            foreach (EventInstance one in listed)
            {
                m_cards.Add(m_eventViewTemplate).GetComponent<ViewEventInstance>()!.Setup(new ViewEventInstanceParameters(one));
            }
            m_cards.Choose(m_cards.Cards.ElementAtOrDefault(Array.IndexOf(listed, wanted)), instant: true);
        }
        ShowNoEventsSplash.Value = listed.Length == 0;
        ShowAction();
    }

    private void ShowAction()
    {
        bool canCollect = Chosen?.HasRewardToClaim() == true, canEnter = !canCollect && Chosen is { IsForSale: true };
        IsOver.Value = Chosen?.IsOver == true;
        ActionLabel.Value = StringTable.GetString(canCollect ? "BUTTON_COLLECT" : canEnter ? "BUTTON_TAKE_PART" : "BUTTON_RACE");
        HasRewardDetails.Value = Chosen?.ProgressRewardSchedule.Count > 0;
        ShowsRewardDetails.Value &= HasRewardDetails;
        RewardDetailsLabel.Value = StringTable.GetString(ShowsRewardDetails ? "HINT_BACK" : "BUTTON_BOARD_REWARDS");
        ActionSign.Value = Engine.Resources.Load<Sprite>(canCollect ? "icon_gift" : canEnter ? "icon_star" : "icon_race");
    }

    /// <summary>Tells once of a driver that the end of the chosen event brings and the player does not have.</summary>
    private void TryDisplayCharacterPopup()
    {
        if (Chosen is { State: EventInstanceStates.Running } one && !EventManager.Instance!.HasViewedEventPage(one.EventId) && one.GetDriverToWin() is { } driver and not 0)
        {
            DialogSystem.Instance.ShowPage(DialogPageIdentifier.character_reward_alert, new CharacterRewardAlertDialogParameters(driver));
            QXEventDispatch.GenerateEvent(EventNames.OnEventCharacterRewardViewed, one.EventId);
        }
    }
}
