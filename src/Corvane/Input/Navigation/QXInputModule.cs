namespace Corvane.Input;

/// <summary>Owns everything that reads the player's devices, and leads keys and gamepads through the menus.</summary>
[ExecutionOrder(-1000)]
public sealed class QXInputModule : Component
{
    private float m_controllerConnectionPollingRateInSeconds = 3;
    private ControlMapping m_controlMap = null!;
    private BaseInputMonitor[] m_inputMonitors = [];
    private static QXInputModule? s_current;

    /// <summary>The module of the running game, or null.</summary>
    public static QXInputModule? Current => s_current.OrNull();

    /// <summary>Knows which sprites show the controls of the device at hand.</summary>
    public GlyphLookupSystem GlyphLookupSystem { get; } = new();

    public BaseControllerProvider? ControllerProvider { get; private set; }

    public T? GetInputMonitor<T>() where T : BaseInputMonitor => m_inputMonitors.OfType<T>().FirstOrDefault();

    protected override void Awake()
    {
        s_current = this;
        ControllerProvider = new EngineControllerNameProvider(m_controllerConnectionPollingRateInSeconds);
        ControllerProvider.Initialise();
        foreach (BaseInputMonitor monitor in m_inputMonitors)
        {
            monitor.Initialise(ControllerProvider, m_controlMap, GlyphLookupSystem);
        }
    }

    protected override void Update()
    {
        foreach (BaseInputMonitor monitor in m_inputMonitors)
        {
            monitor.Update();
        }
    }

    protected override void OnApplicationFocus(bool focused)
    {
        foreach (BaseInputMonitor monitor in m_inputMonitors)
        {
            monitor.ApplicationFocus(focused);
        }
    }

    protected override void OnDestroy()
    {
        foreach (BaseInputMonitor monitor in m_inputMonitors)
        {
            monitor.Shutdown();
        }
        ControllerProvider?.Shutdown();
        ControllerProvider = null;
    }
}
