using System.Globalization;
using Corvane.Backend;
using Corvane.Data.Courses;
using Corvane.Data.Drivers;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Corvane.Screens.Garage;
using Corvane.Screens.Home;
using Corvane.Screens.Lobby;
using Corvane.Screens.Places;
using Corvane.Screens.Profile;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Engine.Tests;
using Protocol;
using Quillon;
using SDL;
using Server.Accounts;
using Server.Faults;
using Server.Races;
using Server.Rules;
using StateServerApi;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>Rooms of friends from the friends button to the next race, on the real server, where the friends come and go as each test wants them to.</summary>
public sealed class RoomTests : IDisposable
{
    private const string FriendsPage = "s_menu_create_join_lobby", RoomPage = "s_menu_lobby_setup", HomePage = "s_menu_home_page";

    private readonly OnlineGame m_game = OnlineGame.LogIn();

    public RoomTests() => Assert.True(m_game.RunUntil(() => IsOn(HomePage)), Log);

    private static PrivateRaceManager Rooms => ProcessManager.GetSystem<PrivateRaceManager>()!;

    private static PrivateLobby Room => Rooms.Cache.Lobby!;

    private string Log => string.Join('\n', m_game.Written);

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void A_friend_joins_and_all_are_sent_into_one_race_and_back()
    {
        Open();
        long ben = Seat("Ben");
        Assert.True(m_game.RunUntil(() => Room.Players.Count == 2 && Rooms.Cache.GetPlayerState(ben) is not null), Log);
        SetReady(ben, true);
        Press("LABEL_ROOM_READY");
        Assert.True(m_game.RunUntil(() => Rooms.Agent.Countdown is > 0 and < 5), Log);

        // whoever changes their mind stops it
        SetReady(ben, false);
        Assert.True(m_game.RunUntil(() => Rooms.Agent.Countdown < 0), Log);
        m_game.Frames(400);
        Assert.Equal(PrivateLobbyStatus.Open, Room.Status);
        SetReady(ben, true);
        foreach (Func<bool> isOnItsWay in (Func<bool>[])[() => Rooms.Agent.Countdown == 0, () => Room.Status == PrivateLobbyStatus.RaceStarting, () => Room.Status == PrivateLobbyStatus.RaceActive])
        {
            Assert.True(m_game.RunUntil(isOnItsWay), Log);
            m_game.Frames(2);
            m_game.Press(KeyCode.Escape);                                     // a host who went now would take the race from his friend
            m_game.Frames(2);
            Assert.NotNull(Rooms.Cache.Lobby);
            if (Room.Status == PrivateLobbyStatus.RaceStarting)
            {
                m_game.Server.Lobbies.Ask(Room.Code, ben, (_, member, _) => member.Status = PrivateLobbyPlayerStatus.WaitingForPlayers);
            }
        }
        Assert.True(m_game.RunUntil(() => m_game.Server.Races.Find(Room.RaceId)?.Setup.Teams[0].Link is not null), Log);
        m_game.Server.Clock.Advance(TimeSpan.FromSeconds(10));                // nobody waits longer for a friend who does not come
        Assert.True(m_game.RunUntil(() => GameFlow.Instance!.RaceInProgress), Log);
        Session race = SessionManager.CurrentSession!;
        Assert.Equal((RaceType.Private, 6, ben), (race.RaceType, race.Players.Count, race.Players[3].AccountId));

        Assert.True(m_game.RunUntil(() => race.IsRunning), Log);
        GameFlow.Instance!.LeaveRace(playerAbandonedRace: true);
        Assert.True(m_game.RunUntil(() => IsOn(RoomPage)), Log);
        m_game.Press(KeyCode.Escape);
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<LobbyFlow>() is { ShowsResults.Value: true }), Log);
        m_game.Server.Lobbies.Ask(Room.Code, ben, (_, _, _) => true);         // this friend's game is there
        m_game.Server.Clock.Advance(TimeSpan.FromSeconds(11));                // the race ends without anybody
        Assert.True(m_game.RunUntil(() => Rooms.Agent.IsRaceOver), Log);
        Assert.Equal(0, Room.Rematch.ExpiryMs);
        m_game.Press(KeyCode.Escape);                                         // nor does it take the next race from him
        m_game.Frames(20);
        Assert.NotNull(Rooms.Cache.Lobby);
        m_game.Server.Lobbies.Ask(Room.Code, ben, (_, member, _) => member.WantsRematch = true);
        Press("BUTTON_RACE_AGAIN");
        Assert.True(m_game.RunUntil(() => Room is { Status: PrivateLobbyStatus.Open, Players.Count: 2 } && !Scenes.FindComponent<LobbyFlow>()!.ShowsResults), Log);
        m_game.Frames(2);
        Assert.Contains(StringTable.GetString("LABEL_ROOM_CODE"), Texts());
    }

    [Fact]
    public void The_host_chooses_mode_and_special_rule_apart()
    {
        Open();
        ViewPrivateLobbyRace race = Scenes.FindComponent<ViewPrivateLobbyRace>()!;
        Assert.Equal([0, GameplayModifier.SpeedGates, GameplayModifier.GrimbotBlast, GameplayModifier.SlipstreamMayhem, GameplayModifier.Collectables, 0, GameplayModifier.Collectables],
            new[] { 0, 1, 1, 1, 1, 1, -1 }.Select(Turn));
        race.Action_UpdateMode();
        m_game.Frames(30);
        Assert.Equal((RaceMode.Solo4P, GameplayModifier.Collectables), (Room.Race.Mode, Room.Race.GameplayModifiers!.Single()));

        GameplayModifier Turn(int direction)
        {
            race.Action_CycleGameplayModifier(direction);
            m_game.Frames(30);
            return Room.Race.GameplayModifiers?.FirstOrDefault() ?? 0;
        }
    }

    [Fact]
    public void A_friend_may_race_with_a_driver_whom_this_version_does_not_know()
    {
        Open();
        Scenes.FindComponent<LobbyFlow>()!.Action_OnSelectOverviewTab();
        long ben = Seat("Ben");
        m_game.Server.Accounts.Find(ben)!.State.CharacterLoadouts![0]!.CharacterSlots![0]!.Character = (Characters)7;
        Assert.True(m_game.RunUntil(() => Rooms.Cache.GetPlayerState(ben) is not null), Log);
        m_game.Frames(10);
        Assert.Equal(2, Texts().Count(text => text == CharacterDefinition.GetAll()[0].Name));
        Assert.Equal(CharacterDefinition.GetAll()[0].CharacterID, Rooms.Cache.GetPlayerState(ben)!.SelectedCharacter);
    }

    /// <summary>A code that leads nowhere, a room without a seat, and a friend with another version are three different things.</summary>
    [Theory]
    [InlineData("", "LABEL_FRIENDLY_RACE_ROOM_NOT_FOUND")]
    [InlineData("full", "LABEL_FRIENDLY_RACE_ROOM_FULL")]
    [InlineData("old", "LABEL_FRIENDLY_RACE_INCOMPATIBLE_CLIENT_VERSION")]
    public void Who_cannot_join_reads_why(string fault, string reason)
    {
        string code = fault.Length == 0 ? "zzzz" : OpenElsewhere(fault == "old" ? RaceVersion.WithoutVariants : RaceVersion.Current, guests: fault == "full" ? 1 : 0);
        TypeCode(code);
        Press("BUTTON_ROOM_JOIN_NOW");
        Assert.True(m_game.RunUntil(() => Texts().Contains(StringTable.GetString(reason))), string.Join('\n', Texts()));
        Assert.True(IsOn(FriendsPage));
        Assert.Equal(code, Scenes.FindComponent<TextInput>()!.Value, ignoreCase: true);

        // whoever has read it can type the right one in its place at once
        m_game.Frames(60);
        m_game.Press(KeyCode.Return);
        m_game.Frames(60);
        DeviceInput.Write("K");
        m_game.Frames(2);
        Assert.Equal("K", Scenes.FindComponent<TextInput>()!.Value, ignoreCase: true);
    }

    [Fact]
    public void Who_begins_to_type_is_led_to_the_code_and_loses_no_letter()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.create_join_lobby);
        Assert.True(m_game.RunUntil(() => IsOn(FriendsPage)), Log);
        DeviceInput.Key(KeyCode.R, true);
        m_game.Frames(1);
        DeviceInput.Key(KeyCode.M, true);                                     // before the field is there, both within one frame
        DeviceInput.Key(KeyCode.K, true);
        m_game.Frames(5);
        TextInput field = Scenes.FindComponent<TextInput>()!;
        Assert.Equal("RMK", field.Value, ignoreCase: true);
        m_game.Press(KeyCode.Backspace);
        DeviceInput.Write("P");
        m_game.Frames(2);
        Assert.Equal("RMP", field.Value, ignoreCase: true);

        // who has ended it too early can go on
        m_game.Press(KeyCode.Return);
        m_game.Frames(20);
        Assert.False(field.IsEditing);
        m_game.Press(KeyCode.Return);
        m_game.Frames(20);
        Assert.True(field.IsEditing);

        // and takes back one letter after the other, whether he still types or not
        m_game.Press(KeyCode.Backspace);
        Assert.Equal("RM", field.Value, ignoreCase: true);
        m_game.Press(KeyCode.Return);
        m_game.Frames(20);
        m_game.Press(KeyCode.Backspace);
        m_game.Frames(5);
        Assert.Equal((true, "R"), (field.IsEditing, field.Value.ToUpperInvariant()));
    }

    [Fact]
    public void Who_was_told_a_code_types_it_two_presses_from_home_and_the_way_back_ends_where_it_began()
    {
        Assert.True(m_game.RunUntil(() => IsOn(HomePage) && DialogSystem.Instance.Empty), Log);
        m_game.Press(KeyCode.DownArrow);                                    // from the mouse to the keys
        HomeRunSubPage home = Scenes.FindComponent<HomeRunSubPage>()!;
        Press("BUTTON_FRIENDS");
        m_game.Press(KeyCode.UpArrow);
        Assert.False(home.IsPrivateRaceSubMenuShown);                       // keys have left the question

        Press("BUTTON_FRIENDS");
        m_game.Press(KeyCode.RightArrow, times: 2);
        m_game.Frames(10);
        m_game.Press(KeyCode.Return);
        Assert.True(m_game.RunUntil(() => IsOn(FriendsPage)), Log);
        m_game.Frames(40);
        DeviceInput.Write("KR");
        m_game.Frames(2);
        Assert.Equal("KR", Scenes.FindComponent<TextInput>()!.Value, ignoreCase: true);
        for (int press = 0; press < 2; press++)                             // the first one ends typing
        {
            m_game.Press(KeyCode.Escape);
            m_game.Frames(40);
        }
        Assert.True(IsOn(HomePage), Log);
        Assert.Equal((true, false), (PlayerHand.Button("BUTTON_FRIENDS").IsSelected, home.IsPrivateRaceSubMenuShown));
    }

    [Fact]
    public void A_gamepad_turns_the_letter_that_is_marked_and_keys_write_the_one_behind_it()
    {
        using var gamepad = new VirtualGamepad();
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.create_join_lobby);
        Assert.True(m_game.RunUntil(() => IsOn(FriendsPage)), Log);
        m_game.Frames(40);
        PrivateLobbyDialog page = Scenes.FindComponent<PrivateLobbyDialog>()!;
        page.Action_ChooseJoin();
        page.Action_GoOn();
        m_game.Frames(40);
        TextInput field = Scenes.FindComponent<TextInput>()!;
        Assert.Equal(("b", "B"), Turn(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP));
        Assert.Equal(("c", "C"), Turn(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP));
        Assert.Equal(("cb", "B"), Turn(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH));
        DeviceInput.Write("k");
        m_game.Frames(2);
        Assert.Equal(("cbk", ""), (field.Value, Marked()));
        Assert.Equal(("cbl", "L"), Turn(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP));
        Turn(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        Turn(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        Assert.True(PlayerHand.Button("BUTTON_ROOM_JOIN_NOW").IsSelected);

        (string Code, string Marked) Turn(SDL_GamepadButton button)
        {
            gamepad.Press(button, true);
            m_game.Frames(2);
            gamepad.Press(button, false);
            m_game.Frames(10);
            return (field.Value, Marked());
        }

        static string Marked()
        {
            var images = new List<Image>();
            Scenes.FindComponents(includeInactive: false, images);
            return images.Find(image => image.Sprite?.Name == "field_text_focus")?.GetComponent<Text>()!.Content ?? "none";
        }
    }

    /// <summary>The guest sees each change of the host's, can make none, and is told when the host sends them away or leaves.</summary>
    [Theory]
    [InlineData(true, "LABEL_FRIENDLY_RACE_ROOM_LOST")]
    [InlineData(false, "LABEL_FRIENDLY_RACE_HOST_DISCONNECTED")]
    public void A_guest_follows_the_host_and_comes_home_with_a_reason(bool isKicked, string reason)
    {
        string code = OpenElsewhere(RaceVersion.Current, guests: 0);
        TypeCode(code);
        Press("BUTTON_ROOM_JOIN_NOW");
        Assert.True(m_game.RunUntil(() => IsOn(RoomPage)), Log);
        Assert.False(Scenes.FindComponent<ViewPrivateLobbyRace>()!.CanChange);
        long host = Room.Players[0].PlayerId;
        Tracks track = TrackManager.OnOffer.Single(course => course.TrackZone == TrackZones.MirevaleZone).TrackType;
        m_game.Server.Lobbies.Ask(code, host, (room, _, _) => (room.Setup.Laps, room.Setup.Track) = (7, track));
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<ViewPrivateLobbyRace>()!.Laps == "7"), Log);
        Assert.Equal("mirevale", Scenes.FindComponent<PagePlace>()!.Zone);

        // also from the garage, where nobody looks at the room
        GoToGarage();
        m_game.Server.Lobbies.Ask(code, host, (room, member, now) =>
        {
            room.Remove(isKicked ? room.Find(AccountManager.AccountId)! : member, now);
            return true;
        });
        Assert.True(m_game.RunUntil(() => IsOn(HomePage) && Texts().Contains(StringTable.GetString(reason))), string.Join('\n', Texts()));
        Assert.Null(Rooms.Cache.Lobby);
        m_game.Frames(40);
        m_game.Press(KeyCode.Return);
        Open();
    }

    /// <summary>Keys leave no room whose button to leave it is off, and every room whose button is on.</summary>
    /// <param name="isServerGone">Whether the race for which they count never comes. Else the player has second thoughts.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void While_friends_count_down_nobody_leaves_the_room_by_a_key_but_nobody_is_caught_there(bool isServerGone)
    {
        string code = OpenElsewhere(RaceVersion.Current, guests: 0);
        TypeCode(code);
        Press("BUTTON_ROOM_JOIN_NOW");
        Assert.True(m_game.RunUntil(() => IsOn(RoomPage)), Log);
        SetReady(Room.Players[0].PlayerId, true);
        Press("LABEL_ROOM_READY");
        Assert.True(m_game.RunUntil(() => Rooms.Agent.Countdown > 0), Log);
        m_game.Press(KeyCode.Escape);
        m_game.Frames(20);
        Assert.NotNull(Rooms.Cache.Lobby);

        if (isServerGone)
        {
            m_game.Server.Faults.Add(Fault.Refused);
        }
        else
        {
            Press("BUTTON_ROOM_NOT_YET");
        }
        Assert.True(m_game.RunUntil(() => Rooms.Agent.Countdown <= 0 && Scenes.FindComponent<LobbyFlow>()!.CanLeave), Log);
        for (int tabs = isServerGone ? 0 : 2; tabs > 0; tabs--)
        {
            m_game.Press(KeyCode.Escape);                                     // first back to the power-ups and to his team
            m_game.Frames(20);
            Assert.NotNull(Rooms.Cache.Lobby);
        }
        m_game.Press(KeyCode.Escape);
        Assert.True(m_game.RunUntil(() => IsOn(HomePage)), Log);
        Assert.DoesNotContain(StringTable.GetString("LABEL_FRIENDLY_RACE_CONNECTION_TIMEOUT"), Texts());
    }

    /// <summary>His game may have stood still as it began; a friend who has left it already is asked for another one.</summary>
    [Fact]
    public void Who_misses_a_race_is_asked_for_the_next_one_and_can_leave()
    {
        string code = OpenElsewhere(RaceVersion.Current, guests: 0);
        TypeCode(code);
        Press("BUTTON_ROOM_JOIN_NOW");
        Assert.True(m_game.RunUntil(() => IsOn(RoomPage)), Log);
        m_game.Server.Lobbies.Ask(code, Room.Players[0].PlayerId, (room, host, now) =>
        {
            room.Start(now);
            room.Members[1].Status = host.Status = PrivateLobbyPlayerStatus.WaitingForPlayers;
            room.Advance(now);
            return host.Status = PrivateLobbyPlayerStatus.FinishedRace;
        });
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<LobbyFlow>()!.ShowsResults), Log);
        Press("BUTTON_ROOM_LEAVE");
        Assert.True(m_game.RunUntil(() => IsOn(HomePage)), Log);
    }

    [Fact]
    public void Nobody_waits_for_a_race_that_never_begins()
    {
        m_game.Server.Races.Weather = new Weather(Delay: 1_000_000);           // its server hears nothing, and says nothing
        Open();
        Press("LABEL_ROOM_READY");
        Assert.True(m_game.RunUntil(() => Room.Status == PrivateLobbyStatus.RaceActive), Log);
        LobbyFlow page = Scenes.FindComponent<LobbyFlow>()!;
        Assert.False(page.CanLeave);
        Assert.True(m_game.RunUntil(() => page.CanLeave), Log);
        Assert.Equal(PrivateLobbyStatus.RaceActive, Room.Status);
        m_game.Press(KeyCode.Escape);
        Assert.True(m_game.RunUntil(() => IsOn(HomePage)), Log);
    }

    [Fact]
    public void The_countdown_brings_up_the_overview_and_only_a_no_gives_the_tabs_back()
    {
        Open();
        LobbyFlow page = Scenes.FindComponent<LobbyFlow>()!;
        TabView tabs = Scenes.FindComponent<TabView>()!;
        const int overview = (int)LobbyFlow.TabTitle.Overview;
        long ben = Seat("Ben");
        Assert.True(m_game.RunUntil(() => Room.Players.Count == 2), Log);
        page.Action_OnSelectTeamTab();
        Press("LABEL_ROOM_READY");
        PlayerUtilities.ViewProfile(ben.ToString(CultureInfo.InvariantCulture));
        Assert.True(m_game.RunUntil(() => DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.profile_details) && !DialogSystem.Instance.IsTransitioning), Log);
        SetReady(ben, true);
        Assert.True(m_game.RunUntil(() => Rooms.Agent.Countdown > 0 && DialogSystem.Instance.Empty), Log);
        m_game.Press(KeyCode.Q);
        Assert.Equal(overview, tabs.Selected);
        Assert.Equal([PlayerHand.Button("BUTTON_ROOM_NOT_YET")], Selectable.All.Where(control => control.IsInteractable));

        Press("BUTTON_ROOM_NOT_YET");
        Assert.True(m_game.RunUntil(() => Rooms.Agent.Countdown < 0), Log);
        m_game.Press(KeyCode.Q);
        Assert.Equal(overview - 2, tabs.Selected);                            // a room has no tab for rivals
    }

    [Fact]
    public void Who_is_ready_before_the_host_has_made_up_his_mind_to_remove_him_races()
    {
        Open();
        long ben = Seat("Ben");
        Assert.True(m_game.RunUntil(() => Room.Players.Count == 2), Log);
        Press("LABEL_ROOM_READY");
        Scenes.FindComponent<LobbyFlow>()!.Action_OnSelectOverviewTab();
        Press("BUTTON_ROOM_REMOVE");
        Assert.False(DialogSystem.Instance.Empty);
        SetReady(ben, true);
        Assert.True(m_game.RunUntil(() => Rooms.Agent.Countdown > 0 && DialogSystem.Instance.Empty), Log);
        Assert.True(m_game.RunUntil(() => Room.Status == PrivateLobbyStatus.RaceStarting), Log);
        Assert.Equal(2, Room.Players.Count);
    }

    /// <summary>Also if the answer to his yes is still on its way.</summary>
    [Fact]
    public void No_race_begins_without_who_is_in_the_garage_and_he_races_with_what_he_chose_there()
    {
        Open();
        m_game.Server.Faults.Add("/PrivateRaceReadyToRace", Fault.Late(1.5), times: 1);
        Press("LABEL_ROOM_READY");
        GoToGarage();
        CharactersManager drivers = CharactersManager.Instance!;
        Characters chosen = drivers.GetCharactersInActiveLoadout()[2];
        drivers.SwitchCharacterCache(CharactersManager.PlayerLoadout, drivers.GetCurrentCharacter(), chosen);
        drivers.UpdateCharacterLoadouts();
        // a countdown that his yes has begun ends with the next news of the room
        Assert.True(m_game.RunUntil(() => Rooms.RequestInProcessCount == 0 && Rooms.Agent.Countdown < 0), Log);
        Assert.Equal(PrivateLobbyPlayerStatus.Idle, Rooms.Cache.LocalPlayer!.Status);

        m_game.Press(KeyCode.Escape);
        Assert.True(m_game.RunUntil(() => IsOn(RoomPage)), Log);
        Press("LABEL_ROOM_READY");
        Assert.True(m_game.RunUntil(() => GameFlow.Instance!.RaceLoadingInProgress), Log);
        Assert.Equal(chosen, SessionManager.CurrentSession!.LocalPlayer!.CharacterId);
    }

    [Fact]
    public void Seats_show_the_levels_that_will_race_and_follow_what_a_friend_improves()
    {
        Open();
        Scenes.FindComponent<LobbyFlow>()!.Action_OnSelectOverviewTab();
        Account ben = m_game.Server.Accounts.Find(Seat("Ben"))!;
        Assert.True(m_game.RunUntil(() => Levels().SequenceEqual(Enumerable.Repeat(9, 10))), Log);
        Scenes.FindComponent<ViewPrivateLobbyRace>()!.Action_ToggleRaceBalance();
        Assert.True(m_game.RunUntil(() => Levels().SequenceEqual(Enumerable.Repeat(1, 10))), Log);
        Assert.DoesNotContain("8", Texts());

        ben.Turn.Wait(TestContext.Current.CancellationToken);
        ben.State.Cards(Glimlet.ProjectileRocket).Level = 4;
        ben.State.Character(Characters.Zephro).Rank = new() { Level = 7 };
        ben.Turn.Release();
        Assert.True(m_game.RunUntil(() => Levels().Count(level => level == 4) == 1 && Texts().Contains("8")), string.Join(' ', Texts()));

        static IEnumerable<int> Levels() => Shown<ViewGlimletCard>().Select(card => card.GlimletLevel.Value);
    }

    [Fact]
    public void A_solo_room_has_one_place_for_a_driver_and_loads_with_the_names_of_its_players()
    {
        Open();
        LobbyFlow page = Scenes.FindComponent<LobbyFlow>()!;
        page.Action_OnSelectTeamTab();
        m_game.Frames(2);
        string synergy = ViewCharacterLoadout.DescribeSynergy(CharactersManager.Instance!.GetCharactersInActiveLoadout()).Text;
        int cards = Shown<ViewCharacterState>().Count;
        Assert.Contains(synergy, Texts());
        Scenes.FindComponent<ViewPrivateLobbyRace>()!.Action_UpdateMode();
        Assert.True(m_game.RunUntil(() => Texts().Contains(StringTable.GetString("LABEL_SOLO_HINT"))), Log);
        Assert.Equal((cards - 2, false), (Shown<ViewCharacterState>().Count, Texts().Contains(synergy)));

        SetReady(Seat("Ben"), true);
        Press("LABEL_ROOM_READY");
        Assert.True(m_game.RunUntil(() => Room.Status == PrivateLobbyStatus.RaceStarting && m_game.Server.Races.Find(Room.RaceId)?.Setup.Teams[0].Link is not null), Log);
        m_game.Server.Clock.Advance(TimeSpan.FromSeconds(10));
        Assert.True(m_game.RunUntil(() => Shown<SessionPlayerView>().Count == 4), Log);
        List<SessionPlayerView> racers = Shown<SessionPlayerView>();
        Assert.Equal(["You", "Ben"], racers.Take(2).Select(card => card.DisplayedName.Value));
        Assert.Contains("Race with friends · Laps: 3", Texts());

        // nobody waits for a friend whose game has not come, nor for computers
        Assert.Equal([true, false, false, false], racers.Select(card => card.IsAwaited));
        Assert.True(m_game.RunUntil(() => GameFlow.Instance!.RaceInProgress), Log);
        Assert.False(racers[0].IsAwaited);
    }

    /// <summary>What the host changes stays on the page although an older answer comes in between, and a room that was left does not come back with a late one.</summary>
    [Fact]
    public void Late_answers_change_nothing()
    {
        Open();
        m_game.Server.Faults.Add("/PrivateRacePollLobby", Fault.Late(0.5), times: 1);
        ViewPrivateLobbyRace race = Scenes.FindComponent<ViewPrivateLobbyRace>()!;
        race.Action_AddLap();
        race.Action_AddLap();
        for (int i = 0; i < 120; i++)
        {
            m_game.Frames(1);
            Assert.Equal("5", race.Laps);
        }
        Assert.True(m_game.RunUntil(() => Room.Race.Laps == 5), Log);

        m_game.Server.Faults.Add("/PrivateRacePollLobby", Fault.Late(0.5), times: 1);
        m_game.Frames(70);
        Press("BUTTON_ROOM_LEAVE");
        Assert.True(m_game.RunUntil(() => IsOn(HomePage)), Log);
        Assert.True(m_game.RunUntil(() => !Backend.Requests.RESTQueue.CallInProgress));
        Assert.Null(Rooms.Cache.Lobby);
        Assert.True(DialogSystem.Instance.Empty);
    }

    /// <summary>A server that is gone for a while costs nobody the room, as long as the game looks for it.</summary>
    [Fact]
    public void A_room_bears_the_silence_of_its_server_until_the_player_goes_on_without_it()
    {
        Open();
        m_game.Server.Faults.Add(Fault.Refused);
        Assert.True(m_game.RunUntil(() => Rooms.SecondsWithoutAnswer > 12), Log);
        m_game.Server.Faults.Clear();
        Assert.True(m_game.RunUntil(() => Rooms.SecondsWithoutAnswer == 0), Log);
        Assert.True(IsOn(RoomPage));

        ConnectionManager.Patience = TimeSpan.Zero;
        m_game.Server.Faults.Add(Fault.Refused);
        Assert.True(m_game.RunUntil(() => OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.error)), Log);
        Press("BUTTON_DIALOG_CONNECTION_ERROR_PLAY_OFFLINE");
        Assert.True(m_game.RunUntil(() => AppFlow.Offline && IsOn(HomePage)), string.Join('\n', Texts()));
        Assert.Null(Rooms.Cache.Lobby);
    }

    /// <summary>The next game would begin under a message that nobody can close.</summary>
    [Fact]
    public void A_room_that_nobody_has_opened_yet_is_forgotten_when_the_game_begins_anew()
    {
        m_game.Server.Faults.Add("/PrivateRaceCreateLobby", Fault.Silent, times: 1);
        Rooms.CreateLobby(RaceMode.Team2P);
        AppFlow.Instance!.ReloadApp();
        Assert.True(m_game.RunUntil(() => !AppFlow.Instance.IsGameReady), Log);
        Assert.True(m_game.RunUntil(() => AppFlow.Instance.IsGameReady && IsOn(HomePage)), Log);
        Assert.True(DialogSystem.Instance.Empty, Log);
    }

    /// <summary>Developers can change the speed of time, but not of a race in which others are.</summary>
    [Fact]
    public void Time_runs_as_always_in_a_race_on_a_server()
    {
        Scenes.Load("s_developer", LoadMode.Additive);
        m_game.Frames(2);
        TimeScaler.System = 2;
        m_game.Frames(2);
        Assert.Equal(2, TimeScaler.System);
        m_game.JoinRace(laps: 1, longest: 60_000);
        Assert.Equal(1, TimeScaler.System);
    }

    /// <summary>The race server's own lobby, which knows nothing of the rooms.</summary>
    [Fact]
    public void The_second_player_in_the_lobby_begins_the_race()
    {
        m_game.Server.Races.HasRoom = true;
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.race_lobby);
        Assert.True(m_game.RunUntil(() => IsOn("s_menu_race_lobby")), Log);
        Scenes.FindComponent<TrackDataView>()!.Action_OnSelect();
        Assert.True(m_game.RunUntil(() => Scenes.FindComponent<LobbyPage>()!.IsWaiting), Log);
        Assert.Null(SessionManager.CurrentSession);

        var second = new Race.Net.Lobby(Race.Net.Lobby.LobbyType.JoinLobby);
        string? raceId = null;
        second.OnLobbyList += list => second.LobbyJoin(list.Entries![0]!.LobbyId!);
        second.OnLobbyGameStartData += start => raceId = start.RaceId;
        second.Start(new ConnectionWebSocket(m_game.Server.Races.Url));
        Assert.True(m_game.RunUntil(() =>
        {
            second.Update();
            return raceId is not null && SessionManager.CurrentSession is not null;
        }), Log);
        second.Destroy();
        Assert.True(m_game.RunUntil(() => m_game.Server.Races.Find(raceId!)!.Setup.Teams[0].Link is not null), Log);
    }

    private static bool IsOn(string page) => MenuSystem.Instance.CurrentPage is { CurrentState: GuiPage.State.Showing } open && open.SceneName == page && MenuSystem.Instance.IsOpen;

    private static List<string> Texts() => [.. Shown<Text>().Select(text => text.Content)];

    private static List<T> Shown<T>() where T : Component
    {
        var shown = new List<T>();
        Scenes.FindComponents(includeInactive: false, shown);
        return shown;
    }

    /// <summary>By the pencil on the player's own seat, which is the only one.</summary>
    private void GoToGarage()
    {
        m_game.Frames(20);
        Scenes.FindComponent<LobbyFlow>()!.Action_OnSelectOverviewTab();
        m_game.Frames(2);
        Shown<QXButton>().Single(button => button.SceneObject.Name == "garage").Press();
        Assert.True(m_game.RunUntil(() => IsOn("s_menu_garage_page")), Log);
    }

    private void Open()
    {
        Assert.True(m_game.RunUntil(() => IsOn(HomePage) && DialogSystem.Instance.Empty), Log);
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.create_join_lobby);
        Assert.True(m_game.RunUntil(() => IsOn(FriendsPage)), Log);
        Scenes.FindComponent<PrivateLobbyDialog>()!.Action_GoOn();
        Assert.True(m_game.RunUntil(() => IsOn(RoomPage)), Log);
    }

    private void TypeCode(string code)
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.create_join_lobby);
        Assert.True(m_game.RunUntil(() => IsOn(FriendsPage)), Log);
        PrivateLobbyDialog page = Scenes.FindComponent<PrivateLobbyDialog>()!;
        page.Action_ChooseJoin();
        page.Action_GoOn();
        m_game.Frames(10);
        Assert.False(page.CanJoin);
        DeviceInput.Write(code.ToUpperInvariant());
        m_game.Frames(10);
        Assert.True(page.CanJoin);
    }

    private void Press(string label)
    {
        m_game.Frames(20);
        PlayerHand.Button(label).Press();
        m_game.Frames(2);
    }

    private long Seat(string name, string? code = null)
    {
        long id = m_game.Server.Accounts.Add(m_game.Server.Game.MakeOfflinePlayer(), m_game.Server.Clock.Now).Id;
        string room = code ?? Room.Code;
        m_game.Server.Lobbies.Join(room, new LobbyMember(id, PrivateLobbyRole.Player, name), RaceVersion.Current);
        return id;
    }

    private string OpenElsewhere(int version, int guests)
    {
        Account host = m_game.Server.Accounts.Add(m_game.Server.Game.MakeOfflinePlayer(), m_game.Server.Clock.Now);
        string code = LobbyRules.Create(new Call(m_game.Server, host), new CreatePrivateLobbyRequest { ApiVersion = version, PlayerName = "Juno" }).PrivateLobbyResult!.LobbyCode!;
        for (int i = 0; i < guests; i++)
        {
            Seat($"Guest {i}", code);
        }
        return code;
    }

    private void SetReady(long friend, bool isReady) =>
        m_game.Server.Lobbies.Ask(Room.Code, friend, (_, member, _) => member.Status = isReady ? PrivateLobbyPlayerStatus.Ready : PrivateLobbyPlayerStatus.Idle);
}
