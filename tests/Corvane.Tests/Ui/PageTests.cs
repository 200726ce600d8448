using System.Globalization;
using Corvane.Backend.Player;
using Corvane.Data;
using Corvane.Input.Settings;
using Corvane.Screens.App;
using Corvane.Screens.Seasons;
using Corvane.Screens.Settings;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Engine.Tests;
using Quillon;
using SDL;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>The menus as the player has them: real pages, opened and closed at the right and the wrong moment.</summary>
public sealed class PageTests : IDisposable
{
    private readonly CultureInfo m_culture = CultureInfo.CurrentCulture;
    private readonly InputRig m_game = new(menus: true);

    private static string? Current => MenuSystem.Instance.CurrentPage?.SceneName;

    public void Dispose()
    {
        m_game.Dispose();
        CultureInfo.CurrentCulture = m_culture;
    }

    [Fact]
    public void Pages_lead_there_and_back_whenever_they_are_asked()
    {
        Assert.Equal("s_menu_home_page", Current);
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        m_game.Frames(3);
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.lobby_setup);
        m_game.Frames(120);
        Assert.Equal("s_menu_lobby_setup", Current);

        // a page that nobody has made leads nowhere, and harms nothing
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.player_stat);
        m_game.Frames(120);
        Assert.Equal("s_menu_lobby_setup", Current);

        // the same page is left once, however often that is asked
        MenuPage lobby = MenuSystem.Instance.CurrentPage!;
        lobby.Close();
        lobby.Close();
        m_game.Press(KeyCode.Escape);
        m_game.Frames(60);
        Assert.Equal("s_menu_settings", Current);
        m_game.Press(KeyCode.Escape);
        m_game.Frames(60);
        Assert.Equal("s_menu_home_page", Current);
        Assert.Null(Scenes.Find("s_menu_settings"));
    }

    [Fact]
    public void A_picture_that_blooms_stays_white_until_the_next_page_is_there()
    {
        CanvasGroup white = MenuBloomTransition.Instance!.GetComponentInChildren<CanvasGroup>(includeInactive: true)!;
        MenuBloomTransition.Instance.StartTransition(0.25f, stopAtWhite: true);
        m_game.Frames(60);
        Assert.Equal(1, white.Alpha);
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        m_game.Frames(60);
        Assert.Equal(0, white.Alpha);
    }

    [Fact]
    public void The_way_back_ends_at_the_control_that_led_away()
    {
        m_game.Frames(60);                                                  // home takes no press before it was seen
        m_game.Press(KeyCode.DownArrow);
        QXSelectableController selection = QXSelectableController.Instance!;
        Selectable settings = Selectable.All.First(control => control.Transform.Children.ToArray().Any(part => part.SceneObject.GetComponent<Image>()?.Sprite?.Name == "icon_settings"));
        Assert.NotSame(settings, selection.CurrentlySelected);
        selection.SelectThis(settings);
        m_game.Press(KeyCode.Return);
        m_game.Frames(60);
        Assert.Equal("s_menu_settings", Current);
        m_game.Press(KeyCode.Return);
        m_game.Frames(60);
        Assert.Equal("s_menu_home_page", Current);
        Assert.Same(settings, selection.CurrentlySelected);
    }

    [Fact]
    public void A_press_for_the_page_beneath_answers_no_question_that_has_just_come()
    {
        int answers = 0;
        m_game.Frames(60);
        m_game.Press(KeyCode.DownArrow);
        Dialogs.Ask(new DialogGeneralInformationParameters { m_title = "?", m_positiveButtonLabel = "!", m_confirmationCallback = () => answers++ });
        m_game.Frames(25);
        m_game.Press(KeyCode.Return);
        m_game.Frames(20);
        Assert.Equal((0, false), (answers, DialogSystem.Instance.Empty));
        m_game.Press(KeyCode.Return);
        m_game.Frames(60);
        Assert.Equal(1, answers);
    }

    [Fact]
    public void Whoever_goes_back_can_go_on_as_soon_as_the_page_is_there()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.garage_page);
        m_game.Frames(60);
        m_game.Press(KeyCode.Escape);
        m_game.Frames(45);
        Assert.Equal("s_menu_home_page", Current);
        m_game.Press(KeyCode.Return);
        m_game.Frames(60);
        Assert.NotEqual("s_menu_home_page", Current);
    }

    [Fact]
    public void Rewards_that_fly_to_a_page_end_when_another_one_comes_over_it()
    {
        m_game.Frames(60);
        MenuPage home = MenuSystem.Instance.CurrentPage!;
        MovingParticleManager.Instance!.Spawn(MovingParticleManager.ParticleType.XP, home.Transform, PlayerHand.Button("BUTTON_PRACTICE").Transform);
        m_game.Frames(20);
        Assert.True(IsFlying());
        home.SetCovered(true);
        m_game.Frames(2);
        Assert.False(IsFlying());

        static bool IsFlying() => MovingParticleManager.Instance!.GetComponentInChildren<Image>() is not null;
    }

    [Fact]
    public void The_way_back_leads_out_of_a_name_first_and_then_out_of_its_dialog()
    {
        using var gamepad = new VirtualGamepad();
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.name_change);
        m_game.Frames(60);
        TextInput name = Scenes.FindComponent<TextInput>()!;
        QXSelectableController.Instance!.SelectThis(name);
        name.Activate();
        foreach (bool isClosed in (bool[])[false, true])
        {
            gamepad.Press(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST, true);
            m_game.Frames(2);
            gamepad.Press(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST, false);
            m_game.Frames(60);
            Assert.Equal((false, isClosed), (name.IsEditing, DialogSystem.Instance.Empty));
        }
    }

    [Fact]
    public void A_press_beside_a_dialog_closes_it_unless_a_name_would_be_lost()
    {
        Assert.Equal("no name: open, open", Try("no name", DialogPageIdentifier.name_change));
        PlayerDataManager.SetPlayerName("Berta", static (_, _) => { });
        Assert.Equal("name: open, closed", Try("name", DialogPageIdentifier.name_change));
        Assert.Equal("written: open, open", Try("written", DialogPageIdentifier.name_change));
        Assert.Equal("terms: open, closed", Try("terms", DialogPageIdentifier.legal, new DialogLegalParameters(LegalDocumentType.TermsOfUse)));

        string Try(string name, DialogPageIdentifier dialog, GuiPageParameters? parameters = null)
        {
            DialogSystem.Instance.ShowPage(dialog, parameters);
            m_game.Frames(60);
            if (name == "written")
            {
                Scenes.FindComponent<TextInput>()!.Value = "Carla";
            }
            string result = $"{name}: {Press(Screen.Width / 2)}, {Press(Screen.Width / 50)}";
            DialogSystem.Instance.CurrentPage.OrNull()?.Close();
            m_game.Frames(60);
            return result;
        }

        string Press(int x)
        {
            foreach (bool isDown in (bool[])[true, false])
            {
                DeviceInput.MouseButton(1, isDown, new Vector2(x, Screen.Height / 2));
                m_game.Frames(30);
            }
            return DialogSystem.Instance.Empty ? "closed" : "open";
        }
    }

    [Fact]
    public void Sideways_keys_change_a_rows_choice_and_lead_on_at_its_end()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        m_game.Frames(60);
        m_game.Press(KeyCode.UpArrow);
        QXSelectableController selection = QXSelectableController.Instance!;
        ChoiceRow row = Scenes.FindComponent<ChoiceRow>()!;
        selection.SelectThis(row);
        m_game.Press(KeyCode.RightArrow);
        Assert.Equal(SteeringSensitivity.High, SettingsManager.Instance!.SteeringSensitivity);
        m_game.Press(KeyCode.LeftArrow);
        m_game.Press(KeyCode.LeftArrow);
        Assert.Equal((SteeringSensitivity.Low, true), (SettingsManager.Instance.SteeringSensitivity, selection.IsCurrentSelection(row)));
        m_game.Press(KeyCode.LeftArrow);
        Assert.False(selection.IsCurrentSelection(row));
    }

    [Fact]
    public void Keys_set_how_loud_it_is_and_switch_it_off_and_on_again_as_it_was()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        m_game.Frames(60);
        MenuSystem.Instance.CurrentPage!.GetComponentInChildren<TabView>()!.Select(1);
        m_game.Press(KeyCode.UpArrow);
        QXSelectableController.Instance!.SelectThis(Scenes.FindComponent<VolumeSlider>()!);
        m_game.Press(KeyCode.LeftArrow);
        m_game.Press(KeyCode.LeftArrow);
        foreach (float volume in (float[])[0, 0.8f, 0, 0.8f])
        {
            m_game.Press(KeyCode.Return);
            m_game.Frames(20);
            Assert.Equal(volume, SettingsManager.Instance!.MusicVolume, 0.001f);
        }
        Assert.Equal(1, SettingsManager.Instance!.SfxVolume);
    }

    [Fact]
    public void In_a_language_read_from_the_right_the_way_back_is_there_at_once()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        m_game.Frames(60);
        var back = (RectTransform)MenuSystem.Instance.CurrentPage!.Transform.Children[0].Children[0];
        Localisation.Language.OverrideLanguage(Languages.Arabic);
        Assert.InRange(back.ScreenRect.Centre.X, 1280 - 100, 1280);
        Localisation.Language.OverrideLanguage(Languages.German);
        Assert.InRange(back.ScreenRect.Centre.X, 0, 100);
    }

    [Fact]
    public void Every_question_is_answered_once_and_the_page_goes_on_where_it_was()
    {
        List<string> answers = [];
        SceneObject? selected = EventSystem.Current!.SelectedObject;
        Assert.NotNull(selected);
        Ask("first");
        Ask("second");
        m_game.Frames(40);
        m_game.Press(KeyCode.Return);
        m_game.Press(KeyCode.Return);
        m_game.Frames(60);
        Assert.Equal(["first yes"], answers);
        m_game.Press(KeyCode.Escape);
        m_game.Press(KeyCode.Escape);
        m_game.Frames(60);

        Assert.Equal(["first yes", "second no"], answers);
        Assert.True(DialogSystem.Instance.Empty);
        Assert.Equal(selected, EventSystem.Current.SelectedObject);

        void Ask(string question) => Dialogs.Ask(new DialogGeneralInformationParameters
        {
            m_title = question,
            m_positiveButtonLabel = "yes",
            m_negativeButtonLabel = "no",
            m_confirmationCallback = () => answers.Add(question + " yes"),
            m_declineCallback = () => answers.Add(question + " no"),
        });
    }

    [Fact]
    public void One_press_too_many_does_not_end_the_game()
    {
        m_game.Press(KeyCode.Escape);
        m_game.Frames(40);
        Assert.False(DialogSystem.Instance.Empty);
        m_game.Press(KeyCode.Return);
        m_game.Frames(60);
        Assert.True(DialogSystem.Instance.Empty);
        Assert.False(GameHost.Current!.IsQuitting);
    }

    [Fact]
    public void A_question_that_a_race_cuts_short_is_asked_again_after_it()
    {
        int answers = 0;
        Dialogs.Ask(new DialogGeneralInformationParameters { m_title = "still there?", m_positiveButtonLabel = "yes", m_confirmationCallback = () => answers++ });
        m_game.Frames(40);
        QXEventDispatch.GenerateEvent("OnStartRaceCountdown", false);
        m_game.Frames(60);
        Assert.True(DialogSystem.Instance.Empty);
        QXEventDispatch.GenerateEvent("OnTrackUnloadingFinished");
        m_game.Frames(60);
        m_game.Press(KeyCode.Return);
        m_game.Frames(60);
        Assert.Equal(1, answers);
        Assert.True(DialogSystem.Instance.Empty);
    }

    [Fact]
    public void Keys_turn_to_the_next_part_of_a_page_unless_a_dialog_covers_it()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        m_game.Frames(90);
        TabView tabs = MenuSystem.Instance.CurrentPage!.GetComponentInChildren<TabView>()!;
        m_game.Press(KeyCode.E);
        Assert.Equal(1, tabs.Selected);
        Dialogs.Ask(new DialogGeneralInformationParameters { m_title = "?", m_positiveButtonLabel = "!" });
        m_game.Frames(40);
        m_game.Press(KeyCode.E);
        Assert.Equal(1, tabs.Selected);
    }

    [Fact]
    public void The_way_back_leads_to_the_part_of_a_page_that_was_left()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.settings);
        m_game.Frames(90);
        TabView tabs = MenuSystem.Instance.CurrentPage!.GetComponentInChildren<TabView>()!;
        tabs.Select(4);
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.leaderboards_page);
        m_game.Frames(90);
        MenuSystem.Instance.CurrentPage!.Close();
        m_game.Frames(90);
        Assert.Equal(4, tabs.Selected);
    }

    [Fact]
    public void A_toast_that_was_leaving_when_the_toasts_were_hidden_does_not_come_back_with_them()
    {
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.feedback_message);
        m_game.Frames(30);
        FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage("one", pushMessageToFront: false);
        m_game.Frames(30);
        SceneObject toasts = Scenes.FindComponent<FeedbackMessageDisplayWidget>()!.SceneObject;
        Assert.NotNull(toasts.GetComponentInChildren<ViewFeedbackMessage>());
        FeedbackMessageDispatcher.GenerateGeneralFeedbackMessage("two", pushMessageToFront: true);
        toasts.SetActive(false);
        toasts.SetActive(true);
        Assert.Null(toasts.GetComponentInChildren<ViewFeedbackMessage>());
    }

    [Theory]
    [InlineData(MenuPageIdentifier.home_page, 3)]
    [InlineData(MenuPageIdentifier.settings, 1)]
    public void Further_toasts_wait_where_they_would_cover_what_is_read(MenuPageIdentifier page, int shown)
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.home_page);
        m_game.Frames(60);
        MenuSystem.Instance.MoveToPage(page);
        m_game.Frames(60);
        for (int i = 0; i < 3; i++)
        {
            FeedbackMessageDispatcher.GenerateProgressFeedbackMessage(new ProgressFeedbackMessage(FeedbackMessageTypes.ProgressionRewardProgress));
        }
        m_game.Frames(30);
        List<ViewFeedbackMessage> toasts = [];
        Scenes.FindComponent<FeedbackMessageDisplayWidget>()!.GetComponentsInChildren(includeInactive: false, toasts);
        Assert.Equal(shown, toasts.Count);
    }

    [Fact]
    public void Toasts_wait_until_a_new_league_was_celebrated()
    {
        MenuSystem.Instance.MoveToPage(MenuPageIdentifier.home_page);
        m_game.Frames(60);
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.tier_unlocked, new TierUnlockedDialogParameters(TierDefinition.Get(Tiers.Tier2)!));
        m_game.Frames(60);
        FeedbackMessageDispatcher.GenerateQuestRefreshedFeedbackMessage();
        FeedbackMessageDispatcher.GenerateProgressFeedbackMessage(new ProgressFeedbackMessage(FeedbackMessageTypes.ProgressionRewardProgress));
        m_game.Frames(60);
        SceneObject toasts = Scenes.FindComponent<FeedbackMessageDisplayWidget>()!.SceneObject;
        Assert.Null(toasts.GetComponentInChildren<ViewFeedbackMessage>());
        DialogSystem.Instance.CurrentPage!.Close();
        m_game.Frames(60);
        Assert.NotNull(toasts.GetComponentInChildren<ViewFeedbackMessage>());
    }

    [Theory]
    [InlineData(MenuPageIdentifier.home_page)]
    [InlineData(MenuPageIdentifier.settings)]
    [InlineData(MenuPageIdentifier.lobby_setup)]
    [InlineData(MenuPageIdentifier.garage_page)]
    public void A_page_at_rest_allocates_nothing(MenuPageIdentifier page)
    {
        MenuSystem.Instance.MoveToPage(page);
        m_game.Frames(90);
        m_game.Press(KeyCode.DownArrow);
        Assert.Equal(0, AllocatedAtRest());
        DeviceInput.MoveMouse(new Vector2(640, 700));
        Assert.Equal(0, AllocatedAtRest());

        long AllocatedAtRest()
        {
            m_game.Frames(120);
            long least = long.MaxValue;                                     // services look at the clock now and then
            for (int i = 0; i < 10; i++)
            {
                long before = GC.GetAllocatedBytesForCurrentThread();
                m_game.Frames(10);
                least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
            }
            return least;
        }
    }

    [Fact]
    public void Every_page_wakes_up_without_an_error()
    {
        List<string> problems = [];
        Log.Written += line => problems.AddRange(line.Type != EngineLogType.Log ? [line.Text] : Array.Empty<string>());
        string[] pages = [.. Directory.GetFiles(Path.Combine(Paths.Shipped, "scenes"), "*.xml").Select(Path.GetFileNameWithoutExtension).OfType<string>()
            .Where(scene => scene != "s_menu_home_page" && (scene.StartsWith("s_menu_", StringComparison.Ordinal) || scene.StartsWith("s_dialog_", StringComparison.Ordinal)))];
        Assert.NotEmpty(pages);
        foreach (string page in pages)
        {
            Scenes.Load(page, LoadMode.Additive);
            m_game.Frames(2);
            Assert.True(GuiPageRegistry.Instance.GetGuiPageIfLoaded(GuiPageRegistry.IdentifierToCRC(page.Split('_', 3)[2])) is { SceneObject.ActiveSelf: false }, $"{page} has no page that waits");
        }
        Assert.Empty(problems);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(6)]
    public void Whoever_presses_at_random_finds_the_way_home(int seed) => Assert.Empty(new RandomPlayer(seed, m_game.Frames).Play(1500));
}
