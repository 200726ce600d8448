using System.Xml.Linq;
using Corvane.Screens.Developer;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;

namespace Corvane.Tests;

/// <summary>The figures that developers have over the picture, by their real keys.</summary>
public sealed class FiguresTests : IDisposable
{
    private readonly InputRig m_game = new();
    private readonly QXProfilerConsole m_console;

    /// <summary>A button of the game that fills the picture, and goes when it is pressed.</summary>
    private readonly SceneObject m_below;

    public FiguresTests()
    {
        new SceneReader("test", _ => null).Read(XElement.Parse("""
            <Scene><Object><Canvas/><Object rect="fill"><ToggleSceneObject id="itself"/><Image/><QXButton onClick="#itself.Toggle"/></Object></Object></Scene>
            """));
        m_below = Scenes.FindComponent<ToggleSceneObject>()!.SceneObject;
        m_console = Scenes.Load("s_developer", LoadMode.Additive).Roots[0].GetComponent<QXProfilerConsole>()!;
        m_game.Frames(1);
        m_console.Action_Toggle();
        m_game.Frames(30);
    }

    private static Rect Window => ((RectTransform)Scenes.FindComponent<MovableWindow>()!.Transform.Parent!).ScreenRect;

    public void Dispose() => m_game.Dispose();

    [Theory]
    [InlineData(4, 3, "0:1 1:2 2:3 2:3")]
    [InlineData(4, 4, "0:2 1:3 2:3 3:4")]
    [InlineData(4, 6, "0:3 1:4 2:5 3:6")]
    [InlineData(1, 3, "0:3")]
    [InlineData(0, 3, "")]
    public void A_line_fills_from_the_left_and_then_runs_on(int slots, int pushes, string expected)
    {
        GraphSamplerComponent sampler = Sampler(slots);
        for (int value = 1; value <= pushes; value++)
        {
            sampler.PushSample("line", value);
            sampler.PushSample("none such", value);
        }
        Assert.Equal(expected, Samples(sampler));
    }

    [Fact]
    public void Free_samples_keep_their_places_and_a_shorter_line_its_first_ones()
    {
        GraphSamplerComponent sampler = Sampler(0);
        sampler.OverrideSamples("line", [new(10, 1), new(20, 2), new(30, 3)]);
        sampler.PushSample("line", 45, 4);
        Assert.Equal("20:2 30:3 45:4", Samples(sampler));
        sampler.ResizeSampleArrays(2);
        Assert.Equal(("20:2 30:3", 1), (Samples(sampler), sampler.GetLastSampleIndex("line")));
    }

    [Fact]
    public void Figures_of_the_title_are_switched_singly_and_those_of_a_group_all_at_once()
    {
        Press("Groups", "CPU");
        Assert.Matches("^FPS [^P]+ GPU NA$", m_console.Title.Value);
        Press("FPS", "GPU");
        Assert.Empty(m_console.Title.Value);
        Press("More…", "None");
        Assert.DoesNotContain("Shortest", m_console.Figures.Value, StringComparison.Ordinal);
        Assert.Contains("Triangles", m_console.Figures.Value, StringComparison.Ordinal);
        Press("All");
        Assert.Contains("Shortest", m_console.Figures.Value, StringComparison.Ordinal);
    }

    [Fact]
    public void The_window_takes_sizes_that_are_kept_and_removed_and_stays_in_the_picture()
    {
        Rect first = Window;
        Press("Window", "Size 3");
        Assert.Equal(first, Window);                                        // a free size begins as the window is
        Press("Width +", "Height +", "Keep this size");
        Rect kept = Window;
        Assert.True(kept.Width > first.Width && kept.Height > first.Height && kept.Y >= 0, $"{first} {kept}");
        Press("Size 4", "Free size");
        Assert.InRange(Window.Max.X, 1260, 1280);
        Press("Remove this size", "Free size", "Size 1", "Size 2");
        Assert.Equal(kept, Window);

        Press("Columns");
        Assert.InRange(Window.Width, (2 * first.Width) - 1, 1280);
        Press("Columns");
        Assert.Equal(kept, Window);

        Scenes.FindComponent<WindowPresets>()!.Move(new Vector2(5000, 5000));
        Press("Settings", "Larger");
        Assert.InRange(Vector2.Distance(new Vector2(1264, 704), Window.Max), 0, 1);
    }

    [Fact]
    public void A_hidden_header_leaves_the_window_through_which_it_comes_back()
    {
        Press("Window", "Figures", "Settings", "Hide the header");
        Assert.Null(Key("Close"));
        Press("Header");
        Assert.NotNull(Key("Close"));
        Assert.Null(Key("Header"));
    }

    [Theory]
    [InlineData("", "")]
    [InlineData("Groups", "blocked")]
    [InlineData("Groups, Window", "blocked")]
    [InlineData("Groups, Groups", "blocked free")]
    [InlineData("Groups, Close", "blocked free")]
    [InlineData("Settings, Hide the header", "blocked free")]
    [InlineData("Settings, Force, Settings", "blocked")]
    [InlineData("Settings, Force, Close", "blocked free")]
    [InlineData("Settings, Force, Hide the header", "blocked")]
    [InlineData("Settings, Force, Hide the header, Header, Force, Settings", "blocked free")]
    public void The_pointer_is_kept_from_the_game_while_a_tab_is_seen_or_by_force(string keys, string expected)
    {
        List<string> told = [];
        m_console.OnProfilerBlockInputRequestEvent += isBlocked => told.Add(isBlocked ? "blocked" : "free");
        Press(keys.Split(", ", StringSplitOptions.RemoveEmptyEntries));
        Assert.Equal(expected, string.Join(' ', told));
        Assert.Equal(expected != "blocked", IsGameReached());
    }

    [Fact]
    public void A_forced_block_ends_with_the_scene()
    {
        Press("Settings", "Force");
        bool? told = null;
        m_console.OnProfilerBlockInputRequestEvent += isBlocked => told = isBlocked;
        Scenes.UnloadAsync("s_developer");
        m_game.Frames(5);
        Assert.Equal((false, true), (told, IsGameReached()));
    }

    [Fact]
    public void The_header_can_tell_the_figures_in_place_of_the_window()
    {
        Press("Window", "Figures", "Settings");
        Assert.Null(Shown("FPS"));
        Press("Switch title");
        Assert.NotNull(Shown("FPS"));
        Press("Switch title");
        Assert.Null(Shown("FPS"));

        Text? Shown(string beginning)
        {
            List<Text> texts = [];
            m_console.SceneObject.GetComponentsInChildren(includeInactive: false, texts);
            return texts.Find(text => text.Content.StartsWith(beginning, StringComparison.Ordinal));
        }
    }

    [Fact]
    public void A_snapshot_in_a_pause_is_that_of_the_last_measured_frame()
    {
        List<string> told = [];
        Log.Written += Hear;
        Press("Window", "Pause", "Snapshot", "Snapshot", "Pause", "Snapshot");
        Log.Written -= Hear;
        Assert.Matches("^QXProfiler snapshot - frame [0-9]+\nFPS [0-9]+ .*\nFrame\nNow / mean: [0-9.]+ ms / [0-9.]+ ms\n", told[0]);
        Assert.Equal(told[0], told[1]);
        Assert.NotEqual(told[0], told[2]);

        void Hear(LogLine line) => told.Add(line.Text);
    }

    [Fact]
    public void A_figure_is_measured_as_long_as_one_of_its_places_shows_it_and_then_begins_anew()
    {
        long value = 0;
        var data = new QXProfilerData(new Gauge("test", GaugeUnit.Count, () => value), "test", sampleBufferSize: 3, SampleType.Average, isVisible: true);
        QXProfilerDataReference first = data.GetReference(), second = data.GetReference();
        first.Start();
        second.Start();
        foreach (long next in new[] { 700, 1, 2, 4 })
        {
            value = next;
            m_game.Frames(1);
        }
        first.Stop();
        Assert.Equal(("2", "1", "4"), (data.ToFormattedString(), data.ToFormattedString(SampleType.Min), data.ToFormattedString(SampleType.Max)));
        second.ToggleVisible(visible: false);
        Assert.Equal("NA", data.ToFormattedString());
        value = 12_340;
        m_game.Frames(1);
        second.ToggleVisible(visible: true);
        m_game.Frames(1);
        Assert.Equal("12.34k", data.ToFormattedString());
    }

    private static GraphSamplerComponent Sampler(int slots)
    {
        var sampler = new GraphSamplerComponent();
        sampler.GUIGraph.SetLine("line", null, Colour.White);
        sampler.ResizeSampleArrays(slots);
        return sampler;
    }

    private static string Samples(GraphSamplerComponent sampler) => string.Join(' ', sampler.GUIGraph.GraphLines.Single().Samples!.Select(sample => $"{sample.X}:{sample.Y}"));

    private QXButton? Key(string label)
    {
        List<QXButton> keys = [];
        m_console.SceneObject.GetComponentsInChildren(includeInactive: false, keys);
        return keys.Find(key => key.GetComponentInChildren<Text>()!.Content.StartsWith(label, StringComparison.Ordinal));
    }

    private void Press(params string[] labels)
    {
        foreach (Vector2 place in labels.Select(label => ((RectTransform)Key(label)!.Transform).ScreenRect.Centre))
        {
            Click(place);
        }
    }

    private void Click(Vector2 place)
    {
        foreach (bool isDown in new[] { true, false })
        {
            DeviceInput.MouseButton(1, isDown, place);
            m_game.Frames(20);
        }
    }

    private bool IsGameReached()
    {
        Click(new Vector2(1270, 10));
        return !m_below.ActiveSelf;
    }
}
