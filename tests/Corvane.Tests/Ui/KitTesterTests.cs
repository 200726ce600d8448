/*
 * Loads the kit's tester scenes by name, works the components in them by wheel or by their own
 * methods, and checks what the page or the engine's settings then show. Load adds a scene, runs
 * five frames and leaves the search to Find; Turn puts the mouse over a list before it turns the
 * wheel. The rig is made anew for each case and disposed of after it.
 */
using System.Xml.Linq;
using Corvane.Ui.Kit;
using Corvane.Ui.Lists;
using Corvane.Ui.Testers;

namespace Corvane.Tests;

/// <summary>What developers try by hand in the kit's scenes.</summary>
public sealed class KitTesterTests : IDisposable
{
    private readonly InputRig m_game = new();

    public void Dispose() => m_game.Dispose();

    /// <summary>
    /// A negative notch leads down from Entry 1, and steps count from where the list is bound for.
    /// Parts of a notch add up to whole ones: 0.4 twice is 0.8 and moves nothing, 0.6 twice is 1.2
    /// and moves one entry.
    /// </summary>
    [Theory]
    [InlineData(new[] { -1f }, "Entry 2")]
    [InlineData(new[] { -1f, -1 }, "Entry 3")]                              // the first is still on its way
    [InlineData(new[] { -3f, 1 }, "Entry 3")]
    [InlineData(new[] { -0.4f, -0.4f }, "Entry 1")]                         // a pad under two fingers
    [InlineData(new[] { -0.6f, -0.6f }, "Entry 2")]
    [InlineData(new[] { -40f, 2 }, "Entry 13")]                             // what led beyond the end is not taken back
    public void The_wheel_steps_a_list_from_entry_to_entry(float[] notches, string expected)
    {
        QXScrollRectSelection list = Load<QXScrollRectSelection>("s_kit_testers", "led");
        Turn(list, notches);
        RectTransform top = list.CurrentSelection!;
        Assert.Equal(expected, top.GetComponentInChildren<Text>()!.Content);
        Assert.Equal(14 * top.PixelsPerUnit, ((RectTransform)list.Transform).ScreenRect.Max.Y - top.ScreenRect.Max.Y, 0.1f);
    }

    [Fact]
    public void Without_its_selection_a_list_follows_the_wheel_freely_again()
    {
        QXScrollRectSelection list = Load<QXScrollRectSelection>("s_kit_testers", "led");
        list.Enabled = false;
        Turn(list, [-0.4f]);
        Assert.InRange(list.GetComponent<ScrollRect>()!.NormalizedPosition.Y, 0.9f, 0.99f);
    }

    [Fact]
    public void Entries_come_to_each_end_in_turn_and_the_third_goes_only_from_among_others()
    {
        ScrollRectFocusTester tester = Load<ScrollRectFocusTester>("s_kit_testers", "column");
        tester.ToggleTimedItemSpawning();
        m_game.Frames(200);
        // With just three entries the third one stays. Later entry 3 has joined, the order is 2 0
        // 1 3, and the same call takes out 1.
        tester.RemoveThirdItem();
        Assert.Equal("2 0 1", Entries());
        m_game.Frames(60);
        tester.ToggleTimedItemSpawning();
        tester.RemoveThirdItem();
        m_game.Frames(200);
        Assert.Equal("2 0 3", Entries());

        string Entries() => string.Join(' ', tester.GetComponent<ScrollRect>()!.Content.Children.Select(entry => entry.Name));
    }

    [Fact]
    public void Other_shadows_hold_while_their_override_is_on_and_each_value_only_with_its_switch()
    {
        ToggleSceneObject coarse = Load<ToggleSceneObject>("s_kit_world", "coarse"), near = Find<ToggleSceneObject>("near");
        List<ShadowQuality> seen = [];
        // Both overrides are on after the second step, and the first one is taken off while the
        // other holds, so neither may restore more than its own value.
        foreach (ToggleSceneObject toggle in new[] { coarse, near, coarse, near })
        {
            toggle.Toggle();
            seen.Add(Quality.Shadows);
        }
        Assert.Equal([ShadowQuality.Usual with { MapSize = 256 }, new(256, 0), ShadowQuality.Usual with { FlatReach = 0 }, ShadowQuality.Usual], seen);
    }

    [Fact]
    public void A_sheet_in_the_world_shows_its_cells_as_they_are_read()
    {
        Renderer surface = Load<Renderer>("s_kit_world", "film");
        List<Vector2> cells = [];
        for (int i = 0; i < 8; i++, m_game.Frames(30))
        {
            cells.Add(surface.Material.TextureOffset / surface.Material.TextureScale);
        }
        // The film may be at any cell when the first sample is taken, so the row is turned to
        // begin with (0, 1); only the order counts.
        int first = cells.IndexOf(new Vector2(0, 1));
        Assert.Equal([new(0, 1), new(1, 1), new(2, 1), new(3, 1), new(0, 0), new(1, 0), new(2, 0), new(3, 0)], cells.Skip(first).Concat(cells.Take(first)));
    }

    /// <summary>
    /// The full picture is 160 high with 16 below its pivot, so 144 stand above it; a room of 72
    /// halves all its measures. Without its own pivot it is held at its centre, with 80 below.
    /// </summary>
    [Theory]
    [InlineData(200, true, -28, -16, 160)]
    [InlineData(72, true, -14, -8, 80)]                                     // half of what is above the pivot has room
    [InlineData(200, false, -60, -80, 160)]
    public void A_picture_stands_on_its_pivot_and_shrinks_to_the_room_above_it(int room, bool hasOwnPivot, float left, float bottom, float height)
    {
        new SceneReader("test", _ => null).Read(XElement.Parse($"""
            <Scene><Object><Canvas/><Object rect="centre 100x{room}"><Object name="flag" rect="bottom 10x10 5,5"><Image sprite="kit_flag"/></Object></Object></Object></Scene>
            """));
        Image flag = Find<Image>("flag");
        UIUtils.ApplySpriteCustomPivotToTransform(flag, (RectTransform?)flag.Transform.Parent, hasOwnPivot, useNativeSize: true);
        Assert.Equal(default, flag.RectTransform.AnchoredPosition);
        Assert.InRange(Vector3.Distance(new Vector3(left, bottom, height), new Vector3(flag.Rect.Min, flag.Rect.Height)), 0, 0.01f);
    }

    /// <summary>
    /// Single throws when none or several bear the name, so a test loads a scene once and gets
    /// further components by Find.
    /// </summary>
    private static T Find<T>(string name) where T : Component
    {
        List<T> all = [];
        Scenes.FindComponents(includeInactive: true, all);
        return all.Single(one => one.Name == name);
    }

    private T Load<T>(string scene, string name) where T : Component
    {
        Scenes.Load(scene, LoadMode.Additive);
        m_game.Frames(5);
        return Find<T>(name);
    }

    private void Turn(Component list, float[] notches)
    {
        DeviceInput.MoveMouse(((RectTransform)list.Transform).ScreenRect.Centre);
        foreach (float notch in notches)
        {
            // Two frames are too few for a glide to end, so the next notch meets a moving list;
            // the 60 afterwards let it settle.
            m_game.Frames(2);
            DeviceInput.TurnWheel(notch);
        }
        m_game.Frames(60);
    }
}
