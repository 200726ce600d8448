using System.Globalization;
using System.Numerics;
using Corvane.Backend.Player;
using Corvane.Localisation;
using Corvane.Meta.Economy;
using Corvane.Meta.Progress;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Screens.Chests;
using Corvane.Screens.Flow;
using Corvane.Screens.Garage;
using Corvane.Screens.Home;
using Corvane.Screens.Quests;
using Corvane.Ui.Framework;
using Engine;
using Tarvo.Enums;
using Resource = Tarvo.Enums.Resources;

/// <summary>Does what a keen player does between races: opens boxes, collects quests and gifts, makes power-ups better, and races again.</summary>
internal sealed class EveningPlayer(PlayedWorld world, DrivingStyle style)
{
    /// <summary>Seconds in which the player finds the next button.</summary>
    private const double Thought = 0.7;

    /// <summary>Presses after which a player is lost.</summary>
    private const int MostPresses = 200;

    /// <summary>The first one and practice: whoever is in another one before home has no way there.</summary>
    private const int RacesBeforeHome = 2;

    /// <summary>Seconds that a search with all that loads may take, and how many of them a player has the patience for.</summary>
    private const double LongestSearch = 150;
    private const int MostSearches = 4;

    /// <summary>Prisms from which on the player thinks of the store.</summary>
    private const int PricePlayed = 12;

    /// <summary>What comes over home by itself.</summary>
    private static readonly OverlayPageIdentifier[] s_news = [OverlayPageIdentifier.event_info, OverlayPageIdentifier.community_challenge_info, OverlayPageIdentifier.season_entered];

    private const string HomeScene = "s_menu_home_page", StoreScene = "s_menu_store_page", GarageScene = "s_menu_garage_page", DriverScene = "s_menu_team_info", PowerUpScene = "s_menu_glimlet_info_page";

    private readonly Whereabouts m_whereabouts = new();

    /// <summary>Null until the player has come home: from then on everything is counted.</summary>
    private Receipts? m_receipts;
    private double m_homeSince;
    private bool m_hasBought;

    /// <summary>On the way to the garage and back, for ranks and levels.</summary>
    private bool m_isRising;
    private int m_presses;
    private int m_pressesToRise;
    private readonly Dictionary<string, int> m_pressesByPage = [];
    private int m_place;
    private RaceRecord? m_race;

    public static string Head => "race  place  hits  company  behind  level  league     trophies  coins  earned  spent  prisms  power-ups  mean  boxes  bought  presses  to rise  minutes";

    private static LocalPlayerState Player => PlayerStateManager.Instance!.LocalPlayerState;

    private static bool IsAtHome => MenuSystem.Instance is { CurrentState: MenuSystem.State.Open, CurrentPage: { } page } && page.SceneName == HomeScene && DialogSystem.Instance.Empty
        && Time.UnscaledNow - page.UsableSince >= 0.6 && !Array.Exists(s_news, OverlaySystem.Instance.IsOpen);

    /// <summary>On the way into a race, or in it and not through yet.</summary>
    private static bool IsRacing => GameFlow.Instance!.RaceFlowInProgress && SessionManager.CurrentSession is { CurrentRunData.LocalPlayerPositionData: null, Connection.State: not ConnectionBase.ConnectionStateType.Finished };

    /// <summary>A race is sought or loads.</summary>
    private static bool IsComing => IsRacing || OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.matchmaking);

    /// <summary>Home fades in, or has not been seen for long enough to take a press.</summary>
    private static bool IsHomeComing => MenuSystem.Instance.CurrentPage is { SceneName: HomeScene } page && DialogSystem.Instance.Empty && page.GetComponent<CanvasGroup>()!.Interactable;

    public string Tell(int race)
    {
        GlimletState[] owned = [.. GlimletManager.GlimletIDs.Select(GlimletManager.GetGlimletState).Where(one => one.Glimlet.Level > 0)];
        int coins = Count(Resource.SoftCurrencyA), earned = Player.GetCounterState(Counters.TotalSoftCurrencyAEarned).Value;
        return string.Create(CultureInfo.InvariantCulture, $"{race,4}{m_place,7}{m_race!.Hits,6}{100 * m_race.Company,8:F0}%{100 * m_race.LeftBehind,7:F0}%{Count(Resource.Level),7}  {TiersManager.CurrentTierDefinition!.NameString,-10}{Count(Resource.Trophies),9}")
            + string.Create(CultureInfo.InvariantCulture, $"{coins,7}{earned,8}{m_receipts!.FirstCoins + earned - coins,7}{Count(Resource.HardCurrencyA),8}{owned.Length,11}{owned.Average(one => one.Glimlet.Level),6:F1}{m_receipts.Boxes,7}{m_receipts.Purchases,8}{m_presses,9}{m_pressesToRise,9}{(Time.UnscaledNow - m_homeSince) / 60,9:F1}");
    }

    /// <summary>Tells on which pages the player has pressed how often, but for ranks and levels.</summary>
    public string TellPresses() => string.Join('\n', m_pressesByPage.OrderByDescending(page => page.Value).Select(page => string.Create(CultureInfo.InvariantCulture, $"{page.Value,5}  {page.Key}")));

    /// <summary>Begins as new players do, who press what is marked: the first race, practice, home. Everybody drives there, since the lessons wait for a shot.</summary>
    public void ComeHome()
    {
        for (int races = 0, presses = 0; MenuSystem.Instance?.CurrentPage?.SceneName != HomeScene; world.Run(Thought))
        {
            bool isRacing = IsRacing && SessionManager.CurrentSession!.IsRunning;
            if (presses == MostPresses || (isRacing && races == RacesBeforeHome))
            {
                throw new TimeoutException($"A new player does not come home from {m_whereabouts.Tell()}");
            }
            if (isRacing)
            {
                Drive(DrivingStyle.All[0]);
                races++;
            }
            else
            {
                Press(KeyCode.Return);
                presses++;
            }
        }
        (m_receipts, m_homeSince) = (new Receipts(), Time.UnscaledNow);
    }

    /// <summary>Presses on until the home page is there and holds nothing more to take.</summary>
    public void GoHome()
    {
        for (int i = 0; i < MostPresses; i++)
        {
            world.Run(Thought);
            if (IsComing)
            {
                return;                                                     // a page over home leads into the next race
            }
            if (!IsAtHome && IsHomeComing)
            {
                continue;                                                   // a press would begin a race
            }
            string page = MenuSystem.Instance.CurrentPage?.SceneName ?? "";
            if (page is GarageScene or DriverScene or PowerUpScene && DialogSystem.Instance.Empty)
            {
                if (!Rise(page))
                {
                    Press(KeyCode.Escape);
                }
            }
            else if (!IsAtHome)
            {
                // whoever gets nowhere with the first action goes back; in the results that one begins the next race
                Press(i % 6 == 5 || page == StoreScene || OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.race_positions) ? KeyCode.Escape : KeyCode.Return);
            }
            else if (!TakeWhatIsThere())
            {
                return;
            }
        }
        throw new TimeoutException($"The player is lost on {m_whereabouts.Tell()}");
    }

    /// <summary>Presses the race button, waits for rivals and drives to the end.</summary>
    public void Race()
    {
        for (int i = 0; SessionManager.CurrentSession is not { IsRunning: true }; i++)
        {
            if (i == MostSearches)
            {
                throw new TimeoutException($"No race begins from {m_whereabouts.Tell()}");
            }
            if (!IsComing && !Click("BUTTON_RACE"))
            {
                GoHome();                                                   // a new level came first, or a search that has failed asks whether to go on
            }
            world.Run(Thought);
            world.RunUntil(() => SessionManager.CurrentSession is { IsRunning: true } || !IsComing, LongestSearch);
        }
        Drive(style);
        world.RunUntil(() => !GameFlow.Instance!.RaceFlowInProgress, 3);
    }

    private static int Count(Resource resource) => Player.GetResourceAmount(resource);

    /// <summary>Drives a race that has begun to its end.</summary>
    private void Drive(DrivingStyle how)
    {
        Session race = SessionManager.CurrentSession!;
        var driver = new KeyDriver(how, RaceCharactersManager.Instance!.Player!);
        m_race = new RaceRecord(RaceCharactersManager.Instance.Player!);
        world.RunUntil(() =>
        {
            driver.Drive();
            m_race.Look();
            return !IsRacing;
        }, 600);
        driver.LetGo();
        m_whereabouts.Note("is through");
        world.RunUntil(() => race.GameState == Session.GameStateType.Finished, 60);
        m_place = race.CurrentRunData.LocalPlayerPositionData?.Position + 1 ?? 0;
    }

    private static List<T> Find<T>(Component? within = null) where T : Component
    {
        var found = new List<T>();
        (within ?? MenuSystem.Instance.CurrentPage!).GetComponentsInChildren(includeInactive: false, found);
        return found;
    }

    private static Characters ReadyDriver => CharactersManager.Instance!.ClientVisibleCharacterIDs.FirstOrDefault(one =>
        CharactersManager.GetCharacterState(one) is { IsRankable: true } state && ResourceManager.CanAfford(CharactersManager.GetRankUpCost(state.GetCharacterRankDefinition(state.Rank.Level + 1)!)));

    private static Glimlet ReadyPowerUp => GlimletManager.GlimletIDs.FirstOrDefault(one => GlimletManager.GetGlimletState(one).IsUpgradable && ResourceManager.CanAfford(GlimletManager.GetUpgradeCost(one)));

    private bool TakeWhatIsThere()
    {
        m_isRising = false;
        if (Find<QuestsWidget>().Exists(list => list.IsOpen))
        {
            if (!Click("BUTTON_COLLECT"))
            {
                Press(KeyCode.Escape);
            }
            return true;
        }
        if (Find<ViewDailyFreeGift>().Find(gift => gift.Collectable && !gift.CollectionOnCooldown) is { } gift)
        {
            return Click(gift.GetComponentInChildren<QXButton>());
        }
        if (Find<GiveawayWidget>().Find(driver => driver.CanCurrentRewardBeCollected && driver.IsAvailable) is { } driver)
        {
            return Click(driver.GetComponentInChildren<QXButton>());
        }
        if (Find<ActiveQuestsAndEventsWidget>() is [{ NumberToCollect.Value: > 0 } toDo])
        {
            return Click(toDo.GetComponentInChildren<QXButton>());
        }
        return OpenBox() || GoToGarage() || BuyBox();
    }

    /// <summary>Opens a box that is ready, or starts the clock of another one.</summary>
    private bool OpenBox()
    {
        List<ViewChestSlot> boxes = Find<ViewChestSlot>();
        if (boxes.Find(box => box.CanOpen) is { } ready)
        {
            return Click(ready.GetComponentInChildren<QXButton>());
        }
        boxes.RemoveAll(static box => box.ChestSlotToTrack == ChestOrigin.Free);                // their clock runs by itself
        return !boxes.Exists(box => box.IsUnlocking) && boxes.Find(box => box.IsFilled) is { } waiting && Click(waiting.GetComponentInChildren<QXButton>());
    }

    private bool GoToGarage()
    {
        m_isRising = ReadyDriver != 0 || ReadyPowerUp != 0;
        return m_isRising && Click("BUTTON_GARAGE");
    }

    /// <summary>Takes the next rank or level that is ready, by what is to be seen in the garage; false when there is none.</summary>
    private bool Rise(string page)
    {
        (Characters driver, Glimlet powerUp) = (ReadyDriver, ReadyPowerUp);
        switch (page)
        {
            case GarageScene when driver != 0:
                return Find<CharacterSelectSubPage>() is not [var drivers] ? Click("LABEL_DRIVERS")
                    : Choose(Find<ViewCharacterState>(drivers).Find(card => card.Character == driver && card.Button.OrNull() is not null)!, drivers.DetailsLabel);
            case GarageScene when powerUp != 0:
                return Find<GlimletsSubPage>() is not [var powerUps] ? Click("LABEL_POWER_UPS")
                    : Choose(Find<ViewGlimletState>(powerUps).Find(card => card.Glimlet == powerUp && card.Button.OrNull() is not null)!, powerUps.DetailsLabel);
            case DriverScene when driver != 0 && Find<ViewCharacterRank>() is [{ CanRankUp.Value: true }]:
            case PowerUpScene when (powerUp != 0 && Find<UpgradeGlimletDialog>() is [{ CanUpgrade.Value: true }]) || OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.power_up_upgrade):
                Press(KeyCode.Return);
                return true;
            default:
                return false;
        }

        bool Choose<TCard, T>(IRosterCard<TCard, T> card, string label) where TCard : IRosterCard<TCard, T> =>
            Click(card.Selected ? Find<QXButton>().FindLast(button => Find<Text>(button).Exists(text => text.Content == label)) : card.Button);
    }

    /// <summary>Goes to the store once, and buys the first thing there: a box for prisms.</summary>
    private bool BuyBox()
    {
        if (m_hasBought || Count(Resource.HardCurrencyA) < PricePlayed || !Click("BUTTON_STORE"))
        {
            return false;
        }
        m_hasBought = true;
        world.Run(3 * Thought);
        Press(KeyCode.Return);
        world.Run(2 * Thought);
        Press(KeyCode.Return);
        world.RunUntil(() => MenuSystem.Instance.CurrentPage?.SceneName != StoreScene, 10);
        for (int i = 0; i < MostPresses && MenuSystem.Instance.CurrentPage?.SceneName != StoreScene; i++)
        {
            world.Run(Thought);
            Press(KeyCode.Return);
        }
        world.Run(2 * Thought);
        Press(KeyCode.Escape);
        return true;
    }

    /// <summary>Clicks the button that bears a text; false when there is none to see.</summary>
    private bool Click(string textId)
    {
        Strings text = StringTable.GetStringID(textId);
        return Click(Find<QXButton>().Find(button => Find<LocalisedUIString>(button).Exists(label => label.Identifier == text)));
    }

    private bool Click(QXButton? button)
    {
        if (button is not { IsInteractable: true })
        {
            return false;
        }
        Count();
        m_whereabouts.Note($"clicks {Whereabouts.NameOf(button.SceneObject)}");
        Vector2 place = ((RectTransform)button.Transform).ScreenRect.Centre;
        DeviceInput.MouseButton(1, true, place);
        world.Run(PlayedWorld.Frame);
        DeviceInput.MouseButton(1, false, place);
        world.Run(PlayedWorld.Frame);
        return true;
    }

    private void Count()
    {
        if (m_receipts is null)
        {
            return;
        }
        if (m_isRising)
        {
            m_pressesToRise++;
            return;
        }
        m_presses++;
        string page = DialogSystem.Instance.CurrentPage?.SceneName ?? MenuSystem.Instance.CurrentPage?.SceneName ?? "the results";
        m_pressesByPage[page] = m_pressesByPage.GetValueOrDefault(page) + 1;
    }

    private void Press(KeyCode key)
    {
        Count();
        m_whereabouts.Note($"presses {key}");
        DeviceInput.Key(key, true);
        world.Run(PlayedWorld.Frame);
        DeviceInput.Key(key, false);
        world.Run(PlayedWorld.Frame);
    }
}
