using System.Numerics;
using System.Xml.Linq;

namespace Engine.Tests;

/// <summary>Interfaces as scene files describe them, in a window of 1920 by 1080 pixels, so that a unit is a pixel.</summary>
public sealed class InterfaceTests : IDisposable
{
    private readonly GameHost m_host = new();

    public InterfaceTests() => Screen.SetSize(1920, 1080);

    public void Dispose() => m_host.Dispose();

    [Theory]
    [InlineData("<VerticalLayout spacing='10' padding='5 5 5 5'/>", "5,245,100,50 5,195,40,40")]
    [InlineData("<VerticalLayout alignment='0.5 0' fillAcross='true'/>", "0,40,400,50 0,0,400,40")]
    [InlineData("<HorizontalLayout spacing='10' alignment='1 0.5'/>", "250,125,100,50 360,130,40,40")]
    [InlineData("<GridLayout cellSize='150 100' spacing='20 10'/>", "0,200,150,100 170,200,150,100")]
    [InlineData("<GridLayout cellSize='150 100' spacing='20 10' columns='1'/>", "0,200,150,100 0,90,150,100")]
    [InlineData("<ContentFitter fitWidth='true'/><VerticalLayout spacing='10'/>", "0,50,100,50 0,0,40,40")]
    public void Groups_place_what_they_hold(string group, string expected)
    {
        SceneObject root = Show($"""
            <Object rect="bottomleft 400x300">{group.Replace('\'', '"')}
              <Object rect="centre 100x50"/>
              <Object rect="centre 7x7" active="false"/>
              <Object rect="centre 40x40"/>
            </Object>
            """);
        string[] places = [.. root.Transform.Children.Where(child => child.SceneObject.ActiveSelf).Select(child => Describe(((RectTransform)child).ScreenRect))];
        Assert.Equal(expected, string.Join(' ', places));
    }

    /// <summary>Such as a long name before a button.</summary>
    [Theory]
    [InlineData(100, "0,0,100,50 110,0,60,50")]
    [InlineData(500, "0,0,330,50 340,0,60,50")]
    public void What_gives_way_leaves_room_for_what_stands_behind_it(int width, string expected)
    {
        SceneObject root = Show($"""
            <Object rect="bottomleft 400x50"><HorizontalLayout spacing="10"/>
              <Object rect="left {width}x50"><LayoutElement preferredWidth="{width}" givesWay="true"/></Object>
              <Object rect="left 60x50"/>
            </Object>
            """);
        Assert.Equal(expected, string.Join(' ', root.Transform.Children.Select(child => Describe(((RectTransform)child).ScreenRect))));
    }

    [Fact]
    public void A_page_that_is_turned_round_begins_at_the_right_with_all_that_comes_into_it()
    {
        SceneObject page = Show("""
            <Object rect="bottomleft 400x300">
              <Object rect="left 100x50 10,0"><Object rect="bottomright 20x20 -5,5"/></Object>
            </Object>
            """);
        ((RectTransform)page.Transform).Mirror(true);
        var row = (RectTransform)page.Transform.Children[0];
        EngineObject.Instantiate(row.SceneObject, page.Transform);
        Run(1);

        Assert.All(page.Transform.Children, child => Assert.Equal(("1810,125,100,50", "1815,130,20,20"), (Describe(((RectTransform)child).ScreenRect), Describe(((RectTransform)child.Children[0]).ScreenRect))));
        Assert.Equal(new Vector2(10, 0), row.AnchoredPosition);
        row.LocalPosition += new Vector3(-30, 0, 0);
        Assert.Equal(new Vector2(40, 0), row.AnchoredPosition);

        int drawn = 0;
        row.Resized += () => drawn++;
        ((RectTransform)page.Transform).Mirror(false);
        Assert.Equal(1, drawn);
    }

    [Fact]
    public void A_picture_as_large_as_the_window_keeps_all_its_pixels()
    {
        Assert.Equal(new Vector2(1920, 1080), Draw(1920, 1080).Size);
    }

    [Fact]
    public void Pictures_in_an_atlas_lie_side_by_side()
    {
        var random = new Random(4);
        List<Rect> places = [];
        for (int restarts = -1; restarts != Atlas.Sprites.Restarts;)
        {
            restarts = Atlas.Sprites.Restarts;
            places = [.. Enumerable.Range(0, 200).Select(_ => Draw(random.Next(1, 400), random.Next(1, 200)))];
        }
        Assert.All(places, place => Assert.Equal(place, place.Common(new Rect(0, 0, Atlas.Sprites.Width, Atlas.Sprites.Height))));
        Assert.All(places.Index(), one => Assert.DoesNotContain(places.Skip(one.Index + 1), other => other.Overlaps(one.Item)));
    }

    [Fact]
    public void What_was_seen_on_earlier_pages_does_not_let_an_atlas_grow_for_ever()
    {
        Atlas.Sprites.Shrink(2048);
        for (int page = 0; page < 20; page++)
        {
            Draw(1500, 1000);
            Run(1);
        }
        Assert.Equal(4096, Atlas.Sprites.Height);
    }

    [Fact]
    public void Long_content_scrolls_within_its_edges_and_shows_what_is_asked_for()
    {
        SceneObject window = Show("""
            <Object rect="bottomleft 200x300">
              <Image/><Mask/><ScrollRect content="#content"/>
              <Object id="content" rect="top *x1000"><Object rect="bottom 100x100"><Image/></Object></Object>
            </Object>
            """);
        ScrollRect scroll = window.GetComponent<ScrollRect>()!;
        var last = (RectTransform)scroll.Content.Children[0];
        Assert.Equal(1, scroll.NormalizedPosition.Y, 3);
        Assert.Null(EventSystem.Raycast(last.ScreenRect.Centre));          // below the window's edge

        scroll.Reveal(last, margin: 0);
        Run(1);
        Assert.Equal(0, scroll.NormalizedPosition.Y, 3);
        Assert.Same(last.SceneObject, EventSystem.Raycast(last.ScreenRect.Centre));

        var drag = new PointerEventData(new SceneObject("events").AddComponent<EventSystem>(), 0);
        scroll.OnBeginDrag(drag);
        drag.Delta = new Vector2(0, 200);
        scroll.OnDrag(drag);
        Assert.InRange(last.ScreenRect.Y, 50, 150);                         // beyond the edge it follows less
        scroll.OnEndDrag(drag);
        Run(2);
        Assert.Equal(0, last.ScreenRect.Y, 1);
    }

    [Theory]
    [InlineData("snaps='true'", 3, 0, "0:150 1:270 2:390")]                // the first one reaches the middle
    [InlineData("snaps='true'", 9, 9, "7:-90 8:30 9:150")]
    [InlineData("", 9, 9, "6:-60 7:60 8:180 9:300")]
    [InlineData("snaps='true' loops='true'", 9, 9, "7:-90 8:30 9:150 0:270 1:390")]
    [InlineData("snaps='true' loops='true'", 0, 0, "8:-90 9:30 0:150 1:270 2:390")]
    public void A_list_shows_many_entries_with_few_objects_and_rests_where_it_should(string kind, int from, int to, string expected)
    {
        NumberList list = ShowList(kind, 10);
        list.ScrollTo(from, 0.5f, 0.5f);
        list.SmoothScrollTo(to, 0.2f, 0.5f, 0.5f);
        Run(0.5);
        Assert.Equal(expected, list.Describe());
        Assert.InRange(list.ScrollRect.Content.Children.Count, 1, 7);
    }

    [Fact]
    public void A_list_without_an_end_goes_round_under_the_finger_and_comes_to_rest_on_an_entry()
    {
        Screen.SetSize(1280, 720);                                          // two pixels for three units
        NumberList list = ShowList("snaps='true' loops='true'", 10);
        int snaps = 0;
        list.SnappingStarted.AddListener(() => snaps++);
        var drag = new PointerEventData(new SceneObject("events").AddComponent<EventSystem>(), 0) { Delta = new Vector2(-33.3f, 0) };
        list.ScrollRect.OnBeginDrag(drag);
        for (int i = 0; i < 100; i++)                                       // four times round, and two entries further
        {
            list.ScrollRect.OnDrag(drag);
            Run(0.01);
        }
        Assert.Equal(0, snaps);
        list.ScrollRect.StopMovement();
        list.ScrollRect.OnEndDrag(drag);
        Run(5);
        Assert.Equal(1, snaps);
        Assert.Equal(100, list.Middle!.Root.ScreenRect.X, 0);
        Assert.InRange(list.ScrollRect.Content.Children.Count, 1, 7);

        list.ScrollRect.Reveal(list.GetHolderIfVisible(list.Middle!.ItemIndex + 1)!.Root, margin: 63);
        Run(1);
        Assert.Equal(100, list.Middle!.Root.ScreenRect.X, 0);

        list.Reset([]);
        Run(0.1);
        Assert.Equal("", list.Describe());
    }

    [Theory]
    [InlineData("")]
    [InlineData("snaps='true' loops='true'")]
    public void A_row_begins_at_the_right_where_lines_do_and_follows_the_finger_there_too(string kind)
    {
        Assert.Equal(Moved(isMirrored: false), Moved(isMirrored: true));

        string Moved(bool isMirrored)
        {
            NumberList list = ShowList(kind, 10);
            list.ScrollRect.Viewport.Mirror(isMirrored);
            Run(0.1);
            string first = Seen(list);
            var drag = new PointerEventData(new SceneObject("events").AddComponent<EventSystem>(), 0) { Delta = new Vector2(isMirrored ? 150 : -150, 0) };
            list.ScrollRect.OnBeginDrag(drag);
            list.ScrollRect.OnDrag(drag);
            string dragged = Seen(list);
            list.ScrollRect.StopMovement();
            list.ScrollRect.OnEndDrag(drag);
            list.SmoothScrollTo(7, 0.2f, 0.5f, 0.5f);
            Run(1);
            return $"{first} | {dragged} | {Seen(list)} | {list.ScrollRect.NormalizedPosition.X:0.00}";
        }

        static string Seen(NumberList list) => string.Join(' ', list.ScrollRect.Content.Children.Where(static child => child.SceneObject.ActiveSelf)
            .Select(child => (child.SceneObject.Name, From: FromStart((RectTransform)child, list.ScrollRect.Viewport))).OrderBy(static shown => shown.From).Select(static shown => $"{shown.Name}:{shown.From:0}"));

        static float FromStart(RectTransform entry, RectTransform window) =>
            window.IsMirrored ? window.ScreenRect.Max.X - entry.ScreenRect.Max.X : entry.ScreenRect.X - window.ScreenRect.X;
    }

    [Theory]
    [InlineData("kart", 1)]
    [InlineData("سباق", -1)]
    public void One_writes_and_points_between_letters_of_any_script(string written, int way)
    {
        Text text = Show($"""<Object rect="bottomleft 400x50"><Text content="{written}" size="40"/></Object>""").GetComponent<Text>()!;
        Assert.All(Enumerable.Range(0, written.Length + 1), place => Assert.Equal(place, text.PlaceAt(text.EdgeOf(place))));
        Assert.Equal(way, Math.Sign(text.EdgeOf(written.Length) - text.EdgeOf(written.Length - 1)));
    }

    [Theory]
    [InlineData("Sonntagsfahrer")]
    [InlineData("Sonntagsfahrer am Start")]
    public void A_word_that_is_longer_than_a_line_shrinks_before_it_is_cut(string written)
    {
        Text text = Show($"""<Object rect="bottomleft 156x100"><Text content="{written}" size="24" lines="3"/></Object>""").GetComponent<Text>()!;
        float last = text.EdgeOf("Sonntagsfahrer".Length - 1);
        Assert.InRange(last, text.EdgeOf("Sonntagsfahrer".Length - 2) + 1, text.RectTransform.Rect.Max.X);
    }

    [Fact]
    public void A_failing_element_leaves_the_layout_of_the_others_intact()
    {
        ComponentTypes.Register(typeof(Crooked).Assembly);
        Log.ToConsole = false;
        SceneObject root = Show("""
            <Object rect="bottomleft 400x300">
              <VerticalLayout/>
              <Object rect="centre 100x50"><Crooked/><Image/></Object>
              <Object rect="centre 40x40"><Image/></Object>
            </Object>
            """);
        var second = (RectTransform)root.Transform.Children[1];
        Assert.Equal("0,210,40,40", Describe(second.ScreenRect));
        second.SizeDelta = new Vector2(60, 60);
        LayoutPass.Mark(second);
        Run(0.1);
        Log.ToConsole = true;
        Assert.Equal("0,190,60,60", Describe(second.ScreenRect));
    }

    private NumberList ShowList(string kind, int count)
    {
        ComponentTypes.Register(typeof(NumberList).Assembly);
        SceneObject window = Show($"""
            <Object rect="bottomleft 400x100">
              <ScrollRect content="#content" horizontal="true" vertical="false"/><NumberList itemSize="100" spacing="20" {kind.Replace('\'', '"')}/>
              <Object id="content" rect="left 10x100"/>
            </Object>
            """);
        NumberList list = window.GetComponent<NumberList>()!;
        list.Reset([.. Enumerable.Range(0, count)]);
        return list;
    }

    /// <summary>Where in the atlas, in pixels, a new picture of this size lies.</summary>
    private static Rect Draw(int width, int height)
    {
        Rect place = Sprite.FromDrawing(new Vector2(width, height), static canvas => canvas.Clear()).Draw(1);
        var atlas = new Vector2(Atlas.Sprites.Width, Atlas.Sprites.Height);
        Vector2 size = Vector2.Round(Vector2.Abs(place.Size) * atlas), corner = Vector2.Round(Vector2.Min(place.Min, place.Max) * atlas);
        return new Rect(corner.X, corner.Y, size.X, size.Y);
    }

    private static string Describe(Rect rect) => FormattableString.Invariant($"{rect.X:0},{rect.Y:0},{rect.Width:0},{rect.Height:0}");

    private SceneObject Show(string element)
    {
        XElement scene = XElement.Parse($"<Scene><Object><Canvas/>{element}</Object></Scene>", LoadOptions.SetLineInfo);
        new SceneReader("test", _ => null).Read(scene);
        Run(0.1);
        return Scenes.Active.Roots[^1].Transform.Children[0].SceneObject;
    }

    private void Run(double seconds)
    {
        for (; seconds > 0; seconds -= 1 / 60.0)
        {
            m_host.RunFrame(1 / 60.0);
        }
    }
}

/// <summary>An element whose own code fails wherever the interface asks it.</summary>
public sealed class Crooked : Component, ILayoutController, IMeshModifier
{
    public void Arrange(int axis) => throw new InvalidOperationException("crooked");

    public void ModifyMesh(UiMesh mesh) => throw new InvalidOperationException("crooked");
}

/// <summary>A list of numbers, each shown as the name of its object.</summary>
public sealed class NumberList : RecyclingList<int, ItemHolder>
{
    /// <summary>What is seen from left to right, and where it begins.</summary>
    public string Describe() => string.Join(' ', Content.Children.Where(child => child.SceneObject.ActiveSelf)
        .Select(child => (child.SceneObject.Name, ((RectTransform)child).ScreenRect.X)).Where(shown => shown.X is > -100 and < 400)
        .OrderBy(shown => shown.X).Select(shown => FormattableString.Invariant($"{shown.Name}:{shown.X:0}")));

    protected override ItemHolder CreateHolder(int itemIndex)
    {
        var made = new SceneObject("entry");
        RectTransform root = made.AddComponent<RectTransform>();
        root.SetParent(Content, keepWorld: false);
        return new ItemHolder { Root = root };
    }

    protected override void UpdateHolder(ItemHolder holder) => holder.Root.SceneObject.Name = $"{Items[holder.ItemIndex]}";
}
