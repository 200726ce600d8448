using Quillon.Graphs;

namespace Quillon.Tests;

/// <summary>State machines and behaviour trees from their definitions, in frames of a quarter of a second.</summary>
public sealed class GraphTests : IDisposable
{
    private const string Walk = """
        { "FSMs": [
          { "Name": "walk", "DefaultState": "go",
            "States": [
              { "Class": "FSMStateMoveSceneObject", "Name": "go", "CtorArgs": "{\"Translation\": {\"x\": 2}}", "StateTransitions": [{ "Transition": "tired", "ToState": "inn" }] },
              { "Class": "FSMStateSubFSM", "Name": "inn", "CtorArgs": "{\"SubFSMName\": \"sleep\", \"ResetStateOnEnter\": true}", "StateTransitions": [{ "Transition": "awake", "ToState": "go" }] } ],
            "Transitions": [
              { "Class": "FSMTransitionHasFinished", "Name": "awake", "CtorArgs": "{\"State\": \"inn\"}" },
              { "Class": "FSMTransitionTimeout", "Name": "tired", "CtorArgs": "{\"TimeoutSeconds\": 1}" } ] },
          { "Name": "sleep", "DefaultState": "dream",
            "States": [
              { "Class": "FSMState", "Name": "dream", "StateTransitions": [{ "Transition": "dawn", "ToState": "morning" }] },
              { "Class": "FSMStateEnd", "Name": "morning" } ],
            "Transitions": [{ "Class": "FSMTransitionTimeout", "Name": "dawn", "CtorArgs": "{\"TimeoutSeconds\": 0.5}" }] } ] }
        """;

    private readonly GameHost m_host = new();
    private readonly Heard m_heard = new();
    private readonly string m_folder = Directory.CreateTempSubdirectory().FullName;

    public GraphTests()
    {
        ProcessManager.ForceReset();
        ComponentTypes.Register(typeof(RoutineUtils).Assembly);
        new SceneObject("host").AddComponent<RoutineUtils>();
        m_host.RunFrame(0.25);
    }

    public void Dispose()
    {
        m_heard.Dispose();
        m_host.Dispose();
        Directory.Delete(m_folder, recursive: true);
    }

    [Fact]
    public void Users_of_one_machine_are_where_each_of_them_is()
    {
        FiniteStateMachineBehaviour machine = Runner(Walk, "walk");
        FSMUserBehaviourSceneObject early = User(machine);
        RunUntil("inn");
        FSMUserBehaviourSceneObject late = User(machine);
        Run(1);
        Assert.Equal(("inn", "go"), (StateOf(early), StateOf(late)));
        Assert.InRange(early.Transform.LocalPosition.X, 1.4f, 2);
        RunUntil("go");
        Assert.InRange(late.Transform.LocalPosition.X, 0.4f, 1.6f);
        Assert.Equal(["inn", "go"], FSMStorageUtils.GetStateHistory(machine.Graph!, early.Storage)!.TakeLast(2).Select(step => step.ToState!.StateId.Name));

        void RunUntil(string state)
        {
            for (int i = 0; i < 40 && (machine.Graph is null || StateOf(early) != state); i++)
            {
                Run(1);
            }
        }

        string StateOf(FSMUserBehaviourSceneObject user) => machine.Graph!.GetActiveState(user)!.StateId.Name;
    }

    [Fact]
    public void Machines_are_there_as_long_as_somebody_holds_them()
    {
        FiniteStateMachineDataAsset asset = Asset(Walk, "walk");
        for (int visit = 0; visit < 5; visit++)
        {
            FiniteStateMachineBehaviour[] both = [Runner(asset), Runner(asset)];
            Run(3);
            Assert.All(both, one => Assert.NotNull(one.Graph));
            Array.ForEach(both, one => EngineObject.DestroyImmediate(one.SceneObject));
            Assert.Empty(FSMManager.GetManager().Graphs);
        }
        Assert.Empty(m_heard.Lines);
    }

    [Fact]
    public void Whoever_leaves_while_a_machine_is_read_from_its_file_keeps_nobody_else_from_it()
    {
        string file = Path.Combine(m_folder, "walk.json");
        File.WriteAllText(file, Walk);
        FiniteStateMachineDataAsset asset = Asset("", "walk");
        Set(asset, "m_relativePathToJSON", file);
        FiniteStateMachineBehaviour hasty = Runner(asset);
        Run(1);
        Assert.Null(hasty.Graph);
        EngineObject.DestroyImmediate(hasty.SceneObject);
        Run(4);
        Assert.Empty(FSMManager.GetManager().Graphs);

        FiniteStateMachineBehaviour next = Runner(asset);
        Run(5);
        Assert.NotNull(next.Graph);
    }

    [Theory]
    [InlineData("""{ "Class": "FSMStateLost", "Name": "b" }""", "Exception when creating state 'FSMStateLost - b'")]
    [InlineData("""{ "Class": "FSMState", "Name": "b", "StateTransitions": [{ "Transition": "on", "ToState": "c" }] }""", "Failed to find state 'c' when creating state transitions for state 'b'.")]
    [InlineData("""{ "Class": "FSMStateSetInt", "Name": "b", "CtorArgs": "" }""", "Exception when creating state 'FSMStateSetInt - b'")]
    public void A_mistake_fails_its_own_machine_alone(string state, string expected)
    {
        string definition = $$"""
            { "FSMs": [
              { "Name": "bad", "States": [{ "Class": "FSMState", "Name": "a" }, {{state}}], "Transitions": [{ "Class": "FSMTransitionAlways", "Name": "on" }] },
              { "Name": "good", "States": [{ "Class": "FSMState", "Name": "a" }], "DefaultState": "a" } ] }
            """;
        (Dictionary<string, FiniteStateMachine>? machines, List<string>? errors) = (null, null);
        RoutineUtils.RunRoutine(FSMClassFactory.ConstructFSMs(definition, (built, problems) => (machines, errors) = (built, problems), null, reuseExisting: false, isOverwriteOk: false));
        Run(2);
        Assert.StartsWith(expected, errors![0], StringComparison.Ordinal);
        Assert.Equal(["good"], machines!.Keys);
        Assert.Equal(["good"], FSMManager.GetManager().Graphs.Select(machine => machine.Id.Name));
    }

    [Fact]
    public void Files_that_include_each_other_are_told_and_the_rest_is_built()
    {
        File.WriteAllText(Path.Combine(m_folder, "a.json"), """{ "Includes": ["b.json"], "FSMs": [{ "Name": "a" }] }""");
        File.WriteAllText(Path.Combine(m_folder, "b.json"), """{ "Includes": ["a.json"], "FSMs": [{ "Name": "b" }, { "Name": "bad", "DefaultState": "nowhere" }] }""");
        (Dictionary<string, FiniteStateMachine>? machines, List<string>? errors) = (null, null);
        RoutineUtils.RunRoutine(FSMClassFactory.ConstructFSMsFromFile(Path.Combine(m_folder, "a.json"), (built, problems) => (machines, errors) = (built, problems), reuseExisting: false, isOverwriteOk: false));
        Run(6);
        Assert.Contains("include each other", errors![0], StringComparison.Ordinal);
        Assert.Equal($"This is wrong in '{Path.Combine(m_folder, "b.json")}'.", errors[^1]);
        Assert.Equal(["a", "b"], machines!.Keys.Order());
    }

    [Fact]
    public void A_written_machine_reads_back_equal()
    {
        FiniteStateMachine walk = Built(Walk)["walk"];
        string path = Path.Combine(m_folder, "written.json");
        FSMClassFactory.SerialiseFSMsToFile(walk, path, replace: false);
        string written = File.ReadAllText(path);
        FSMManager.GetManager().ClearAllFSMs();
        FSMClassFactory.SerialiseFSMsToFile(Built(written)["walk"], path, replace: true);
        Assert.Equal(written, File.ReadAllText(path));
        Assert.Contains("\"sleep\"", written, StringComparison.Ordinal);
    }

    [Fact]
    public void Transitions_in_a_circle_do_not_stop_the_game()
    {
        var machine = new FiniteStateMachine("circle");
        FSMState[] states = [new(machine, "a"), new(machine, "b"), new(machine, "c")];
        var always = new FSMTransitionAlways(machine, "always");
        states[0].AddTransition(always, states[1]);
        states[1].AddTransition(always, states[2]);
        states[2].AddTransition(always, states[1]);
        machine.DefaultState = states[0];
        var user = new GraphUser();
        machine.InitialiseUser(user);
        machine.Update(user, new GraphUpdateContext(0.1f, GraphUpdateType.Manual));
        machine.Update(user, new GraphUpdateContext(0.1f, GraphUpdateType.Manual));
        Assert.Contains("lead in a circle", Assert.Single(m_heard.Lines), StringComparison.Ordinal);
    }

    [Fact]
    public void A_wait_of_any_length_ends_between_its_bounds()
    {
        FiniteStateMachine machine = Built("""
            { "FSMs": [{ "Name": "doze", "DefaultState": "asleep",
                "States": [{ "Class": "FSMState", "Name": "asleep", "StateTransitions": [{ "Transition": "woken", "ToState": "awake" }] }, { "Class": "FSMState", "Name": "awake" }],
                "Transitions": [{ "Class": "FSMTransitionTimeoutRandom", "Name": "woken", "CtorArgs": "{\"MinTimeoutSeconds\": 1, \"MaxTimeoutSeconds\": 2}" }] }] }
            """)["doze"];
        HashSet<int> lengths = [];
        for (int i = 0; i < 50; i++)
        {
            var user = new GraphUser();
            machine.InitialiseUser(user);
            int steps = 0;
            for (; machine.GetActiveState(user)!.StateId.Name == "asleep" && steps < 99; steps++)
            {
                machine.Update(user, new GraphUpdateContext(0.1f, GraphUpdateType.Manual));
            }
            lengths.Add(steps);
        }
        Assert.InRange(lengths.Min(), 10, 21);
        Assert.InRange(lengths.Max(), 11, 21);
        Assert.NotEqual(lengths.Min(), lengths.Max());
    }

    [Fact]
    public void A_tree_leaves_and_enters_only_what_changes()
    {
        var tree = new BehaviourTree("day");
        List<string> calls = [];
        var root = new Recorder(tree, "root", calls, null, new BTPrioritySelector(tree.Id, "root"));
        var alarm = new BTNodeBool(tree.Id, "alarm", "danger", root, new BTPrioritySelector(tree.Id, "alarm"));
        _ = new Recorder(tree, "run", calls, alarm);
        _ = new Recorder(tree, "eat", calls, root);
        tree.RootNode = root;
        var user = new GraphUser();
        Update();
        user.Storage.SetValue<bool>("danger", true);
        Update();
        tree.ClearUser(user);
        Assert.Equal(["+root", "+eat", "root", "eat", "-eat", "+run", "root", "run", "-run", "-root"], calls);

        void Update() => tree.Update(user, new GraphUpdateContext(0.1f, GraphUpdateType.Manual));
    }

    [Fact]
    public void A_sequence_runs_a_timer_and_then_a_machine_to_its_end()
    {
        Built(Walk);
        (Dictionary<string, BehaviourTree>? trees, List<string>? errors) = (null, null);
        RoutineUtils.RunRoutine(BTClassFactory.ConstructBTs("""
            { "BTs": [{ "Name": "night", "RootNode": "all", "Nodes": [
              { "Class": "BTNodeTimer", "Guid": "read", "ParentGuid": "all", "CtorArgs": "{\"SecondsToRun\": 0.5}" },
              { "Class": "BTNodeSubFSM", "Guid": "sleep", "ParentGuid": "all", "CtorArgs": "{\"SubFSMName\": \"sleep\"}" },
              { "Class": "BTNode", "Guid": "all", "Selector": { "Class": "BTSequenceSelector", "CtorArgs": "{}" } } ] }] }
            """, (built, problems) => (trees, errors) = (built, problems), null, reuseExisting: false, isOverwriteOk: false));
        Run(2);
        Assert.Null(errors);
        var user = new GraphUser();
        List<string> leaves = [];
        for (int i = 0; i < 6; i++)
        {
            trees!["night"].Update(user, new GraphUpdateContext(0.25f, GraphUpdateType.Manual));
            leaves.Add(BTStorageUtils.GetActiveNode(trees["night"], user.Storage)?.Id.Name ?? "");
        }
        Assert.Equal(["read", "read", "sleep", "sleep", "", "read"], leaves);
    }

    private static FiniteStateMachineDataAsset Asset(string definition, string name)
    {
        var asset = new FiniteStateMachineDataAsset();
        Set(asset, "m_embeddedJSON", definition);
        Set(asset, "m_name", name);
        return asset;
    }

    private static FiniteStateMachineBehaviour Runner(string definition, string name) => Runner(Asset(definition, name));

    private static FiniteStateMachineBehaviour Runner(FiniteStateMachineDataAsset asset) => Authored.Add<FiniteStateMachineBehaviour>("runner", ("m_asset", asset));

    private static FSMUserBehaviourSceneObject User(FiniteStateMachineBehaviour machine) => Authored.Add<FSMUserBehaviourSceneObject>("user", ("m_finiteStateMachine", machine));

    private static void Set(object owner, string field, object value) => ((System.Reflection.FieldInfo)ComponentTypes.FindMember(owner.GetType(), field)!).SetValue(owner, value);

    private Dictionary<string, FiniteStateMachine> Built(string definition)
    {
        Dictionary<string, FiniteStateMachine>? machines = null;
        RoutineUtils.RunRoutine(FSMClassFactory.ConstructFSMs(definition, (built, _) => machines = built, null, reuseExisting: false, isOverwriteOk: false));
        Run(2);
        return machines!;
    }

    private void Run(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            m_host.RunFrame(0.25);
        }
    }

    private sealed class Recorder : BTNode
    {
        private readonly List<string> m_calls;

        public Recorder(BehaviourTree tree, string id, List<string> calls, IBTNode? parent, IBTSelector? selector = null) : base(tree.Id, id, parent, selector) => m_calls = calls;

        protected override void DoOnEnter(IGraphUser user, BTNodeChangeAction? action) => m_calls.Add("+" + Id.Name);

        protected override void DoOnUpdate(IGraphUser user, GraphUpdateContext context) => m_calls.Add(Id.Name);

        protected override void DoOnLeave(IGraphUser user, BTNodeChangeAction? action) => m_calls.Add("-" + Id.Name);
    }
}
