/*
 * Plays the menus with mouse or finger and compares the outcome with the state of the game. A
 * PlayerHand that runs the frames of the InputRig does the pressing and dragging, so that input
 * and game advance together. Open brings up a page and lets it settle; after that the tests read
 * the settings, the controls or the selection. The slider test needs no page and loads the kit
 * scene instead.
 */
using Corvane.Input.Settings;
using Corvane.Screens.Settings;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>All that is not pressed alone: parts of pages, switches, fields and sliders, by mouse and by finger.</summary>
public sealed class PointingTests : IDisposable
{
    private readonly InputRig m_game = new(menus: true);

    public void Dispose() => m_game.Dispose();

    [Theory]
    [InlineData(PlayerHand.Device.Mouse)]
    [InlineData(PlayerHand.Device.Finger)]
    public void Whoever_points_gets_through_the_settings(PlayerHand.Device device)
    {
        using var hand = new PlayerHand(m_game.Frames, device);
        GuiPage page = Open(MenuPageIdentifier.settings);
        hand.Use(PlayerHand.Button("LABEL_SETTINGS_SOUND"));
        Assert.Equal(1, page.GetComponentInChildren<TabView>()!.Selected);
        Slider music = page.GetComponentInChildren<VolumeSlider>()!.GetComponentInChildren<Slider>()!;
        Rect way = ((RectTransform)music.Transform).ScreenRect;
        // The pull starts 4 beyond the right end and goes left by half the width, so the pointer
        // lets go 4 to the right of the middle. Still exactly 0.5 is expected, with the volume of
        // the effects left at 1.
        hand.Drag(new Vector2(way.Max.X + 4, way.Centre.Y), way.Size with { Y = 0 } / -2);          // by the outer half of its knob
        Assert.Equal((0.5f, 1f), (SettingsManager.Instance!.MusicVolume, SettingsManager.Instance.SfxVolume));
        hand.Use(PlayerHand.Button("LABEL_SETTINGS_CONTROLS"));
        // The switch is compared with its own earlier value, so the test holds whichever way the
        // setting starts.
        bool wasInverted = SettingsManager.Instance.GlimletControlsInverted;
        hand.Use(page.GetComponentInChildren<QXToggleButton>()!);
        Assert.Equal(!wasInverted, SettingsManager.Instance.GlimletControlsInverted);
    }

    [Theory]
    [InlineData(PlayerHand.Device.Mouse)]
    [InlineData(PlayerHand.Device.Finger)]
    public void Whoever_points_writes_in_a_field_and_leaves_it(PlayerHand.Device device)
    {
        using var hand = new PlayerHand(m_game.Frames, device);
        TextInput field = Open(MenuPageIdentifier.first_boot_setup).GetComponentInChildren<TextInput>()!;
        hand.Use(field);
        Assert.True(field.IsEditing);
        DeviceInput.Write("Mika");
        m_game.Frames(2);
        Vector2 middle = ((RectTransform)field.Transform).ScreenRect.Centre;
        hand.Drag(middle, new Vector2(-400, 0));                            // marks what was written
        // Typing replaces the marked text. Had the drag marked nothing, "Mika" would still be part
        // of the value.
        DeviceInput.Write("Ann");
        m_game.Frames(2);
        // A drag of no length is a press on the spot, here away from the field, which ends the
        // editing but keeps the text.
        hand.Drag(new Vector2(20, 20), default);
        Assert.Equal(("Ann", false), (field.Value, field.IsEditing));
    }

    [Theory]
    [InlineData(PlayerHand.Device.Mouse)]
    [InlineData(PlayerHand.Device.Finger)]
    public void Whoever_points_moves_a_slider(PlayerHand.Device device)
    {
        using var hand = new PlayerHand(m_game.Frames, device);
        Scenes.Load("s_kit", LoadMode.Additive);
        m_game.Frames(2);
        Slider slider = Scenes.FindComponent<Slider>()!;
        Rect way = ((RectTransform)slider.Transform).ScreenRect;
        // It starts 2 inside the left end and lets go 2 beyond the right one, so the value has to
        // stop at 1.
        hand.Drag(new Vector2(way.X + 2, way.Centre.Y), way.Size with { Y = 0 });
        Assert.Equal(1, slider.Value);
    }

    [Fact]
    public void Keys_begin_where_the_page_wants_it_after_a_click_on_something_that_they_cannot_reach()
    {
        using var hand = new PlayerHand(m_game.Frames, PlayerHand.Device.Mouse);
        Open(MenuPageIdentifier.settings);
        Selectable tab = PlayerHand.Button("LABEL_SETTINGS_SOUND");
        ((QXSelectable)tab).NeverSelectable = true;
        hand.Use(tab);
        m_game.Press(KeyCode.K);
        m_game.Frames(2);
        Assert.Same(PlayerHand.Button("BUTTON_DONE"), QXSelectableController.Instance!.CurrentlySelected);
    }

    /// <summary>
    /// The 90 frames let the page arrive before its controls are looked up or measured; CurrentPage
    /// must not be null by then.
    /// </summary>
    private GuiPage Open(MenuPageIdentifier page)
    {
        MenuSystem.Instance.MoveToPage(page);
        m_game.Frames(90);
        return MenuSystem.Instance.CurrentPage!;
    }
}
