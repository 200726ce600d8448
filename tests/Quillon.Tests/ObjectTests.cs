using System.Collections;
using System.Numerics;
using Quillon.Editing;
using Quillon.Graphs;
using Quillon.Objects;

namespace Quillon.Tests;

public sealed class ObjectTests : IDisposable
{
    private readonly GameHost m_host = new();

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void Components_are_found_up_and_down_but_not_beside()
    {
        SceneObject root = new("root"), beside = new("beside", root.Transform), middle = new("middle", root.Transform), leaf = new("leaf", middle.Transform);
        beside.AddComponent<Mark>();
        // Beside carries the only Mark, but it is neither above nor below leaf, so nothing is
        // found.
        Assert.Null(ObjectUtils.FindComponentInTree<Mark>(leaf));
        Mark own = leaf.AddComponent<Mark>();
        // The search begins above leaf and does not count its own Mark; the next call does.
        Assert.Null(ObjectUtils.GetComponentInParent<Mark>(leaf));
        Assert.Same(own, ObjectUtils.GetComponentInSelfOrParent<Mark>(leaf));
        // This makes leaf inactive as well, since it hangs below middle. The searches that follow
        // differ in whether they still see it.
        middle.SetActive(false);
        // Leaf is a grandchild of root, so its Mark is left out even with inactive objects
        // included.
        Assert.Equal([beside.GetComponent<Mark>()!], ObjectUtils.GetComponentsInChildrenNonRecursive<Mark>(root, includeInactive: true));
        Assert.Same(own, ObjectUtils.FindComponentInTree<Mark>(middle));
        Assert.DoesNotContain(own, ObjectUtils.FindObjectsOfType<Mark>(includeDisabled: false));
        Assert.Same(own, ObjectUtils.FindByName<Mark>("leaf"));
        Assert.Same(middle, ObjectUtils.FindByName<SceneObject>("middle"));
        // Fails if the call reports success or if it leaves something in the out variable.
        Assert.False(middle.TryGetComponentInParent(out Mark? none) || none is not null);
        Assert.Same(own, leaf.GetOrAddComponent<Mark>());
    }

    [Fact]
    public void Children_with_a_component_come_first_in_their_order()
    {
        SceneObject root = new("root"), a = new("a", root.Transform), _ = new("b", root.Transform), c = new("c", root.Transform);
        (a.AddComponent<Mark>().Key, c.AddComponent<Mark>().Key) = (2, 1);
        TransformUtils.SortImmediateChildrenOfType<Mark>(root.Transform, (x, y) => x.Key.CompareTo(y.Key), []);
        // The keys put c (1) before a (2); b has no Mark and goes behind them.
        Assert.Equal("cab", string.Concat(root.Transform.Children.Select(child => child.Name)));
    }

    [Fact]
    public void A_copied_component_has_what_its_own_class_declares()
    {
        // Held as a Mark on purpose: the copy must follow the run-time type, SpecialMark. Key is
        // declared in the base class and stays 0 in the copy, while Colour is carried over.
        Mark original = new SceneObject("one").AddComponent<SpecialMark>();
        (original.Key, ((SpecialMark)original).Colour) = (7, "red");
        var copy = (SpecialMark)ObjectUtils.CopyComponent(original, new SceneObject("other"));
        Assert.Equal((0, "red"), (copy.Key, copy.Colour));
    }

    [Fact]
    public void What_others_require_is_removed_last()
    {
        // One list is shared by the parts, so it records the order of removal across them.
        var removed = new List<string>();
        var thing = new SceneObject("thing");
        thing.AddComponent<Wheel>().Removed = removed;
        thing.AddComponent<Motor>().Removed = removed;
        thing.AddComponent<Wheel>().Removed = removed;
        Mark kept = thing.AddComponent<Mark>();
        thing.RemoveAllComponents(destroyImmediate: true, [kept]);
        // A Wheel requires a Motor, so both wheels go first, although one was added before the
        // motor and one after it.
        Assert.Equal(["Wheel", "Wheel", "Motor"], removed);
        Assert.Equal([thing.Transform, kept], thing.Components);
    }

    /// <summary>Twelve branches with twelve leaves each, which no number could keep apart.</summary>
    [Fact]
    public void Objects_are_sorted_down_the_tree()
    {
        var root = new SceneObject("root");
        // Filled parent first and branch by branch, which is the order the sort has to restore: 1
        // + 12 + 144 objects.
        List<SceneObject> all = [root];
        for (int i = 0; i < 12; i++)
        {
            var branch = new SceneObject($"{i}", root.Transform);
            all.Add(branch);
            all.AddRange(Enumerable.Range(0, 12).Select(leaf => new SceneObject($"{i}/{leaf}", branch.Transform)));
        }
        SceneObject[] mixed = [.. all];
        // The fixed seed gives the same shuffle in each run.
        new Random(1).Shuffle(mixed);
        Array.Sort(mixed, ObjectUtils.SceneObjectsHierarchySort);
        Assert.Equal(all, mixed);
        // The first of twelve children stands at 1 / (12 + 1).
        Assert.Equal(1 / 13.0, ObjectUtils.GetGlobalHierarchyIndex(all[1].Transform), 6);
    }

    [Fact]
    public void A_camera_sees_an_element_of_the_world_in_a_rectangle()
    {
        Screen.SetSize(200, 100);
        Camera camera = new SceneObject("camera").AddComponent<Camera>();
        (camera.Orthographic, camera.OrthographicSize) = (true, 5);
        var element = (RectTransform)new SceneObject("element").AddComponent(typeof(RectTransform));
        element.SetSize(new Vector2(4, 2));
        element.Position = new Vector3(0, 1, 10);
        Rect seen = TransformUtils.CalculateScreenRect(element, camera);
        // Half the view is 5 units high, so 10 units fill 100 pixels and a unit is 10 pixels. The
        // element is thus 40 by 20, centred at x = 100 and 10 pixels above the middle. Y counts
        // from the bottom: 60 - 10 = 50.
        Assert.Equal((80, 50, 40, 20), (MathF.Round(seen.X), MathF.Round(seen.Y), MathF.Round(seen.Width), MathF.Round(seen.Height)));
        Assert.Equal(default, TransformUtils.CalculateScreenRect(element, null));
    }

    [Fact]
    public void A_clip_fades_out_before_it_stops()
    {
        ProcessManager.ForceReset();
        new SceneObject("host").AddComponent<RoutineUtils>();
        ClipPlayer player = new SceneObject("thing").AddComponent<ClipPlayer>();
        // The length lies far beyond the frames run below, so only Stop can end the clip.
        player.Clips = [new AnimationClip { Name = "go", Length = 9 }];
        player.Play();
        Routine? fading = null;
        // This clip is not the one playing, so no fade is begun and the routine stays null.
        player.Stop("other", 1, ref fading);
        Assert.Null(fading);
        player.Stop("go", 0.25f, ref fading);
        // Two frames make 0.2, short of the fade of 0.25; three more carry it past the end.
        Run(2);
        Assert.True(player.IsPlaying);
        Run(3);
        Assert.Equal((false, true), (player.IsPlaying, fading!.IsDone));
        player.Play();
        // With no fade time the clip stops within the call, and the finished routine is cleared
        // from the variable.
        player.Stop("go", 0, ref fading);
        Assert.Equal((false, null), (player.IsPlaying, fading));
    }

    [Fact]
    public void A_routine_is_stopped_by_its_steps()
    {
        int count = 0;
        Mark bearer = new SceneObject("thing").AddComponent<Mark>();
        IEnumerator? steps = Count(), others = Count();
        bearer.StartRoutine(steps);
        bearer.StartRoutine(others);
        bearer.SafeStopRoutine(ref steps);
        bearer.SafeStopRoutine(ref steps);
        Run(1);
        // Each routine runs to its first yield when started, which makes 2. The first is then
        // stopped, so the single frame adds only the other's step. Stopping also sets the variable
        // to null, and a second stop with null does no harm.
        Assert.Equal((3, null), (count, steps));

        IEnumerator Count()
        {
            while (true)
            {
                count++;
                yield return null;
            }
        }
    }

    [Theory]
    [InlineData("{00000000-0000-0000-0000-00000000000A}", true)]
    [InlineData("", false)]
    public void Pairs_with_an_identifier_are_loaded(string stored, bool isReadable)
    {
        using var heard = new Heard();
        var pair = new EngineObjectWithGuid(new SceneObject("thing"));
        // Sets the private field as loading would, so that OnAfterLoad has a stored text to read.
        typeof(EngineObjectWithGuid).GetField("m_serialisedGuid", System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance)!.SetValue(pair, stored);
        ((IAfterLoad)pair).OnAfterLoad();
        Assert.Equal(isReadable, pair.Guid == new Guid("00000000-0000-0000-0000-00000000000a"));
        // The stored text is empty in the unreadable case, which leaves two spaces in the message.
        Assert.Equal(isReadable ? [] : [$"Unable to parse Guid:  A new Guid has been assigned: {pair.Guid}"], heard.Lines);
        Assert.Equal(pair, new EngineObjectWithGuid(pair.Object, pair.Guid));
        // Without a given identifier the pair gets one of its own, so the same object alone does
        // not make two pairs equal.
        Assert.NotEqual(pair, new EngineObjectWithGuid(pair.Object));
    }

    [Fact]
    public void Some_things_last_for_one_frame()
    {
        SceneObject brief = new("brief"), late = new("late");
        late.SetActive(false);
        // The null entry checks that a gap in the list is passed over.
        Set(new SceneObject("a").AddComponent<DisableAfterOneFrame>(), "m_sceneObjectsToDisable", [null, brief]);
        Set(new SceneObject("b").AddComponent<EnableAfterOneFrame>(), "m_sceneObjectsToEnable", [late]);
        // Nothing has changed before the first frame; one frame switches both.
        Assert.Equal((true, false), (brief.ActiveSelf, late.ActiveSelf));
        m_host.RunFrame(0.1);
        Assert.Equal((false, true), (brief.ActiveSelf, late.ActiveSelf));

        // The field is looked up on the run-time type, because a private field is found only on
        // the class that declares it.
        static void Set(Component component, string field, SceneObject?[] value) =>
            component.GetType().GetField(field, System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance)!.SetValue(component, value);
    }

    /// <summary>
    /// The name is the last part of the scene's path, cut at the first "_chunks" and given a
    /// capital. Without "_chunks" there is no name, and the placeholder stays in the path.
    /// </summary>
    [Theory]
    [InlineData("tracks/harbour_chunks_a", "Harbour", "Export/Harbour/")]
    [InlineData("x_chunks_chunks", "X", "Export/X/")]
    [InlineData("harbour", "", "Export/{0}/")]
    public void Tracks_are_exported_to_folders_of_their_names(string scene, string track, string path)
    {
        Scenes.Source = new EmptyScenes();
        Scenes.Load(scene);
        var paths = new Editing.Paths("Export/{0}/");
        paths.Generate("");
        Assert.Equal((track, path), (paths.Arg, paths.StandardExportPath));
    }

    [Fact]
    public void Progress_runs_through_the_levels_of_speed()
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory();
        File.WriteAllText(Path.Combine(folder.CreateSubdirectory("scenes").FullName, "speeds.xml"), """
            <Scene><Object id="speeds" name="speeds">
              <SpeedDescriptor><m_speeds><SpeedHolder duration="2"/><SpeedHolder duration="3"/><SpeedHolder duration="4"/></m_speeds></SpeedDescriptor>
              <SpeedGraphExaminer m_speedDescriptor="#speeds"/>
            </Object></Scene>
            """);
        // The component classes must be known before the scene is loaded, since the file refers to
        // them by name.
        ComponentTypes.Register(typeof(SpeedDescriptor).Assembly);
        Scenes.Source = new SceneFolder(folder.FullName);
        SceneObject loaded = Scenes.Load("speeds").Roots[0];
        SpeedDescriptor levels = loaded.GetComponent<SpeedDescriptor>()!;

        // The durations 2, 3 and 4 make levels that begin at 0, 2 and 5 and end at 9.
        Assert.Equal((0, 9), (levels.GetNeededProgressForLevel(0), levels.GetMaxProgress()));
        levels.IncreaseProgress(6);
        // Progress 6 lies 1 past the start of level 2.
        Assert.Equal((2, 1), (levels.GetProgressLevel(out float local), local));
        // 6 + 14 = 20, which is 15 past the start of the last level; extra progress is not held at
        // the maximum of 9.
        Assert.Equal((2, 15), (levels.GetProgressLevelWithExtraProgress(14, out local), local));
        levels.IncreaseProgress(2);
        levels.SetProgressToLevel(1, fromStart: false);
        Assert.Equal(2, levels.GetProgress());

        (string before, Engine.Paths.Writable) = (Engine.Paths.Writable, folder.FullName);
        loaded.GetComponent<SpeedGraphExaminer>()!.LogOutGraph();
        string[] graph = File.ReadAllLines(Path.Combine(folder.FullName, "SpeedGraphLog.csv"));
        // A heading and 19 samples from 0 to 9 in steps of 0.5 make 20 lines.
        Assert.Equal((20, "Time,Speed", "0.5,30", "9,30"), (graph.Length, graph[0], graph[2], graph[^1]));
        Engine.Paths.Writable = before;
        folder.Delete(recursive: true);
    }

    [Fact]
    public void A_missing_asset_of_a_graph_is_reported()
    {
        using var heard = new Heard();
        // An empty name means that no asset is wanted, so null comes back without a message.
        Assert.Null(GraphUtils.FindByName<Material>("", "Chase"));
        Assert.Empty(heard.Lines);
        Assert.Null(GraphUtils.FindByName<Material>("tree", "Chase"));
        Assert.Contains("Referenced data asset 'tree' not found. Used by 'Chase'. Add to graph's referenced data asset array", heard.Lines);
    }

    /// <summary>The short way to the goal costs more than the long one, and it is found first.</summary>
    [Fact]
    public void A_search_finds_the_cheap_way()
    {
        var search = new AStarMachine<char>();
        search.PerformAStar(new Map(new() { ["ab"] = 5, ["ac"] = 1, ["cb"] = 1, ["bd"] = 1, ["ba"] = 1 }, 'd'));
        Assert.Equal(AStarMachine<char>.AStarResult.PathFound, search.Result);
        // Read back from the goal. The road a-b costs 5 and is met first, but a-c-b costs 2, so b
        // must be given c as its predecessor.
        Assert.Equal("dbca", Way(search.ResultNode));
        // Nodes close in order of cost, 0, 1, 2 and 3, and a closes once although it is given
        // twice as a start.
        Assert.Equal("acbd", string.Concat(search.ClosedList.Select(node => node.Data)));

        var lost = new AStarMachine<char>();
        lost.PerformAStar(new Map(new() { ["ab"] = 1, ["ba"] = 1 }, 'x'));
        // The two nodes lead only to each other; the search ends once both are closed.
        Assert.Equal((AStarMachine<char>.AStarResult.PathFailed, 2), (lost.Result, lost.ClosedList.Count));

        static string Way(AStarMachine<char>.AStarNode? node) => node is null ? "" : node.Data + Way(node.PreviousNode);
    }

    private void Run(int frames)
    {
        for (; frames > 0; frames--)
        {
            m_host.RunFrame(0.1);
        }
    }

    private class Mark : Component
    {
        public int Key { get; set; }
    }

    private sealed class SpecialMark : Mark
    {
        public string Colour { get; set; } = "";
    }

    private class Part : Component
    {
        public List<string> Removed { get; set; } = [];

        /// <summary>
        /// Writes the run-time name, so Motor and Wheel can be told apart in the shared list.
        /// </summary>
        protected override void OnDestroy() => Removed.Add(GetType().Name);
    }

    private sealed class Motor : Part;

    [RequiresComponent(typeof(Motor))]
    private sealed class Wheel : Part;

    private sealed class EmptyScenes : ISceneSource
    {
        /// <summary>
        /// Every name is accepted and Fill adds nothing, so a test can set the current scene's name
        /// without a file.
        /// </summary>
        public int IndexOf(string name) => 0;

        public void Fill(Scene scene)
        {
        }
    }

    private sealed class Map(Dictionary<string, float> roads, char goal) : AStarMachine<char>.AStarInterface
    {
        public char[] GetStartNodes() => ['a', 'a'];

        public bool IsGoal(char node) => node == goal;

        public char[] GetNeighbours(char node) => [.. roads.Keys.Where(road => road[0] == node).Select(road => road[1])];

        /// <summary>
        /// Only pairs joined by a road have a score; another pair would throw.
        /// </summary>
        public float GetScore(char from, char to) => roads[$"{from}{to}"];

        public bool IsEqual(char a, char b) => a == b;

        public void OnRemoveFromOpenList(AStarMachine<char>.AStarNode node, AStarMachine<char> aStarMachine)
        {
        }
    }
}
