/*
 * Runs a GameHost frame by frame and compares the callbacks it makes with an exact expected list.
 * Noisy components write strings such as "a.Awake" into one static list, to which some tests add
 * entries of their own, and the asserts read it back. Each test starts with a new host and an
 * emptied list, and clears the list again where callbacks from its setup are of no interest.
 * Failing throws from its callbacks to show that errors stay contained, and Wired holds the
 * references that the copy test follows.
 */
namespace Engine.Tests;

/// <summary>The order in which the engine calls into components, as one list of events for each situation.</summary>
public sealed class LifeCycleTests : IDisposable
{
    /// <summary>
    /// The same list object as Noisy.Events, not a copy, so clearing it here clears it for the
    /// components too.
    /// </summary>
    private static readonly List<string> s_events = Noisy.Events;
    private readonly GameHost m_host = new();

    /// <summary>
    /// xUnit makes a new instance of the class for each test, but the static list stays, so entries
    /// of the previous test have to go. The field initialiser has already made the host by now.
    /// </summary>
    public LifeCycleTests() => s_events.Clear();

    public void Dispose() => m_host.Dispose();

    [Fact]
    public void A_frame_runs_its_steps_in_order()
    {
        foreach (FrameStep step in Enum.GetValues<FrameStep>())
        {
            m_host.On(step, () => s_events.Add(step.ToString()));
        }
        new SceneObject("a").AddComponent<Noisy>().RunRoutine = true;
        SynchronizationContext.Current!.Post(_ => s_events.Add("continuation"), null);
        Dispatcher.AddTask(() => s_events.Add("task"));

        // 0.02 seconds are enough for one fixed step, so FixedUpdate and the routine's
        // WaitForFixedUpdate both show up in this frame.
        m_host.RunFrame(0.02);

        AssertEvents("a.Awake a.OnEnable Devices a.Start a.routine a.FixedUpdate a.fixed Events a.Update Animation continuation "
            + "a.LateUpdate Layout Draw a.end task");
        s_events.Clear();
        // 0.001 seconds bring no further fixed step. Start, the continuation and the task are used
        // up, and the routine goes on from its yield return null right after Update.
        m_host.RunFrame(0.001);
        AssertEvents("Devices Events a.Update a.next Animation a.LateUpdate Layout Draw");
    }

    [Fact]
    public void Components_run_by_execution_order_then_by_enabling()
    {
        Noisy a = new SceneObject("a").AddComponent<Noisy>();
        new SceneObject("late").AddComponent<NoisyLate>();
        new SceneObject("b").AddComponent<Noisy>();
        // Uses up the Start calls, so that the frame compared below holds updates alone.
        m_host.RunFrame(0.001);
        // Switching off and on puts a behind b, which has the same execution order. NoisyLate has
        // order 10 and stays last, although it was added before b.
        a.Enabled = false;
        a.Enabled = true;
        s_events.Clear();

        m_host.RunFrame(0.001);

        AssertEvents("b.Update a.Update late.Update b.LateUpdate a.LateUpdate late.LateUpdate");
    }

    [Fact]
    public void Awake_waits_for_the_first_activation_and_start_for_the_next_frame()
    {
        var parent = new SceneObject("parent");
        parent.SetActive(false);
        new SceneObject("a", parent.Transform).AddComponent<Noisy>();
        AssertEvents("");
        Assert.NotNull(parent.GetComponentInChildren<Noisy>(includeInactive: true));
        Assert.Null(parent.GetComponentInChildren<Noisy>());

        // The first activation brings Awake and OnEnable, the second only OnEnable. No frame is
        // run, so Start is missing from the list.
        parent.SetActive(true);
        parent.SetActive(false);
        parent.SetActive(true);
        AssertEvents("a.Awake a.OnEnable a.OnDisable a.OnEnable");
    }

    [Fact]
    public void Destroyed_objects_count_as_null_from_the_end_of_the_frame_on()
    {
        var parent = new SceneObject("parent");
        Noisy a = new SceneObject("a", parent.Transform).AddComponent<Noisy>();
        s_events.Clear();

        // Takes effect only at the end of the coming frame, so a still gets its Start, Update and
        // LateUpdate.
        EngineObject.Destroy(parent);
        Assert.True(a != null);
        m_host.RunFrame(0.001);

        Assert.True(a == null);
        Assert.False(EngineObject.IsAlive(a));
        // The variable still refers to the object and only the == operator calls it null.
        // Assert.Null looks at the bare reference, so OrNull has to hand out a real null.
        Assert.Null(a.OrNull());
        Assert.Equal(["a.Start", "a.Update", "a.LateUpdate", "a.OnDisable", "a.OnDestroy"], s_events);
    }

    [Fact]
    public void A_copy_points_at_its_own_parts_and_shares_what_lies_outside()
    {
        var outside = new SceneObject("outside");
        var template = new SceneObject("template");
        template.SetActive(false);
        var child = new SceneObject("child", template.Transform);
        Wired wired = template.AddComponent<Wired>();
        wired.Inside = child;
        wired.Outside = outside;
        wired.Curve = AnimationCurve.Linear(0, 0, 1, 1);
        wired.Many.Add(child);
        wired.Named["child"] = child;

        // Copying a component copies its object together with the children. References to the
        // template's child must then lead to the copy's child, inside the list and the dictionary
        // as well.
        Wired copy = EngineObject.Instantiate(wired);

        Assert.Same(copy.Transform.GetChild(0).SceneObject, copy.Inside);
        Assert.Same(copy.Inside, copy.Many[0]);
        Assert.Same(copy.Inside, copy.Named["child"]);
        Assert.Same(outside, copy.Outside);
        // The curve is no scene object, so the copy gets one of its own with the same keys: a
        // straight line from 0 to 1 gives 0.25 at 0.25.
        Assert.NotSame(wired.Curve, copy.Curve);
        Assert.Equal(0.25f, copy.Curve!.Evaluate(0.25f), 5);
        Assert.False(copy.SceneObject.ActiveSelf);
    }

    [Fact]
    public void A_failing_callback_ends_itself_alone_and_the_log_tells_where()
    {
        var lines = new List<string>();
        // Keeps the text before the first colon, which names the place, such as "bad
        // (Failing).Awake". The prefix is cut off before the comparison.
        void Listen(LogLine line) => lines.Add(line.Text.Split(':')[0]);
        Log.Written += Listen;
        Log.ToConsole = false;
        SceneObject bad = new("bad"), other = new("a");
        // Both spheres stay where they were made, at the same spot, so the first physics step
        // finds them overlapping and calls OnTriggerEnter.
        SphereCollider trigger = bad.AddComponent<SphereCollider>();
        trigger.IsTrigger = true;
        bad.AddComponent<Failing>();
        other.AddComponent<SphereCollider>();
        other.AddComponent<Noisy>();
        m_host.On(FrameStep.Layout, () => throw new InvalidOperationException("broken"));
        Dispatcher.AddTask(() => throw new InvalidOperationException("broken"));
        SynchronizationContext.Current!.Post(_ => throw new InvalidOperationException("broken"), null);

        m_host.RunFrame(0.021);
        m_host.Focus(false);
        m_host.Pause(true);
        // Ends the host while Listen is still attached, to catch the failures in quitting and
        // destroying. The test class disposes of it once more afterwards, so a second call has to
        // do no harm.
        m_host.Dispose();

        Log.Written -= Listen;
        Log.ToConsole = true;
        AssertEvents("a.Awake a.OnEnable a.Start a.FixedUpdate a.Update a.LateUpdate a.OnApplicationQuit a.OnDisable a.OnDestroy");
        string[] places = ["Awake", "OnEnable", "routine", "Start", "FixedUpdate", "OnTriggerEnter", "Update", "continuation", "LateUpdate", "Layout", "dispatched task",
            "OnApplicationFocus", "OnApplicationPause", "OnApplicationQuit", "OnDisable", "OnDestroy"];
        Assert.Equal(places, lines.Select(line => line.Replace("bad (Failing).", "")));
    }

    [Fact]
    public void Everything_below_a_destroyed_object_ends_once()
    {
        var parent = new SceneObject("parent");
        Noisy a = new SceneObject("a", parent.Transform).AddComponent<Noisy>(), b = new SceneObject("b", parent.Transform).AddComponent<Noisy>();
        b.SceneObject.SetActive(false);
        // Runs while the parent's children are being destroyed: one child goes ahead of its turn
        // and a new one arrives. b must not end twice, and late, which wakes because its parent is
        // still active, must end too.
        a.Destroyed = () =>
        {
            EngineObject.DestroyImmediate(b.SceneObject);
            new SceneObject("late", parent.Transform).AddComponent<Noisy>();
        };
        s_events.Clear();

        EngineObject.DestroyImmediate(parent);

        // b was switched off before the list was cleared, so it has no OnDisable here.
        AssertEvents("a.OnDisable a.OnDestroy b.OnDestroy late.Awake late.OnEnable late.OnDisable late.OnDestroy");
        Assert.True(parent == null && a == null && b == null);
        Assert.Null(Scenes.FindComponent<Noisy>(includeInactive: true));
    }

    [Fact]
    public void Reparenting_switches_on_and_off_with_the_new_parent()
    {
        SceneObject on = new("on"), off = new("off");
        off.SetActive(false);
        Noisy a = new SceneObject("a", on.Transform).AddComponent<Noisy>();
        a.Transform.SetParent(off.Transform);
        a.Transform.SetParent(on.Transform);
        // Once a is disabled itself, the move below the inactive parent changes nothing and adds
        // no second OnDisable.
        a.Enabled = false;
        a.Transform.SetParent(off.Transform);
        AssertEvents("a.Awake a.OnEnable a.OnDisable a.OnEnable a.OnDisable");
    }

    [Fact]
    public void Quitting_is_told_before_anything_is_destroyed()
    {
        new SceneObject("a").AddComponent<Noisy>();
        new SceneObject("b").AddComponent<Noisy>();
        s_events.Clear();
        m_host.Dispose();
        Assert.Equal(["a.OnApplicationQuit", "b.OnApplicationQuit"], s_events[..2]);
        // Sorted, because the order in which the two objects end is left open; it matters only
        // that both quit calls come before.
        Assert.Equal(["a.OnDestroy", "a.OnDisable", "b.OnDestroy", "b.OnDisable"], s_events[2..].Order(StringComparer.Ordinal));
    }

    [Fact]
    public void A_component_switched_off_in_its_start_is_not_updated()
    {
        Noisy a = new SceneObject("a").AddComponent<Noisy>();
        // Called from within Start, so OnDisable follows at once and the same frame skips Update
        // and LateUpdate. The next frame updates a without a second Start.
        a.Started = () => a.Enabled = false;
        m_host.RunFrame(0.001);
        a.Enabled = true;
        m_host.RunFrame(0.001);
        AssertEvents("a.Awake a.OnEnable a.Start a.OnDisable a.OnEnable a.Update a.LateUpdate");
    }

    /// <summary>
    /// Compares the whole list in order. Dropping empty entries lets "" stand for no events, since
    /// splitting it would otherwise give one empty string.
    /// </summary>
    private static void AssertEvents(string expected) =>
        Assert.Equal(expected.Split(' ', StringSplitOptions.RemoveEmptyEntries), s_events);

    /// <summary>Fails wherever the engine calls it.</summary>
    private sealed class Failing : Component
    {
        protected override void Awake() => Fail();

        protected override void OnEnable() => Fail();

        protected override void Start()
        {
            // Has to come before the throw, which leaves the method. The routine's first step runs
            // within this call, so the log names the routine before Start.
            StartRoutine(Steps());
            Fail();
        }

        protected override void FixedUpdate() => Fail();

        protected override void OnTriggerEnter(Collider other) => Fail();

        protected override void Update() => Fail();

        protected override void LateUpdate() => Fail();

        protected override void OnApplicationFocus(bool focused) => Fail();

        protected override void OnApplicationPause(bool paused) => Fail();

        protected override void OnApplicationQuit() => Fail();

        protected override void OnDisable() => Fail();

        protected override void OnDestroy() => Fail();

        private static void Fail() => throw new InvalidOperationException("broken");

        /// <summary>
        /// The yield break makes this an iterator, so Fail throws when the engine takes the first
        /// step and not when Start calls Steps.
        /// </summary>
        private static System.Collections.IEnumerator Steps()
        {
            Fail();
            yield break;
        }
    }

    /// <summary>
    /// Inside and Outside have the same type, so only the place of the object in the tree can
    /// decide whether a copy is redirected.
    /// </summary>
    private sealed class Wired : Component
    {
        public SceneObject? Inside;
        public SceneObject? Outside;
        public AnimationCurve? Curve;
        public readonly List<SceneObject> Many = [];
        public readonly Dictionary<string, SceneObject> Named = [];
    }
}
