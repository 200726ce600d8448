using Corvane.Ui.Framework;
using Corvane.Ui.Kit;

namespace Corvane.Tests;

/// <summary>Pages that are swiped, tool tips and sprites, led by real presses in the kit's own scenes.</summary>
public sealed class KitControlTests : IDisposable
{
    private readonly InputRig m_game = new();

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void Pages_follow_the_finger_and_go_round()
    {
        HorizontalSlideAndLockContainer pager = Load<HorizontalSlideAndLockContainer>("s_kit_pager");
        Drag(from: 700, to: 640, frames: 4);
        m_game.Frames(40);
        Assert.Equal(1, pager.CurrentPage);                                 // a short fling leads on

        Drag(from: 700, to: 560, frames: 50);
        m_game.Frames(40);
        Assert.Equal(1, pager.CurrentPage);                                 // a slow drag that went less than half way falls back

        Drag(from: 300, to: 900, frames: 50);
        m_game.Frames(40);
        Drag(from: 600, to: 700, frames: 4);
        m_game.Frames(40);
        Assert.Equal(3, pager.CurrentPage);                                 // the last one lies before the first one
        Assert.Equal("Platinum box", Assert.Single(pager.Transform.Children.ToArray(), page => page.SceneObject.ActiveSelf).Name);
    }

    [Fact]
    public void Whoever_turns_twice_on_the_way_round_gets_to_the_other_end()
    {
        HorizontalSlideAndLockContainer pager = Load<HorizontalSlideAndLockContainer>("s_kit_pager");
        foreach ((Action turn, int end) in new[] { (pager.Action_PreviousScreen, 3), ((Action)pager.Action_NextScreen, 0) })
        {
            turn();
            m_game.Frames(5);
            turn();
            m_game.Frames(40);
            Assert.Equal(end, pager.CurrentPage);
        }
    }

    [Fact]
    public void The_page_that_is_shown_stays_when_others_come_and_go()
    {
        HorizontalSlideAndLockContainer pager = Load<HorizontalSlideAndLockContainer>("s_kit_pager");
        pager.ForceToScreen(3);
        SceneObject first = pager.RemoveChild(0)!;
        Assert.Equal((2, "Platinum box"), (pager.CurrentPage, Shown()));
        pager.AddChild(first);
        Assert.Equal((2, "Platinum box"), (pager.CurrentPage, Shown()));
        Assert.Equal("Platinum box", pager.RemoveChild(2)!.Name);
        Assert.Equal((2, "Free box"), (pager.CurrentPage, Shown()));
        Assert.Null(pager.RemoveChild(3));

        string Shown() => Assert.Single(pager.Transform.Children.ToArray(), page => page.SceneObject.ActiveSelf).Name;
    }

    [Fact]
    public void Pages_stay_still_while_a_dialog_is_open()
    {
        HorizontalSlideAndLockContainer pager = Load<HorizontalSlideAndLockContainer>("s_kit_pager");
        DeviceInput.MouseButton(1, true, new Vector2(700, 360));
        m_game.Frames(1);
        DeviceInput.MoveMouse(new Vector2(400, 360));
        m_game.Frames(1);
        Assert.True(pager.IsMoving);
        Dialogs.Ask(new DialogGeneralInformationParameters { m_title = "?", m_positiveButtonLabel = "!" });
        m_game.Frames(40);
        Assert.False(pager.IsMoving);
        int page = pager.CurrentPage;
        pager.Action_NextScreen();
        pager.GoToScreen(3);
        m_game.Frames(40);
        Assert.Equal(page, pager.CurrentPage);
    }

    [Theory]
    [InlineData("top left")]
    [InlineData("top right")]
    [InlineData("bottom left")]
    [InlineData("bottom right")]
    public void Tool_tips_stay_in_the_window_beside_what_they_explain(string place)
    {
        Load<ToggleToolTip>("s_kit_tips");
        Rect button = Button(place);
        Click(button.Centre);
        m_game.Frames(30);
        Rect tip = ((RectTransform)Tip()!.Transform).ScreenRect;
        Assert.True(tip.X >= 0 && tip.Y >= 0 && tip.Max.X <= 1280 && tip.Max.Y <= 720 && !tip.Overlaps(button), $"{tip} {button}");
        Click(button.Centre);
        m_game.Frames(30);
        Assert.Null(Tip());                                                 // the second press takes it away and does not show it again
    }

    [Theory]
    [InlineData(ToolTipParameters.TargetBehaviours.DoNothing, 1f, 1f)]
    [InlineData(ToolTipParameters.TargetBehaviours.DismissTemporarilyWhenOffscreen, 0f, 1f)]
    [InlineData(ToolTipParameters.TargetBehaviours.DismissPermanentlyWhenOffscreen, null, null)]
    public void A_tool_tip_goes_with_what_it_explains(ToolTipParameters.TargetBehaviours behaviour, float? whileAway, float? afterwards)
    {
        ScrollRect list = Load<ScrollRect>("s_kit_tips");
        ToggleToolTip toggle = list.GetComponentInChildren<ToggleToolTip>()!;
        toggle.Parameters.TargetOutOfSafeAreaBehaviour = behaviour;
        toggle.Deploy();
        m_game.Frames(30);
        list.NormalizedPosition = Vector2.One;
        m_game.Frames(5);
        Assert.Equal(whileAway, Tip()?.GetComponent<CanvasGroup>()!.Alpha);
        list.NormalizedPosition = default;
        m_game.Frames(5);
        Assert.Equal(afterwards, Tip()?.GetComponent<CanvasGroup>()!.Alpha);
    }

    [Theory]
    [InlineData("tier_7")]
    [InlineData("course_dunmere")]
    public void Sprites_are_forgotten_when_the_last_one_who_shows_them_lets_go_be_they_of_a_bundle_or_not(string name)
    {
        SpriteProvider provider = SpriteProvider.Instance!;
        Sprite? first = provider.Acquire(name);
        Assert.Equal(name, first!.Name);
        Assert.Same(first, provider.Acquire(name));
        provider.Release(name);
        m_game.Frames(2);
        Assert.True(IsLoaded());
        provider.Release(name);
        Assert.Same(first, provider.Acquire(name));                         // taken again in the same frame
        m_game.Frames(2);
        Assert.True(IsLoaded());
        provider.Release(name);
        provider.Release(name);
        m_game.Frames(2);
        Assert.False(IsLoaded());
        Assert.Equal(SpriteProvider.DefaultMissingSprite, provider.Acquire("nothing of this name")!.Name);

        bool IsLoaded() => Resources.Loaded<Sprite>().Any(sprite => sprite.Name == name);
    }

    [Fact]
    public void Templates_leave_memory_when_nobody_uses_them()
    {
        WeakReference unused = Load("quest_row");
        SceneObject used = Resources.Load<SceneObject>("quest_reward")!;
        Resources.UnloadUnused();
        Assert.False(unused.IsAlive);
        Assert.Same(used, Resources.Load<SceneObject>("quest_reward"));
        Assert.False(EngineObject.Instantiate(used).Transform.Parent is { });

        static WeakReference Load(string name) => new(Resources.Load<SceneObject>(name));
    }

    [Fact]
    public void One_of_a_group_is_on_by_whatever_key_it_goes()
    {
        QXExclusiveStateGroup group = Load<QXExclusiveStateGroup>("s_kit_wiring");
        var things = new List<QXStateSwitcher>();
        Scenes.FindComponents(includeInactive: false, things);
        m_game.Frames(1);
        Assert.Equal([true, false, false], things.Select(thing => thing.IsOn));
        group.SetKeys(30, 10, 20);
        group.Activate(10);
        Assert.Equal([false, true, false], things.Select(thing => thing.IsOn));
        group.Action_Activate(things[2]);
        Assert.Equal(20, group.Active);
        group.Activate(1);
        Assert.DoesNotContain(things, thing => thing.IsOn);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_slider_goes_where_the_key_points_also_when_one_reads_from_the_right(bool isRightToLeft)
    {
        Slider slider = Load<Slider>("s_kit");
        ((RectTransform)slider.Transform).Mirror(isRightToLeft);
        m_game.Frames(1);
        float before = slider.Knob!.ScreenRect.Centre.X;
        slider.OnMove(new AxisEventData(EventSystem.Current!) { MoveDirection = MoveDirection.Right });
        m_game.Frames(1);
        Assert.True(slider.Knob.ScreenRect.Centre.X > before);
    }

    [Fact]
    public void Keys_step_through_the_links_of_a_text_before_they_lead_on()
    {
        MultiHyperlinkSelectable text = Load<MultiHyperlinkSelectable>("s_kit_effects");
        List<string> pressed = [];
        text.OnHyperlinkPress.AddListener(pressed.Add);
        m_game.Frames(2);
        Press(KeyCode.DownArrow);
        text.Select();
        Press(KeyCode.Return);
        Press(KeyCode.RightArrow);
        Press(KeyCode.Return);
        Press(KeyCode.DownArrow);
        Press(KeyCode.Return);
        Press(KeyCode.UpArrow);
        Press(KeyCode.Return);
        Press(KeyCode.LeftArrow);
        Press(KeyCode.Return);
        Assert.Equal(["tou", "pp", "info", "pp", "tou"], pressed);
    }

    [Fact]
    public void A_selected_control_has_keys_of_its_own_of_which_the_player_is_told()
    {
        int pressed = 0;
        Selectable control = Load<QXSelectableInputListener>("s_kit_wiring").GetComponent<Selectable>()!;
        All<QXButton>().Single(button => button.Name == "bell").OnClick.AddListener(() => pressed++);
        OverlaySystem.Instance.ShowPage(Tarvo.Enums.OverlayPageIdentifier.navigation);
        Press(KeyCode.DownArrow);
        QXSelectableController.Instance!.SelectThis(control);
        m_game.Frames(30);
        Press(KeyCode.I);
        Assert.Equal((1, "Details, Blink"), (pressed, Signs()));
        Press(KeyCode.UpArrow);
        Press(KeyCode.I);
        Assert.Equal((1, ""), (pressed, Signs()));

        static string Signs() => string.Join(
            ", ", All<ViewGameInput>().Where(view => view.Valid && view.SceneObject.Scene.Name == "s_overlay_navigation").Select(view => view.Action.Value));
    }

    [Fact]
    public void A_control_publishes_what_happens_to_it_and_each_message_comes_once()
    {
        List<string> heard = [];
        Load<UIMessageListener>("s_kit_wiring");
        UIEvent name = Resources.Load<UIEvent>("kit_message")!;
        foreach (UIEventType moment in Enum.GetValues<UIEventType>())
        {
            UIMessage.Exchange.SubscribeToMessage(new UIMessage(moment), name, (ref _) => heard.Add($"{moment}"));
        }
        QXButton button = All<QXButton>().Single(button => button.Name == "tells");
        Vector2 place = ((RectTransform)button.Transform).ScreenRect.Centre;
        m_game.Frames(2);
        DeviceInput.MouseButton(1, true, place);
        m_game.Frames(2);
        DeviceInput.MoveMouse(place + new Vector2(0, 120));
        m_game.Frames(2);
        Assert.Equal(["OnButtonDown", "OnButtonExit"], heard);              // it is held until the finger is lifted
        DeviceInput.MouseButton(1, false, place + new Vector2(0, 120));
        m_game.Frames(2);
        Click(place);
        button.Interactable = false;
        m_game.Frames(2);
        Click(place);
        Assert.Equal(["OnButtonDown", "OnButtonExit", "OnButtonUp", "OnButtonDown", "OnButtonUp", "OnClick", "OnDisabledClick"], heard);
    }

    [Fact]
    public void Keys_lead_through_controls_of_both_generations_with_one_frame_and_pass_over_what_is_off()
    {
        List<string> way = [];
        Selectable start = Load<QXSelectableInputListener>("s_kit_wiring").GetComponent<Selectable>()!;
        Press(KeyCode.DownArrow);
        QXSelectableController.Instance!.SelectThis(start);
        foreach (KeyCode key in new[] { KeyCode.RightArrow, KeyCode.RightArrow, KeyCode.LeftArrow, KeyCode.LeftArrow })
        {
            m_game.Frames(30);
            Press(key);
            way.Add(QXSelectableController.Instance.CurrentlySelected!.Name);
        }
        Assert.Equal(["first button", "first plain", "first button", start.Name], way);
        Assert.Single(All<QXButtonHighlighter>());
    }

    [Fact]
    public void A_button_of_the_first_generation_tells_each_of_its_moments_once()
    {
        List<string> heard = [];
        UIButton button = Load<UIButton>("s_kit_wiring");
        UIEvent name = Resources.Load<UIEvent>("kit_message")!;
        UIMessage.Exchange.SubscribeToMessage(new UIMessage(UIEventType.OnClick), name, (ref _) => heard.Add("message"));
        foreach (UIEventType moment in Enum.GetValues<UIEventType>())
        {
            button.GetEvent(moment).AddListener(() => heard.Add($"{moment}"));
        }
        Vector2 place = ((RectTransform)button.Transform).ScreenRect.Centre;
        m_game.Frames(2);
        Click(place);
        Assert.Equal(["OnPress", "OnButtonDown", "OnRelease", "OnButtonUp", "message", "OnClick"], heard);
        heard.Clear();
        button.Interactable = false;
        m_game.Frames(30);
        Click(place);
        Assert.Equal(["OnUninteractable", "OnDisabled", "OnDisabledClick"], heard);
    }

    [Fact]
    public void A_scene_shows_a_message_without_code()
    {
        OpenDialogPage opener = Load<MessageParameters>("s_kit_wiring").GetComponent<OpenDialogPage>()!;
        opener.OpenPage();
        m_game.Frames(40);
        Assert.Contains(All<Text>(), text => text.Content == "You play offline" && text.GetComponentInParent<DialogPage>() != null);
        Press(KeyCode.Return);
        m_game.Frames(40);
        Assert.True(DialogSystem.Instance.Empty);
    }

    [Fact]
    public void A_dialog_covers_tool_tips_and_back_closes_those_above_it_first()
    {
        ToggleToolTip toggle = Load<ToggleToolTip>("s_kit_tips");
        toggle.Deploy();
        Dialogs.Ask(new DialogGeneralInformationParameters { m_title = "?", m_positiveButtonLabel = "!" });
        m_game.Frames(40);
        Assert.Null(Tip());
        toggle.Deploy();
        m_game.Frames(10);
        Press(KeyCode.Escape);
        m_game.Frames(40);
        Assert.Null(Tip());
        Assert.False(DialogSystem.Instance.Empty);
        Press(KeyCode.Escape);
        m_game.Frames(40);
        Assert.True(DialogSystem.Instance.Empty);
    }

    [Fact]
    public void All_that_the_kit_shows_comes_lives_and_goes_without_an_error()
    {
        List<string> problems = [];
        Log.Written += line => problems.AddRange(line.Type != EngineLogType.Log ? [line.Text] : Array.Empty<string>());
        foreach (string scene in Directory.GetFiles(Path.Combine(Paths.Shipped, "scenes"), "s_kit*.xml").Select(file => Path.GetFileNameWithoutExtension(file)))
        {
            SceneObject shown = Scenes.Load(scene, LoadMode.Additive).Roots[0];
            m_game.Frames(200);
            shown.SetActive(false);
            shown.SetActive(true);
            m_game.Frames(5);
            Scenes.UnloadAsync(scene);
            m_game.Frames(3);
        }
        Assert.Empty(problems);
    }

    private static T Load<T>(string scene) where T : class => Scenes.Load(scene, LoadMode.Additive).Roots[0].GetComponentInChildren<T>()!;

    private static ToolTipViewController? Tip() => Scenes.FindComponent<ToolTipViewController>();

    private static Rect Button(string name) => ((RectTransform)All<ToggleToolTip>().Single(toggle => toggle.Name == name).Transform).ScreenRect;

    private static List<T> All<T>() where T : class
    {
        List<T> all = [];
        Scenes.FindComponents(false, all);
        return all;
    }

    private void Press(KeyCode key)
    {
        DeviceInput.Key(key, true);
        m_game.Frames(1);
        DeviceInput.Key(key, false);
        m_game.Frames(1);
    }

    private void Click(Vector2 place)
    {
        DeviceInput.MouseButton(1, true, place);
        m_game.Frames(20);
        DeviceInput.MouseButton(1, false, place);
        m_game.Frames(1);
    }

    private void Drag(float from, float to, int frames)
    {
        DeviceInput.MouseButton(1, true, new Vector2(from, 360));
        m_game.Frames(1);
        for (int i = 1; i <= frames; i++)
        {
            DeviceInput.MoveMouse(new Vector2(float.Lerp(from, to, (float)i / frames), 360));
            m_game.Frames(1);
        }
        DeviceInput.MouseButton(1, false, new Vector2(to, 360));
        m_game.Frames(1);
    }
}
