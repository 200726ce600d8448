/*
 * Builds small pages from XML and moves their lists by drags, fingers, keys, a gamepad or direct
 * calls, then checks where they come to rest. Show puts the XML under a canvas, runs five frames
 * and returns the page's object; Press and the local Touch feed the input and run frames after it.
 * Most results are read from NormalizedPosition.Y, where 1 is the top of a list and 0 its end, or
 * from ScreenRect in pixels. PullNotes, NumberedEntry and NumberedList serve the XML as
 * components, which the constructor must register before a page names them.
 */
using System.Globalization;
using System.Xml.Linq;
using Corvane.Input.Navigation;
using Corvane.Ui.Framework;
using Corvane.Ui.Lists;
using Engine.Tests;
using SDL;

namespace Corvane.Tests;

/// <summary>Long lists as the player moves them: by finger, by keys, and by pages that bring an entry into view.</summary>
public sealed class ListTests : IDisposable
{
    /// <summary>
    /// Three entries of 300, 100 and 600 fill a content of 1000, with their tops at 0, 300 and 400.
    /// A window of 400 leaves 600 to scroll, so an offset of 300 reads as 1 - 300 / 600 = 0.5. The
    /// expected positions below rest on these heights.
    /// </summary>
    private const string Entries = """<VerticalLayout/><Object rect="top *x300"/><Object rect="top *x100"/><Object rect="top *x600"/>""";

    private readonly InputRig m_game = new();

    public ListTests() => ComponentTypes.Register(typeof(NumberedList).Assembly);

    public void Dispose() => m_game.Dispose();

    [Fact]
    public void A_list_leaves_sideways_swipes_to_what_is_around_it_and_follows_one_finger()
    {
        SceneObject around = Show($"""
            <Object rect="bottomleft 400x400"><Image/><ScrollRect content="#pages" horizontal="true" vertical="false"/>
              <Object id="pages" rect="left 1200x400"><Object rect="left 400x400"><Image/><QXScrollRect id="list" content="#content" m_shouldRouteDragToParents="true"/>
                <Object id="content" rect="top *x1000">{Entries}</Object></Object></Object>
            </Object>
            """);
        (ScrollRect pager, QXScrollRect list) = (around.GetComponent<ScrollRect>()!, around.GetComponentInChildren<QXScrollRect>()!);
        int released = 0;
        list.OnDragReleased += () => released++;

        // The way is more sideways than upright, so the pager takes it and the list stays at its
        // top. The list still tells that the drag was released.
        Drag(1, new Vector2(-40, 10));
        Assert.Equal((true, 1f, 1), (pager.NormalizedPosition.X > 0.02f, MathF.Round(list.NormalizedPosition.Y, 3), released));

        float before = pager.NormalizedPosition.X;
        // The second finger pulls the other way while the first is down. Had it counted, its 90
        // would outweigh the 40 and take the list back to the top, and its release would make
        // three.
        Drag(1, new Vector2(10, 40), whileHeld: () => Drag(2, new Vector2(0, -90)));
        Assert.Equal((before, true, 2), (pager.NormalizedPosition.X, list.NormalizedPosition.Y < 0.98f, released));

        // The events go straight to the list, with no raycast and no frames between them.
        // whileHeld runs after the move and before the release, which is how two drags overlap.
        void Drag(int finger, Vector2 way, Action? whileHeld = null)
        {
            var drag = new PointerEventData(EventSystem.Current!, finger) { Delta = way };
            list.OnBeginDrag(drag);
            list.OnDrag(drag);
            whileHeld?.Invoke();
            list.OnEndDrag(drag);
        }
    }

    /// <summary>
    /// Entry 1 spans 300 to 400. At the top that is an offset of 300, or 0.50; in the middle 350 -
    /// 200 = 150, or 0.75; at the bottom 400 - 400 = 0, or 1.00. Entry 0 at the bottom would need
    /// 300 - 400 = -100, which is held to 0.
    /// </summary>
    [Theory]
    [InlineData(1, "TopOrLeft", "0.50")]
    [InlineData(1, "Middle", "0.75")]
    [InlineData(1, "BottomOrRight", "1.00")]
    [InlineData(1, "Visible", "1.00")]                                      // it is seen already
    [InlineData(0, "BottomOrRight", "1.00")]                                // the list ends before that
    public void An_entry_is_brought_to_where_it_is_wanted(int entry, string alignment, string expected)
    {
        SceneObject window = Show($"""
            <Object rect="bottomleft 400x400"><QXScrollRect content="#content"/><QXScrollRectSelection/><Object id="content" rect="top *x1000">{Entries}</Object></Object>
            """);
        (ScrollRect list, int arrived) = (window.GetComponent<ScrollRect>()!, 0);
        // The callback must come exactly once, also in the rows where the list has no way to go.
        window.GetComponent<QXScrollRectSelection>()!
            .Select((RectTransform)list.Content.Children[entry], Enum.Parse<QXScrollRectSelection.Alignment>(alignment), whenFinishedCallback: () => arrived++);
        m_game.Frames(60);
        Assert.Equal((expected, 1), (list.NormalizedPosition.Y.ToString("0.00", CultureInfo.InvariantCulture), arrived));
    }

    [Fact]
    public void Pips_show_where_one_is_and_end_at_the_last_one()
    {
        // The template sits in an inactive object, so it is not shown itself. Its events switch
        // the child "lit" on when a pip becomes the active one and off when it ceases to be.
        QXPips pips = Show("""
            <Object rect="centre 300x40"><QXPips m_pipsElementPrefab="#pip"/>
              <Object active="false"><QXPipsElement id="pip" m_onInitialiseActive="#lit.set_Inactive(false)" m_onActivate="#lit.set_Inactive(false)" m_onDeactivate="#lit.set_Inactive(true)"/><Object><DeactivateObject id="lit" inactive="true"/></Object></Object>
            </Object>
            """).GetComponent<QXPips>()!;
        pips.SetupPips(5, 2);
        Assert.Equal("--x--", Seen());
        pips.Next();
        pips.Next();
        pips.Next();
        Assert.Equal("----x", Seen());
        // The row shrinks from five to two, and the check waits a frame before it counts what is
        // left.
        pips.SetupPips(2, 0);
        m_game.Frames(1);
        Assert.Equal("x-", Seen());

        // Writes one sign for each active child, x where its first child is lit. The filter also
        // leaves out the inactive object that holds the template.
        string Seen() => string.Concat(pips.Transform.Children.ToArray().Where(pip => pip.SceneObject.ActiveSelf).Select(pip => pip.Children[0].SceneObject.ActiveSelf ? 'x' : '-'));
    }

    /// <summary>
    /// A window of 600 leaves 400 to scroll. Entry 1 at the top gives 1 - 300 / 400 = 0.25 and
    /// entry 2 gives 0.00. A whole window leads to entry 2 at once, since it began at 400 and was
    /// the last one partly in sight.
    /// </summary>
    [Theory]
    [InlineData(false, 1, "0.25")]                                          // the second entry comes to the top
    [InlineData(false, 2, "0.00")]                                          // both steps count, however quick they are
    [InlineData(true, 1, "0.00")]                                           // the third one, which was the last one seen
    public void Keys_lead_on_by_entries_or_by_whole_windows(bool byWindows, int steps, string expected)
    {
        SceneObject window = Show($"""
            <Object rect="bottomleft 400x600"><QXScrollRect content="#content"/><QXScrollRectSelection/><Object id="content" rect="top *x1000">{Entries}</Object></Object>
            """);
        QXScrollRectSelection.UsePagination = byWindows;
        for (int i = 0; i < steps; i++)
        {
            window.GetComponent<QXScrollRectSelection>()!.OnScrollDown(new ScrollEventData(EventSystem.Current!, 1));
            m_game.Frames(2);
        }
        // The switch is static and outlives the test, so it goes back before the assertion, which
        // may throw.
        QXScrollRectSelection.UsePagination = false;
        m_game.Frames(60);
        Assert.Equal(expected, window.GetComponent<ScrollRect>()!.NormalizedPosition.Y.ToString("0.00", CultureInfo.InvariantCulture));
    }

    [Theory]
    [InlineData(40, "cancelled")]                                           // of a window of 400: not far enough
    [InlineData(300, "asked completed")]
    public void A_list_that_is_pulled_down_far_enough_asks_for_new_entries_once(float pull, string expected)
    {
        SceneObject window = Show($"""
            <Object rect="bottomleft 400x400"><QXScrollRect id="list" content="#content"/><QXScrollRefreshWidget m_scrollRect="#list" m_onCancel="#told.Cancel" m_onComplete="#told.Complete"/>
              <PullNotes id="told"/><Object id="content" rect="top *x1000">{Entries}</Object></Object>
            """);
        PullNotes told = window.GetComponent<PullNotes>()!;
        window.GetComponent<QXScrollRefreshWidget>()!.OnActivate.AddListener(complete =>
        {
            told.Heard += "asked ";
            // Called twice on purpose: the widget must pass on only the first, so that "completed"
            // is heard once.
            complete();
            complete();
        });
        QXScrollRect list = window.GetComponent<QXScrollRect>()!;
        // A negative way pulls the content down. The 60 frames after each drag let the list and
        // the widget come to rest before the next one begins.
        foreach (float way in new[] { -pull, 60 })                          // an ordinary drag afterwards asks for nothing
        {
            var drag = new PointerEventData(EventSystem.Current!, 1) { Delta = new Vector2(0, way) };
            list.OnBeginDrag(drag);
            list.OnDrag(drag);
            list.OnEndDrag(drag);
            m_game.Frames(60);
        }
        Assert.Equal(expected, told.Heard.Trim());
    }

    /// <summary>
    /// Only the refresh is wired to the notes, so a pull that does not count leaves them empty. The
    /// two rows differ just in how many frames the finger stays down.
    /// </summary>
    [Theory]
    [InlineData(5, "")]                                                     // only pulled, not held
    [InlineData(30, "completed")]
    public void A_pull_that_was_held_long_enough_counts_although_the_finger_trembles(int frames, string expected)
    {
        SceneObject window = Show($"""
            <Object rect="bottomleft 400x400"><QXScrollRect content="#content"/><PullDownRefresh m_onRefresh="#told.Complete"/><PullNotes id="told"/><Object id="content" rect="top *x1000">{Entries}</Object></Object>
            """);
        var finger = new PointerEventData(EventSystem.Current!, 1) { Delta = new Vector2(0, -300) };
        // Sent to the object and not to the list as above, because PullDownRefresh sits beside the
        // list and needs the same events.
        ExecuteEvents.Send(window, finger, ExecuteEvents.BeginDrag);
        ExecuteEvents.Send(window, finger, ExecuteEvents.Drag);
        m_game.Frames(frames);
        // The finger moves back by 1 before it is lifted; this must not undo the time it has been
        // held.
        finger.Delta = new Vector2(0, 1);
        ExecuteEvents.Send(window, finger, ExecuteEvents.Drag);
        m_game.Frames(1);
        ExecuteEvents.Send(window, finger, ExecuteEvents.EndDrag);
        Assert.Equal(expected, window.GetComponent<PullNotes>()!.Heard.Trim());
    }

    [Fact]
    public void What_the_player_looks_at_stays_where_it_is_while_entries_come_and_go()
    {
        SceneObject window = Show($"""
            <Object rect="bottomleft 400x400"><QXScrollRect content="#content" m_resetVerticalPositionOnEnable="false"/><QXScrollRectContentFocus m_removalArea="#gone" m_childLimit="4"/>
              <Object id="content" rect="top *x10"><ContentFitter/>{Entries}</Object><Object id="gone"/></Object>
            """);
        (ScrollRect list, QXScrollRectContentFocus focus) = (window.GetComponent<ScrollRect>()!, window.GetComponent<QXScrollRectContentFocus>()!);
        var told = new List<string>();
        focus.OnChildrenAddedToEnd += count => told.Add($"{count} at the end");
        focus.OnChildrenRemovedFromStart += count => told.Add($"{count} left the start");
        // Adding and taking away once before the focus is enabled leaves the three entries as they
        // were, so Children[2] below is the entry of 600.
        focus.AddContentChildToEnd(NewEntry());
        focus.RemoveContentChildFromEnd();
        focus.EnableFocus(true);
        list.NormalizedPosition = new Vector2(0, 0.5f);
        var seen = (RectTransform)list.Content.Children[2];
        float before = seen.ScreenRect.Y;
        // This makes four entries, which the limit of 4 still allows, so nothing has to leave and
        // null comes back. The next one at the end is the fifth and pushes out the entry added
        // here.
        Assert.Null(focus.AddContentChildToStart(NewEntry()));
        RectTransform last = NewEntry();
        Assert.NotNull(focus.AddContentChildToEnd(last));                   // the first one leaves for it
        Assert.Same(last, focus.RemoveContentChildFromEnd());
        m_game.Frames(30);
        Assert.Equal(before, seen.ScreenRect.Y, 0);
        Assert.Equal(["1 at the end", "1 left the start"], told);
        // The index counts from the end that is named. The three first entries are left and the
        // window shows 300 to 700 of them, so the one from the start has just gone out of sight
        // above, while the one from the end fills most of the window.
        Assert.False(focus.IsChildVisibleToViewport(QXScrollRectContentFocus.Extent.Start, 0));
        Assert.True(focus.IsChildVisibleToViewport(QXScrollRectContentFocus.Extent.End, 0));

        static RectTransform NewEntry() => new SceneObject("entry").AddComponent<RectTransform>();
    }

    /// <summary>
    /// With "done" selected the key goes to the text; with an entry selected it goes to the list
    /// around it. The selection is on "done" at the end of both rows, so in the second it has left
    /// the entry that was scrolled away.
    /// </summary>
    [Theory]
    [InlineData("done", true, false)]
    [InlineData("entry", false, true)]
    public void Keys_scroll_a_text_unless_the_selection_is_in_a_list(string selected, bool scrollsText, bool scrollsList)
    {
        SceneObject page = Show("""
            <Object rect="bottomleft 800x400">
              <Object rect="left 300x300"><QXScrollRect id="text" content="#words"/><QXSimpleScroll/><Object id="words" rect="top *x900"/></Object>
              <Object rect="right 300x300"><QXScrollRect content="#content"/><QXSimpleScroll/><Object id="content" rect="top *x900"><Object rect="top 300x80" name="entry"><Image/><QXButton/></Object></Object></Object>
              <Object rect="bottom 100x80" name="done"><Image/><QXButton/></Object>
            </Object>
            """);
        m_game.Frames(2);
        Press(KeyCode.DownArrow);
        QXSelectableController.Instance!.SelectThis(Selectable.All.Single(control => control.SceneObject.Name == selected));
        Press(KeyCode.PageDown);
        m_game.Frames(40);
        // The first two children are the text and the list, in the order of the two expected
        // flags.
        Assert.Equal([scrollsText, scrollsList], page.Transform.Children.ToArray()[..2].Select(list => list.SceneObject.GetComponent<ScrollRect>()!.NormalizedPosition.Y < 0.9f));
        Assert.Equal("done", QXSelectableController.Instance.CurrentlySelected!.SceneObject.Name);
    }

    [Theory]
    [InlineData(0, 12)]                                                     // at the very edge, but wholly seen
    [InlineData(40, 0)]
    public void The_frame_of_an_entry_that_is_half_out_of_sight_ends_where_its_list_does(float hidden, float beyondList)
    {
        SceneObject page = Show("""<Object rect="bottomleft 300x300"><QXScrollRect id="list" content="#content"/><Object id="content" rect="top *x900"><Object rect="top 200x80"><Image/><QXButton/></Object></Object></Object>""");
        Press(KeyCode.DownArrow);
        QXSelectableController.Instance!.SelectThis(page.GetComponentInChildren<QXButton>()!);
        m_game.Frames(40);
        ScrollRect list = page.GetComponent<ScrollRect>()!;
        // A content of 900 in a window of 300 leaves 600 to scroll, so this hides exactly the
        // given number of units above the upper edge.
        list.NormalizedPosition = new Vector2(0, 1 - (hidden / 600));
        m_game.Frames(2);

        QXButtonHighlighter highlighter = Scenes.FindComponent<QXButtonHighlighter>()!;
        Rect frame = ((RectTransform)highlighter.GetComponentInChildren<OnUISelectionResize>()!.Transform).ScreenRect;
        Mask window = highlighter.GetComponentInChildren<Mask>()!;
        // The frame itself keeps its size; an enabled mask only cuts what is seen of it. The
        // overlap of the two is therefore measured, and the last check shows that nothing but the
        // upper edge was cut.
        Rect seen = window.Enabled ? frame.Common(((RectTransform)window.Transform).ScreenRect) : frame;
        float unit = list.Viewport.PixelsPerUnit;
        Assert.Equal(beyondList, (seen.Max.Y - list.Viewport.ScreenRect.Max.Y) / unit, 1f);
        Assert.Equal((frame.X, frame.Y, frame.Width), (seen.X, seen.Y, seen.Width));
    }

    [Fact]
    public void The_frame_keeps_to_an_entry_while_its_list_moves()
    {
        SceneObject page = Show("""<Object rect="bottomleft 300x300"><QXScrollRect content="#content"/><Object id="content" rect="top *x900"><Object rect="top 200x80 0,-100"><Image/><QXButton/></Object></Object></Object>""");
        Press(KeyCode.DownArrow);
        m_game.Frames(40);
        var entry = (RectTransform)page.GetComponentInChildren<QXButton>()!.Transform;
        var frame = (RectTransform)Scenes.FindComponent<QXButtonHighlighter>()!.GetComponentInChildren<OnUISelectionResize>()!.Transform;
        float before = entry.ScreenRect.Y;
        page.GetComponent<ScrollRect>()!.MoveTo(new Vector2(0, 0.9f), seconds: 1);
        m_game.Frames(30);
        // The entry must have moved by more than 5 pixels, or a frame that stood still would pass
        // the next check too.
        Assert.NotEqual(before, entry.ScreenRect.Y, 5f);
        Assert.Equal(entry.ScreenRect.Centre.Y, frame.ScreenRect.Centre.Y, 0.01f);
    }

    [Fact]
    public void The_right_stick_scrolls_a_text_on_and_on_while_it_is_held()
    {
        SceneObject page = Show("""<Object rect="bottomleft 300x300"><QXScrollRect content="#words"/><QXSimpleScroll/><Object id="words" rect="top *x1900"/></Object>""");
        using var gamepad = new VirtualGamepad();
        m_game.Frames(40);
        // The stick is tilted once and never let go. The list has 1900 - 300 = 1600 to scroll, so
        // a position of 0.5 or less means that this single event carried it at least 800 units.
        gamepad.Tilt(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY, 32767);
        m_game.Frames(120);
        Assert.InRange(page.GetComponent<ScrollRect>()!.NormalizedPosition.Y, 0, 0.5f);
    }

    [Fact]
    public void Keys_reach_every_entry_of_a_long_list_and_only_then_what_lies_below_it()
    {
        SceneObject page = Show("""
            <Object rect="bottomleft 400x400">
              <Object rect="top 400x300"><QXScrollRect content="#content"/><NumberedList m_listEntryTemplate="#entry" itemSize="80" spacing="10"/>
                <Object id="content" rect="top *x10"/></Object>
              <Object rect="bottom 400x80" name="done"><Image/><QXButton id="done"/></Object>
              <Object active="false"><NumberedEntry id="entry"/><QXButton/></Object>
            </Object>
            """);
        // Forty entries of 80 with gaps of 10 make 3590 units in a window of 300, so nearly all of
        // them are out of sight at the start and each step of the loop depends on the list
        // bringing up the next one.
        page.GetComponentInChildren<NumberedList>()!.SetEntries([.. Enumerable.Range(0, 40)], resetScroll: true);
        m_game.Frames(2);
        Press(KeyCode.DownArrow);
        QXSelectableController selection = QXSelectableController.Instance!;
        selection.SelectThis(page.GetComponentInChildren<NumberedList>()!.GetHolderIfVisible(0)!.Element.GetComponent<QXButton>()!);
        for (int i = 1; i < 40; i++)
        {
            Press(KeyCode.DownArrow);                   // much quicker than the list glides
            // NumberedEntry names its object after its number, which is how the selection shows
            // what it has reached. A press that skipped an entry or left the list early would fail
            // here.
            Assert.Equal($"{i}", selection.CurrentlySelected!.SceneObject.Name);
        }
        m_game.Frames(60);
        Press(KeyCode.DownArrow);
        Assert.Equal("done", selection.CurrentlySelected!.SceneObject.Name);

        m_game.Frames(120);
        long least = long.MaxValue;                                         // services look at the clock now and then
        for (int i = 0; i < 10; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            m_game.Frames(10);
            // The smallest of ten stretches is taken, so one stretch of ten frames without an
            // allocation is enough. The counter covers this thread only, so the frames must run on
            // it to be measured.
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        Assert.Equal(0, least);                                             // at rest
    }

    [Fact]
    public void A_long_list_keeps_free_room_around_its_entries()
    {
        SceneObject page = Show("""
            <Object rect="centre 300x200"><QXScrollRect content="#content"/><NumberedList m_listEntryTemplate="#entry" m_internalPadding="20 40 0 30" m_childAlignment="Left" itemSize="80" spacing="10"/>
              <Object id="content" rect="top 300x10"/>
              <Object active="false" rect="centre 100x80"><NumberedEntry id="entry"/></Object>
            </Object>
            """);
        NumberedList list = page.GetComponent<NumberedList>()!;
        list.SetEntries([.. Enumerable.Range(0, 10)], resetScroll: true);
        m_game.Frames(2);
        Rect window = ((RectTransform)page.Transform).ScreenRect, first = PlaceOf(0);
        float unit = window.Width / 300;
        // The checks tell the order of the padding: 20 is on the left, 30 above and, once the last
        // entry is in view, 40 below, which leaves 0 for the right. Dividing by unit turns pixels
        // back into the page's units.
        Assert.Equal((20, 30), (MathF.Round((first.X - window.X) / unit), MathF.Round((window.Max.Y - first.Max.Y) / unit)));
        list.ScrollTo(9);
        m_game.Frames(2);
        Assert.Equal(40, MathF.Round((PlaceOf(9).Y - window.Y) / unit));

        Rect PlaceOf(int entry) => list.GetHolderIfVisible(entry)!.Element.RectTransform.ScreenRect;
    }

    [Fact]
    public void A_finger_pulls_a_long_list_and_taps_what_is_in_it()
    {
        SceneObject page = Show("""
            <Object rect="centre 300x400"><Image/><QXScrollRect content="#content"/><NumberedList m_listEntryTemplate="#entry" itemSize="80" spacing="10"/>
              <Object id="content" rect="top 300x10"/>
              <Object active="false" rect="centre 300x80"><NumberedEntry id="entry"/><Image/><QXButton/></Object>
            </Object>
            """);
        NumberedList list = page.GetComponent<NumberedList>()!;
        list.SetEntries([.. Enumerable.Range(0, 40)], resetScroll: true);
        List<string> tapped = [];
        Vector2 middle = ((RectTransform)page.Transform).ScreenRect.Centre;
        Touch(SDL_EventType.SDL_EVENT_FINGER_DOWN, middle);
        for (int way = 0; way <= 120; way += 12)
        {
            Touch(SDL_EventType.SDL_EVENT_FINGER_MOTION, middle + new Vector2(0, way));
        }
        m_game.Frames(30);                                                  // it rests, so that the list is not flung
        Touch(SDL_EventType.SDL_EVENT_FINGER_UP, middle + new Vector2(0, 120));
        m_game.Frames(30);
        // Entry 0 has been pulled out past the upper edge, and a number out of sight has no
        // holder.
        Assert.Null(list.GetHolderIfVisible(0));

        QXRecyclingHolder<NumberedEntry> entry = list.GetHolderIfVisible(4)!;
        // The name is read at the moment of the tap, so an element that had been given another
        // number meanwhile would show up in the list.
        entry.Element.GetComponent<QXButton>()!.OnClick.AddListener(() => tapped.Add(entry.Element.SceneObject.Name));
        Touch(SDL_EventType.SDL_EVENT_FINGER_DOWN, entry.Element.RectTransform.ScreenRect.Centre);
        Touch(SDL_EventType.SDL_EVENT_FINGER_UP, entry.Element.RectTransform.ScreenRect.Centre);
        m_game.Frames(5);
        Assert.Equal(["4"], tapped);

        // the window goes to a display with smaller pixels, of which a finger slips over more
        Screen.SetSize(Screen.Width, Screen.Height, dpi: 192);
        m_game.Frames(60);                                                  // of two quick taps only the first counts
        Touch(SDL_EventType.SDL_EVENT_FINGER_DOWN, entry.Element.RectTransform.ScreenRect.Centre);
        // At 192 dpi a slip of 12 pixels is a sixteenth of an inch and must still count as a tap,
        // not as a pull. The centre is asked for again because the change of display may have
        // moved the entry.
        Touch(SDL_EventType.SDL_EVENT_FINGER_MOTION, entry.Element.RectTransform.ScreenRect.Centre + new Vector2(0, 12));
        Touch(SDL_EventType.SDL_EVENT_FINGER_UP, entry.Element.RectTransform.ScreenRect.Centre + new Vector2(0, 12));
        m_game.Frames(5);
        Assert.Equal(["4", "4"], tapped);

        // Each event gets a frame of its own, so that down, motion and up are handled one after
        // the other.
        void Touch(SDL_EventType type, Vector2 place)
        {
            DeviceInput.Finger(1, type, place);
            m_game.Frames(1);
        }
    }

    /// <summary>
    /// The key is held for two frames and let go for one, so a press takes three frames in all.
    /// </summary>
    private void Press(KeyCode key)
    {
        DeviceInput.Key(key, true);
        m_game.Frames(2);
        DeviceInput.Key(key, false);
        m_game.Frames(1);
    }

    /// <summary>
    /// The element must be a single XML element, since only the first child under the canvas is
    /// returned. The new page is looked for at the last root because others may stand before it.
    /// The five frames let the layout settle before a test measures.
    /// </summary>
    private SceneObject Show(string element)
    {
        new SceneReader("test", _ => null).Read(XElement.Parse($"<Scene><Object><Canvas/>{element}</Object></Scene>", LoadOptions.SetLineInfo));
        m_game.Frames(5);
        return Scenes.Active.Roots[^1].Transform.Children[0].SceneObject;
    }
}

/// <summary>Writes down what became of a pull.</summary>
public sealed class PullNotes : Component
{
    /// <summary>
    /// Each word ends with a space, so the notes can be joined in the order they came; the tests
    /// trim the last one.
    /// </summary>
    public string Heard { get; set; } = "";

    public void Cancel() => Heard += "cancelled ";

    public void Complete() => Heard += "completed ";
}

/// <summary>An entry that bears its number.</summary>
public sealed class NumberedEntry : QXRecyclingScrollRectElement<int>
{
    /// <summary>
    /// An element may serve several numbers in turn, so the name is written anew with each one it
    /// is given.
    /// </summary>
    public override void Initialise(int data) => SceneObject.Name = $"{data}";
}

/// <summary>
/// Closes the generic list over its entry and data types, which gives the XML a plain name to use.
/// </summary>
public sealed class NumberedList : QXVerticalRecyclingScrollRect<NumberedEntry, int>;
