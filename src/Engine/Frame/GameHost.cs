namespace Engine;

/// <summary>Owns the loop: runs one frame after the other, each in the same order of steps.</summary>
public sealed class GameHost : IDisposable
{
    private readonly List<Action>[] m_steps = [.. Enum.GetValues<FrameStep>().Select(_ => new List<Action>())];
    private readonly MainThreadContext m_continuations = new();
    private readonly SynchronizationContext? m_outerContext = SynchronizationContext.Current;
    private double m_fixedTime;

    /// <summary>Begins a new game in this process; whatever an earlier one left behind is forgotten.</summary>
    public GameHost()
    {
        Current = this;
        Application.IsFocused = true;
        World.Reset();
        Time.Reset();
        Scenes.Reset();
        Dispatcher.Reset();
        SynchronizationContext.SetSynchronizationContext(m_continuations);
        Persistent = new SceneObject("host", null);
        Scenes.Keep(Persistent);
        On(FrameStep.Events, EventSystem.Run);
        On(FrameStep.Layout, () => SoundOutput.RunFrame(Time.UnscaledDelta));
        On(FrameStep.Layout, Canvas.FitAll);
    }

    /// <summary>The host of the running game.</summary>
    public static GameHost? Current { get; private set; }

    /// <summary>An object that outlives every scene: it carries what must run as long as the program.</summary>
    public SceneObject Persistent { get; }

    /// <summary>Set once the game is to end after the current frame.</summary>
    public bool IsQuitting { get; private set; }

    /// <summary>Adds a part of the engine to a step of the frame; within a step, parts run in the order of adding.</summary>
    public void On(FrameStep step, Action part) => m_steps[(int)step].Add(part);

    /// <summary>Runs frames until something calls <see cref="Quit"/>.</summary>
    /// <param name="clock">Waits for the next frame and gives the seconds since the last one.</param>
    /// <param name="longestFrame">After a longer pause, such as loading, the game does not jump ahead.</param>
    public void Run(Func<double> clock, double longestFrame)
    {
        while (!IsQuitting)
        {
            double passed = clock(), lived = Math.Min(passed, longestFrame);
            RunFrame(lived, passed - lived);
        }
    }

    public void Quit() => IsQuitting = true;

    /// <summary>Runs one whole frame that lasts so many seconds.</summary>
    /// <param name="seconds">How much the game goes on.</param>
    /// <param name="skipped">What has passed besides.</param>
    public void RunFrame(double seconds, double skipped = 0)
    {
        Allocations.Mark begun = Allocations.Begin();
        Time.Advance(seconds, skipped);
        Recorder.RunAll();
        using Marker.Scope frame = Gauges.MainLoop.Measure();
        RunStep(FrameStep.Devices);
        Scenes.RunDueLoads();
        World.Steps.RunStarts();
        RunFixedSteps();
        RunStep(FrameStep.Events);
        using (Gauges.Update.Measure())
        {
            World.Steps.RunUpdates();
        }
        using (Gauges.Routines.Measure())
        {
            World.Routines.RunFrame();
        }
        ClipPlayer.RunAll();
        Animator.RunAll();
        TimelinePlayer.RunAll();
        RunStep(FrameStep.Animation);
        m_continuations.Run();
        using (Gauges.LateUpdate.Measure())
        {
            World.Steps.RunLateUpdates();
        }
        RunStep(FrameStep.Layout);
        RunStep(FrameStep.Draw);
        World.Routines.RunEndOfFrame();
        Dispatcher.ProcessTasks();
        World.DestroyDoomed();
        Scenes.RunDueUnloads();
        Allocations.End(begun, this);
    }

    /// <summary>Tells every component that the window was minimised or came back.</summary>
    public void Pause(bool paused) => Broadcast(component => component.OnApplicationPause(paused), nameof(Component.OnApplicationPause));

    /// <summary>Tells every component that the window lost or regained the keyboard.</summary>
    public void Focus(bool focused) => Broadcast(component => component.OnApplicationFocus(focused), nameof(Component.OnApplicationFocus));

    /// <summary>Ends the game: every component hears of it first, then all scenes are destroyed.</summary>
    public void Dispose()
    {
        if (Current != this)
        {
            return;
        }
        IsQuitting = true;
        Broadcast(component => component.OnApplicationQuit(), nameof(Component.OnApplicationQuit));
        Scenes.DestroyAll();
        World.DestroyDoomed();
        SynchronizationContext.SetSynchronizationContext(m_outerContext);
        Current = null;
    }

    private void RunStep(FrameStep step)
    {
        foreach (Action part in m_steps[(int)step])
        {
            Allocations.Mark begun = Allocations.Begin();
            try
            {
                part();
            }
            catch (Exception failure)
            {
                Log.Exception(failure, null, step.ToString());
            }
            Allocations.End(begun, part);
        }
    }

    private void RunFixedSteps()
    {
        m_fixedTime += Time.Delta;
        Time.InFixedStep = true;
        while (m_fixedTime >= Time.FixedStep)
        {
            m_fixedTime -= Time.FixedStep;
            using (Gauges.FixedUpdate.Measure())
            {
                World.Steps.RunFixedUpdates();
            }
            using (Gauges.Contacts.Measure())
            {
                ContactFinder.Run();
            }
            World.Routines.RunFixedStep();
        }
        Time.InFixedStep = false;
    }

    private static void Broadcast(Action<Component> call, string place)
    {
        List<Component> all = Pool<Component>.Take();
        Scenes.CollectComponents(all);
        foreach (Component component in all)
        {
            if (component.Life.Awake && component.IsActiveAndEnabled)
            {
                World.Run(component, call, place);
            }
        }
        Pool<Component>.Return(all);
    }
}
