using Corvane.Screens.Developer;
using Corvane.Ui.Framework;

namespace Corvane.Tests;

/// <summary>The figures that developers have over the picture, by their real keys.</summary>
public sealed class FiguresTests : IDisposable
{
    private readonly InputRig m_game = new();
    private readonly QXProfilerConsole m_console = Scenes.Load("s_developer", LoadMode.Additive).Roots[0].GetComponent<QXProfilerConsole>()!;

    public FiguresTests()
    {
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
        Press("CPU");
        Assert.Matches("^FPS [^P]+ GPU NA$", m_console.Title.Value);
        Press("FPS", "GPU");
        Assert.Empty(m_console.Title.Value);
        Press("More…", "None");
        Assert.DoesNotContain("Shortest", m_console.Labels.Value, StringComparison.Ordinal);
        Assert.Contains("Triangles", m_console.Labels.Value, StringComparison.Ordinal);
        Press("All");
        Assert.Contains("Shortest", m_console.Labels.Value, StringComparison.Ordinal);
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
            foreach (bool isDown in new[] { true, false })
            {
                DeviceInput.MouseButton(1, isDown, place);
                m_game.Frames(20);
            }
        }
    }
}
