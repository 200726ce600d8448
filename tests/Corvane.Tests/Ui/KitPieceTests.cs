/*
 * Tries single pieces of the interface: colours, places, sorting layers, grid cells, bars,
 * effects, buttons and a row of slots. xUnit makes a new instance for each case, so each has its
 * own InputRig, which Dispose ends. A test gets its subject from NewElement, from a scene that
 * Load adds, or from XML read by SceneReader. It then calls the piece directly and, where a result
 * takes time, runs frames on the rig before it measures.
 */
using System.Xml.Linq;
using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Corvane.Screens.Garage;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Quillon;
using Tarvo.Enums;
using static Corvane.Ui.Kit.GUISortingLayerManager;

namespace Corvane.Tests;

/// <summary>Small pieces of pages: places, grids, bars, and buttons that refuse.</summary>
public sealed class KitPieceTests : IDisposable
{
    private readonly InputRig m_game = new();

    public void Dispose() => m_game.Dispose();

    [Theory]
    [InlineData("#FFFFFF", 100, 0, 0)]
    [InlineData("#000000", 0, 0, 0)]
    [InlineData("#FF0000", 53.2f, 80.1f, 67.2f)]
    [InlineData("#0C2C36", 16.2f, -7.7f, -9.9f)]
    public void Colours_are_told_as_the_eye_sees_them_and_back(string colour, float l, float a, float b)
    {
        // The table holds rounded numbers, so a small distance is allowed here; the way back must
        // give the very same RGBA.
        var seen = LABColor.FromColor(Colour.Parse(colour));
        Assert.InRange(LABColor.Distance(seen, new LABColor(l, a, b)), 0, 0.2f);
        Assert.Equal(Colour.Parse(colour).ToRgba(), seen.ToColor().ToRgba());
    }

    [Fact]
    public void Each_number_of_a_place_changes_nothing_else()
    {
        RectTransformModifier place = NewElement().AddComponent<RectTransformModifier>();
        foreach (RectSetting setting in Enum.GetValues<RectSetting>())
        {
            // Numbers() follows the order of Enum.GetValues and is read back by (int)other, which
            // holds only while the members of RectSetting count up from 0 without gaps.
            float[] before = Numbers(place);
            place[setting] = 0.25f;
            Assert.Equal(0.25f, place[setting]);
            Assert.All(Enum.GetValues<RectSetting>().Where(other => !AreTied(setting, other)), other => Assert.Equal(before[(int)other], place[other], 3));
        }
        place.RightOffset = 10;
        Assert.Equal(-10, place.RectTransform.OffsetMax.X);

        static float[] Numbers(RectTransformModifier place) => [.. Enum.GetValues<RectSetting>().Select(setting => place[setting])];

        // size and position follow from the offsets of the same axis, and the other way round
        static bool AreTied(RectSetting a, RectSetting b) => a == b || (IsOnX(a) == IsOnX(b) && a < RectSetting.ScaleX && b < RectSetting.ScaleX);

        // Whatever is not named here counts as the other axis. AreTied also leans on the enum's
        // order, so a new setting on x declared before ScaleX must be added here.
        static bool IsOnX(RectSetting setting) => setting is RectSetting.Width or RectSetting.PosX or RectSetting.XAnchorMin or RectSetting.XAnchorMax or RectSetting.LeftOffset or RectSetting.RightOffset or RectSetting.PivotX;
    }

    [Theory]
    [InlineData("Menu UI", LayerType.Midground, true, "Menu Midground PFX")]
    [InlineData("Dialog UI", LayerType.Overlay, true, "Overlay Dialog")]
    [InlineData("Background UI", LayerType.Foreground, true, "Background")]
    [InlineData("Foreground UI", LayerType.Background, true, "Foreground PFX")]
    [InlineData("menu ui", LayerType.Midground, false, "Default")]
    public void Everything_of_a_page_has_its_layer(string uiLayer, LayerType type, bool isEffect, string layer)
    {
        Assert.Equal(layer != "Default", TryGetSortingLayer(uiLayer, type, isEffect, out string found));
        Assert.Equal(layer, found);
        // The result is dropped: this step can only fail by an exception, when SortingLayer does
        // not take the name.
        SortingLayer.Parse(found);
    }

    /// <summary>
    /// The room less the gaps of 10 is shared among the cells: (320 - 20) / 3 = 100. Where that is
    /// below the least size of 120, one cell fewer shares it: (320 - 10) / 2 = 155. A single cell
    /// may go below the least when the room is smaller, and no cells give the largest size, 200.
    /// </summary>
    [Theory]
    [InlineData(3, 320, 50, 100)]
    [InlineData(3, 320, 120, 155)]                                         // one cell less fits
    [InlineData(1, 40, 50, 40)]
    [InlineData(0, 320, 50, 200)]
    public void Cells_fill_their_grid_as_far_as_they_may(int count, float room, float least, float size) =>
        Assert.Equal(size, PackedGridResizer.GetSize(count, 10, room, least, 200));

    /// <summary>
    /// A skew of 0.2 over the container's height of 100 takes 20 from the width, 10 on each side. A
    /// clamped left side gets its 10 back, so the width is 90 and the middle moves to -5. The
    /// element's own height of 30 plays no part, or the loss would be only 6.
    /// </summary>
    [Theory]
    [InlineData("None", 80, 0)]
    [InlineData("Left", 90, -5)]
    [InlineData("Left Right", 100, 0)]
    public void Elements_fill_a_leaning_shape_as_far_as_all_its_height_allows(string clamp, float width, float x)
    {
        new SceneReader("test", _ => null).Read(XElement.Parse($"""
            <Scene><Object><Canvas/><Object rect="centre 100x100"><SkewedContainer m_skewAmount="0.2 0" m_clampToSide="{clamp}"/>
              <Object rect="centre 10x30"/><Object rect="centre 10x30"><LayoutElement ignoreLayout="true"/></Object></Object></Object></Scene>
            """, LoadOptions.SetLineInfo));
        m_game.Frames(1);
        RectTransform[] elements = [.. Scenes.Active.Roots[^1].Transform.Children[0].Children.Cast<RectTransform>()];
        Assert.Equal((new Vector2(width, 30), x), (elements[0].Rect.Size, MathF.Round(elements[0].LocalPosition.X, 3)));
        Assert.Equal(10, elements[1].Rect.Width);
    }

    [Fact]
    public void A_bar_drains_after_a_moment_and_jumps_while_it_is_hidden()
    {
        SceneObject kit = Load("s_kit_progress");
        DelayedImageFill fill = kit.GetComponentInChildren<DelayedImageFill>()!;
        Image bar = fill.GetComponent<Image>()!;
        fill.SetFill(0.5f);
        m_game.Frames(20);
        // Twenty frames still lie within the delay, so the bar shows what it had before SetFill.
        Assert.Equal(0.8f, bar.FillAmount);
        m_game.Frames(40);
        Assert.InRange(bar.FillAmount, 0.51f, 0.79f);
        // Hiding the bar ends the drain with no frame in between. While it is hidden SetFill works
        // at once too, and 2 is held to 1.
        fill.SceneObject.SetActive(false);
        Assert.Equal(0.5f, bar.FillAmount);
        fill.SetFill(2);
        Assert.Equal(1, bar.FillAmount);
    }

    [Fact]
    public void An_effect_joins_in_where_a_round_begins_and_leaves_the_element_in_its_place()
    {
        SceneObject kit = Load("s_kit_looks");
        QXSimpleUIEffects effects = kit.GetComponentInChildren<QXSimpleUIEffects>()!;
        Vector2 place = ((RectTransform)effects.Transform).AnchoredPosition;
        m_game.Frames(30);
        Assert.InRange(effects.Transform.LocalScale.X, 1.25f, 1.3f);
        effects.SimpleEffects_StopGracefully();
        m_game.Frames(60);
        Assert.Equal(1, effects.Transform.LocalScale.X, 2);
        effects.SceneObject.SetActive(false);
        Assert.Equal(place, ((RectTransform)effects.Transform).AnchoredPosition);
    }

    [Fact]
    public void A_picture_on_a_button_is_grey_only_while_nobody_can_press_it()
    {
        var images = new List<Image>();
        Load("s_kit").GetComponentsInChildren(includeInactive: false, images);
        // Assert.Single proves that exactly one shown image is grey and also hands it on. Its
        // material must go as soon as the button can be pressed, without a frame.
        Image price = Assert.Single(images, image => image.Material?.Greyscale == 1);
        price.GetComponentInParent<QXButton>()!.Interactable = true;
        Assert.Null(price.Material);
    }

    [Fact]
    public void A_button_that_needs_a_server_says_so_without_one()
    {
        QXButton_Legacy button = Load("s_kit_layout").GetComponentInChildren<QXButton_Legacy>()!;
        int pressed = 0, refused = 0;
        button.OnClick.AddListener(() => pressed++);
        button.OnOfflineClick.AddListener(() => refused++);
        Assert.False(button.Press());
        Assert.Equal((0, 1), (pressed, refused));
    }

    [Fact]
    public void Nothing_can_be_touched_until_all_who_asked_for_that_are_done()
    {
        Load("s_kit_layout");
        m_game.Frames(5);
        Rect button = ((RectTransform)Scenes.FindComponent<QXButton_Legacy>()!.Transform).ScreenRect;
        // Requests are counted: after two blocks the first release is not enough, the second opens
        // the page. The third is one too many and must not be saved up, since the next block holds
        // at once. The Select is lazy, so the events are sent while Assert.Equal walks through the
        // row.
        Assert.Equal([false, false, false, true, true, false], new[] { true, true, false, false, false, true }.Select(isBlocked =>
        {
            QXEventDispatch.GenerateEvent("GlobalBlockUIUserInteraction", isBlocked);
            m_game.Frames(1);
            return EventSystem.Raycast(button.Centre).OrNull()?.GetComponent<QXButton_Legacy>() is not null;
        }));
    }

    [Fact]
    public void A_row_of_slots_tells_which_one_the_player_has_come_to()
    {
        SceneObject window = NewElement();
        ((RectTransform)window.Transform).SetSize(new Vector2(700, 282));
        var content = new SceneObject("content", window.Transform);
        content.AddComponent<RectTransform>().SetSize(new Vector2(10, 282));
        ScrollRect view = window.AddComponent<ScrollRect>();
        (view.Content, view.Horizontal, view.Vertical) = ((RectTransform)content.Transform, true, false);
        SlotsListAdapter list = window.AddComponent<CarPartsListAdapter>();
        (list.Snaps, list.ItemSize) = (true, 212);
        CarPart[] parts = [.. CarPartsManager.GetVisibleCarParts(Characters.Zephro, CarPartType.Front).Select(part => part.CarPart).Take(6)];
        list.SetUp(Engine.Resources.Load<SceneObject>("garage_car_part")!.GetComponent<ViewSlot>()!, [.. parts.Select(part => new ViewSlotCarPartParameters(part, Characters.Zephro))]);
        List<int> navigated = [], submitted = [];
        list.OnSlotNavigated += navigated.Add;
        list.OnSlotSubmitted += submitted.Add;

        list.Refresh(focusedSlot: (int)parts[0], assignedSlot: (int)parts[1], equippedSlot: (int)parts[0], default);
        list.ScrollToSlot((int)parts[4]);
        // An identifier that no slot bears leaves the list where the call before sent it.
        list.ScrollToSlot(12345);
        m_game.Frames(5);
        Assert.Equal((int)parts[4], Middle().Identifier);
        // Slots 2 and 0 both lie before the middle one, yet their signs differ. With slot 4
        // centred, 212 a slot and no gaps, slot 2 spans 530 to 318 left of the middle, so 32 of it
        // still show within the half window of 350, while slot 0 is wholly outside.
        Assert.Equal((0, -1, 1), (Math.Sign(list.GetSignedVisibility(4)), Math.Sign(list.GetSignedVisibility(2)), Math.Sign(list.GetSignedVisibility(0))));

        Middle().Action_Submit();
        Middle().Action_Navigate();
        // This brings the slot to the middle without a frame, so the next Middle() is parts[1].
        // Refresh marked that part as assigned, which is why navigating to it is not reported.
        list.SelectSlot((int)parts[1], QXSelectableController.Instance!);
        Middle().Action_Navigate();                                         // it is tried on already
        Assert.Equal([(int)parts[4]], navigated);
        Assert.Equal([(int)parts[4]], submitted);
        Assert.Same(Middle().SelfButton, QXSelectableController.Instance!.CurrentlySelected);
        Assert.True(Middle().Assigned.Value);

        ViewSlot Middle() => (ViewSlot)list.Middle!.View;
    }

    private static SceneObject Load(string scene) => Scenes.Load(scene, LoadMode.Additive).Roots[0];

    private static SceneObject NewElement()
    {
        var canvas = new SceneObject("canvas");
        canvas.AddComponent<RectTransform>();
        var element = new SceneObject("element", canvas.Transform);
        element.AddComponent<RectTransform>();
        return element;
    }
}
