namespace Engine;

/// <summary>What the scene objects of one running game share: whose turn it is, and what waits to be destroyed.</summary>
internal static class World
{
    private static readonly List<EngineObject> s_doomed = [];

    public static ComponentSteps Steps { get; private set; } = new();

    public static RoutineScheduler Routines { get; private set; } = new();

    /// <summary>Calls into a component; a failure is logged with its place and ends this call alone.</summary>
    public static void Call(Component component, ComponentCall call)
    {
        Allocations.Mark begun = Allocations.Begin();
        try
        {
            switch (call)
            {
                case ComponentCall.Awake: component.Awake(); break;
                case ComponentCall.OnEnable: component.OnEnable(); break;
                case ComponentCall.Start: component.Start(); break;
                case ComponentCall.FixedUpdate: component.FixedUpdate(); break;
                case ComponentCall.Update: component.Update(); break;
                case ComponentCall.LateUpdate: component.LateUpdate(); break;
                case ComponentCall.OnDisable: component.OnDisable(); break;
                case ComponentCall.OnDestroy: component.OnDestroy(); break;
                case ComponentCall.OnApplicationQuit: component.OnApplicationQuit(); break;
            }
        }
        catch (Exception failure)
        {
            Log.Exception(failure, component, call.ToString());
        }
        Allocations.End(begun, component);
    }

    /// <summary>Runs a step of the engine's own for a component; a failure is logged with its place and ends this step alone.</summary>
    public static void Run<T>(T component, Action<T> step, string place) where T : Component
    {
        try
        {
            step(component);
        }
        catch (Exception failure)
        {
            Log.Exception(failure, component, place);
        }
    }

    /// <summary>Tells all components of a collider's object what it touches.</summary>
    public static void ReportTrigger(Collider own, Collider other)
    {
        List<Component> components = Pool<Component>.Take();
        own.SceneObject.GetComponents(components);
        foreach (Component component in components)
        {
            if (component.IsActiveAndEnabled && EngineObject.IsAlive(other))
            {
                try
                {
                    component.OnTriggerEnter(other);
                }
                catch (Exception failure)
                {
                    Log.Exception(failure, component, nameof(Component.OnTriggerEnter));
                }
            }
        }
        Pool<Component>.Return(components);
    }

    public static void DestroyLater(EngineObject o) => s_doomed.Add(o);

    public static void DestroyDoomed()
    {
        for (int i = 0; i < s_doomed.Count; i++)
        {
            EngineObject.DestroyImmediate(s_doomed[i]);
        }
        s_doomed.Clear();
    }

    /// <summary>Forgets everything, so that a new game can begin in the same process.</summary>
    public static void Reset()
    {
        s_doomed.Clear();
        Physics.Reset();
        Input.Reset();
        SoundOutput.Reset();
        Preferences.Reset();
        Camera.Reset();
        PaintedRenderer.Reset();
        Canvas.Reset();
        Selectable.Reset();
        EventSystem.Reset();
        ClipPlayer.Reset();
        Animator.Reset();
        TimelinePlayer.Reset();
        Recorder.Reset();
        Steps = new ComponentSteps();
        Routines = new RoutineScheduler();
    }
}
