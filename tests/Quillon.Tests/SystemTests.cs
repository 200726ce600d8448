namespace Quillon.Tests;

/// <summary>The registry, its actions, singletons and named events.</summary>
public sealed class SystemTests : IDisposable
{
    private readonly GameHost m_host = new();
    private readonly Heard m_heard = new();

    public SystemTests() => ProcessManager.ForceReset();

    public void Dispose()
    {
        m_host.Dispose();
        m_heard.Dispose();
    }

    [Fact]
    public void A_handle_taken_first_follows_its_system()
    {
        var story = new List<string>();
        SystemRef<Service> handle = ProcessManager.GetSystemRef<Service>("music");
        handle.OnSystemStartup += system => story.Add($"start {system!.Name}");
        handle.OnSystemShutdown += system => story.Add($"end {system!.Name}");
        handle.InvokeOnValid(system => story.Add($"valid {system!.Name}"));
        Assert.Throws<NullReferenceException>(() => handle.Get());

        Service a = new("a"), b = new("b");
        ProcessManager.RegisterSystem(a, "music");
        Assert.Throws<InvalidOperationException>(() => ProcessManager.RegisterSystem(b, "music"));
        ProcessManager.RegisterSystem(b, "music", canReplace: true);
        ProcessManager.UnregisterSystem(b);
        ProcessManager.RegisterSystem(a, "music");

        Assert.Same(a, handle.Get());
        Assert.Same(handle, ProcessManager.GetSystemRef<Service>("music"));
        Assert.Equal(["start a", "valid a", "start b", "end b", "start a"], story);
    }

    [Fact]
    public void Actions_reach_systems_in_order_of_subscription_also_behind_one_that_fails()
    {
        var story = new List<string>();
        Service[] systems = [.. "abc".Select(letter => new Service(letter.ToString()))];
        foreach (Service system in systems)
        {
            ProcessManager.SubscribeToAction(system, SystemAction.Update, context => story.Add($"{system.Name}{context}"));
        }
        ProcessManager.SubscribeToAction(systems[0], SystemAction.Update, context =>
        {
            story.Add("A");
            ProcessManager.UnsubscribeFromAction(systems[2], SystemAction.Update);
            throw new InvalidOperationException("broken");
        });
        ProcessManager.ProcessSystemAction(SystemAction.Update, 1);
        ProcessManager.ProcessSystemAction(SystemAction.Update, 2);
        ProcessManager.SubscribeToAction(new Service("d"), SystemAction.Update, context => story.Add($"d{context}"));
        ProcessManager.ProcessSystemAction(SystemAction.Update, 3);
        Assert.Equal(["A", "b1", "c1", "A", "b2", "A", "b3", "d3"], story);
        Assert.Equal(3, m_heard.Lines.Count(line => line.Contains("broken", StringComparison.Ordinal)));
    }

    [Fact]
    public void Whoever_starts_the_systems_hears_of_one_that_failed_once_all_were_called()
    {
        bool isLaterStarted = false;
        ProcessManager.SubscribeToAction(new Service("a"), SystemAction.Initialise, _ => throw new InvalidOperationException("broken"));
        ProcessManager.SubscribeToAction(new Service("b"), SystemAction.Initialise, _ => isLaterStarted = true);
        Assert.Equal("broken", Assert.Throws<InvalidOperationException>(() => ProcessManager.ProcessSystemAction(SystemAction.Initialise)).Message);
        Assert.Equal((true, false), (isLaterStarted, ProcessManager.SystemActionInProgress));
    }

    [Fact]
    public void A_second_singleton_is_refused_with_its_object()
    {
        Only first = new SceneObject("first").AddComponent<Only>();
        var second = new SceneObject("second");
        second.AddComponent<Only>();
        m_host.RunFrame(0.02);
        Assert.Same(first, Only.Instance);
        Assert.True(second == null!);
        EngineObject.DestroyImmediate(first.SceneObject);
        Assert.True(Only.IsNull && ProcessManager.IsSystemNull<Only>());
        Assert.Same(new SceneObject("third").AddComponent<Only>(), ProcessManager.GetSystem<Only>());
    }

    [Fact]
    public void A_manager_waits_for_what_it_needs()
    {
        int calls = 0;
        Only manager = new SceneObject("manager").AddComponent<Only>();
        ProcessManager.ProcessSystemAction(SystemAction.Initialise);
        Action callback = () => calls++;
        manager.InvokeAfterDependenciesReady(callback, "late");
        manager.InvokeAfterDependenciesReady(callback, "late");
        m_host.RunFrame(0.02);
        Assert.Equal(0, calls);
        ProcessManager.RegisterSystem(new Service("late"), "late");
        m_host.RunFrame(0.02);
        Assert.Equal(1, calls);
    }

    [Fact]
    public void Named_events_reach_fitting_handlers_by_priority()
    {
        var story = new List<string>();
        var listeners = new Listener[] { new("low", story), new DerivedListener("high", story), new("plain", story) };
        QXEventDispatch.RegisterInterest("Lap", listeners[0], QXEventDispatch.Priority.Low);
        QXEventDispatch.RegisterInterest("Lap", listeners[1], QXEventDispatch.Priority.High);
        QXEventDispatch.RegisterInterest("Lap", listeners[2]);
        QXEventDispatch.RegisterInterest("Unheard", listeners[2]);
        QXEventDispatch.GenerateEvent("Lap", 1);
        QXEventDispatch.GenerateEvent("Lap", 1, 2);
        QXEventDispatch.UnregisterAllInterests(listeners[2]);
        QXEventDispatch.GenerateEvent("Lap", 2);
        Array.ForEach(listeners, QXEventDispatch.UnregisterAllInterests);
        QXEventDispatch.GenerateEvent("Lap", 3);
        QXEventDispatch.GenerateEvent("Lap", null);
        Assert.Equal(["high 1", "plain 1", "low 1", "high 2", "low 2"], story);
        Assert.Contains(m_heard.Lines, line => line.Contains("Unheard", StringComparison.Ordinal));
    }

    [Fact]
    public void Who_leaves_an_event_and_is_back_before_it_comes_keeps_its_place()
    {
        var story = new List<string>();
        var listeners = new Listener[] { new("one", story), new DerivedListener("other", story) };
        Array.ForEach(listeners, listener => QXEventDispatch.RegisterInterest("Lap", listener));
        QXEventDispatch.RegisterInterest("Box", listeners[1]);
        QXEventDispatch.GenerateEvent("Box");                                   // the handler is the base class's own
        for (int i = 0; i < 2; i++)
        {
            QXEventDispatch.UnregisterInterest("Lap", listeners[0]);
            if (i == 1)
            {
                QXEventDispatch.GenerateEvent("Lap", 0);
            }
            QXEventDispatch.RegisterInterest("Lap", listeners[0], i == 0 ? QXEventDispatch.Priority.Lowest : QXEventDispatch.Priority.Highest);
            QXEventDispatch.UnregisterInterest("Lap", listeners[1]);
            QXEventDispatch.RegisterInterest("Lap", listeners[1]);
            QXEventDispatch.GenerateEvent("Lap", i + 1);
        }
        Assert.Equal(["one 1", "other 1", "other 0", "one 2", "other 2"], story);
        Array.ForEach(listeners, QXEventDispatch.UnregisterAllInterests);
    }

    [Fact]
    public void Callback_lists_may_change_while_they_run()
    {
        var story = new List<string>();
        FastAction? list = null;
        Action second = () => story.Add("second"), added = () => story.Add("added");
        list += () =>
        {
            story.Add("first");
            list -= second;
            list += added;
        };
        list += second;
        list.Invoke();
        Assert.Equal((2, 1), (list!.GetInvocationListCount(), list.AddUnique(added)!.GetInvocationList().Count(listener => listener == added)));
        list.Invoke();
        Assert.Equal(["first", "second", "first", "added"], story);
    }

    [Fact]
    public void A_callback_list_survives_a_failing_and_a_nested_call()
    {
        int calls = 0;
        FastAction<int>? list = null;
        list += depth =>
        {
            calls++;
            list += _ => throw new InvalidOperationException("broken");
            if (depth > 0)
            {
                list.Invoke(depth - 1);
            }
        };
        list.Invoke(2);
        Assert.Equal((3, 4), (calls, list!.GetInvocationListCount()));
        Assert.Throws<InvalidOperationException>(() => list.Invoke(0));
        Assert.Equal(5, list.GetInvocationListCount());
    }

    private sealed class Service(string name) : ISystem
    {
        public string Name => name;
    }

    private sealed class Only : ComponentSingletonManager<Only>;

    private class Listener(string name, List<string> story)
    {
        protected void Event_Lap(int number) => story.Add($"{name} {number}");

        private void Event_Box() => story.Add($"{name} box");
    }

    private sealed class DerivedListener(string name, List<string> story) : Listener(name, story);
}
