namespace Engine.Tests;

/// <summary>The order in which scenes come and go, as one list of events for each situation.</summary>
public sealed class ScenesTests : IDisposable
{
    private static readonly List<string> s_events = Noisy.Events;
    private readonly GameHost m_host = new();

    public ScenesTests()
    {
        Scenes.Source = new Streets();
        Scenes.Loaded += scene => s_events.Add($"loaded {scene.Name}");
        Scenes.Unloaded += scene => s_events.Add($"unloaded {scene.Name}");
        s_events.Clear();
    }

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void A_single_load_destroys_the_old_scenes_first()
    {
        Scenes.Load("a");
        Scenes.Load("b", LoadMode.Additive);
        new SceneObject("loose").AddComponent<Noisy>();
        Scenes.Load("c");
        AssertEvents("""
            a.Awake a.OnEnable loaded-a b.Awake b.OnEnable loaded-b loose.Awake loose.OnEnable
            b.OnDisable b.OnDestroy unloaded-b loose.OnDisable loose.OnDestroy a.OnDisable a.OnDestroy unloaded-a
            c.Awake c.OnEnable loaded-c
            """);
        Assert.Equal(["c"], Scenes.All.Select(scene => scene.Name));
    }

    [Fact]
    public void Loads_end_a_frame_later_by_priority_and_an_unload_waits_for_them()
    {
        Scenes.LoadAsync("a").Completed += _ => s_events.Add("a-is-there");
        Scenes.LoadAsync("b", priority: 1);
        AsyncOperation gone = Scenes.UnloadAsync("a");
        AssertEvents("");
        m_host.RunFrame(0.001);
        AssertEvents("""
            b.Awake b.OnEnable loaded-b a.Awake a.OnEnable loaded-a a-is-there
            b.Start a.Start b.Update a.Update b.LateUpdate a.LateUpdate a.OnDisable a.OnDestroy unloaded-a
            """);
        Assert.True(gone.IsDone);
    }

    [Fact]
    public void Unloading_takes_the_oldest_copy_which_counts_as_gone_at_once()
    {
        Scene first = Scenes.Load("a"), second = Scenes.Load("a", LoadMode.Additive);
        SceneObject moved = first.Roots[0];
        moved.Transform.SetParent(second.Roots[0].Transform);

        Scenes.UnloadAsync("a");
        Assert.Same(second, Scenes.Find("a"));
        m_host.RunFrame(0.001);

        Assert.Same(second, moved.Scene);
        Assert.True(EngineObject.IsAlive(moved));
        Assert.Throws<ArgumentException>(() => Scenes.Load("nowhere"));
        Assert.Throws<ArgumentException>(() => Scenes.UnloadAsync("nowhere"));
        Assert.True(Scenes.UnloadAsync("b").IsDone);
    }

    [Fact]
    public void New_objects_do_not_go_down_with_the_active_scene_that_ends()
    {
        Scene stays = Scenes.Load("a"), active = Scenes.Load("b", LoadMode.Additive);
        Scenes.Active = active;
        Scenes.UnloadAsync(active);
        var made = new SceneObject("made");
        m_host.RunFrame(0.001);
        Assert.Same(stays, made.Scene);
        Assert.True(EngineObject.IsAlive(made));
        Assert.Throws<ArgumentException>(() => Scenes.Active = active);
    }

    [Fact]
    public void An_object_may_load_another_scene_while_it_is_destroyed()
    {
        Scenes.Load("a");
        Noisy leaving = new SceneObject("leaving").AddComponent<Noisy>();
        leaving.Destroyed = () => Scenes.Load("b");
        EngineObject.DestroyImmediate(leaving.SceneObject);
        Assert.Equal(["b"], Scenes.All.Select(scene => scene.Name));
        Assert.Equal(["b"], Scenes.Active.Roots.Select(root => root.Name));
    }

    [Fact]
    public void A_failing_listener_spoils_neither_load_nor_frame()
    {
        Scenes.Loaded += _ => throw new InvalidOperationException("listener");
        AsyncOperation load = Scenes.LoadAsync("a");
        load.Completed += _ => throw new InvalidOperationException("listener");
        load.Completed += _ => s_events.Add("heard");
        m_host.RunFrame(0.001);
        Assert.Null(load.Failure);
        AssertEvents("a.Awake a.OnEnable loaded-a heard a.Start a.Update a.LateUpdate");
    }

    private static void AssertEvents(string expected) =>
        Assert.Equal(expected.Split((char[])[' ', '\n'], StringSplitOptions.RemoveEmptyEntries), s_events.Select(line => line.Replace(' ', '-')));

    /// <summary>Each scene holds one object of its own name.</summary>
    private sealed class Streets : ISceneSource
    {
        public int IndexOf(string name) => "abc".IndexOf(name, StringComparison.Ordinal);

        public void Fill(Scene scene) => new SceneObject(scene.Name).AddComponent<Noisy>();
    }
}
