namespace Corvane.Race.Presentation;

/// <summary>Decides which rig the race is seen through.</summary>
[ExecutionOrder(FrameOrder.CameraChoice)]
public sealed class CameraStateMachine : Component
{
    private readonly CameraProxy? m_followCamera;
    private readonly CameraProxy? m_barrelRollCamera;
    private readonly CameraProxy? m_supportingAICamera;
    private readonly CameraProxy? m_glimletCubeCamera;
    private readonly CameraProxy? m_glimletSpikesCamera;
    private readonly CameraProxy? m_initialCamera;
    private readonly CameraStates m_initialState;
    private StateMachine<CameraStates> m_stateMachine = null!;
    private CameraProxy? m_proxy;

    public static CameraStateMachine? Instance { get; private set; }

    /// <summary>While set, a rig gives way only to one that matters at least as much.</summary>
    public bool PriorityLocked { get; set; }

    public CameraStates GetState => m_stateMachine.getState;

    /// <summary>Whether the racer is seen from behind.</summary>
    public bool IsBehindCharacter => GetState is CameraStates.Following or CameraStates.Support or CameraStates.BarrellRoll or CameraStates.GlimletCube or CameraStates.GlimletSpikes;

    public void SetState(CameraStates state, CameraProxy? proxy = null)
    {
        if (PriorityLocked && (proxy.OrNull()?.PriorityLevel ?? int.MinValue) < (m_proxy.OrNull()?.PriorityLevel ?? int.MinValue))
        {
            return;
        }
        bool mayNotHaveLeft = m_proxy.OrNull() is not null && proxy.OrNull() is null;       // a rig of its own leads at once, and the state before it only in the next frame
        m_stateMachine.SetState(state, retriggerIfSame: mayNotHaveLeft);
        m_proxy = proxy;
        if (state == CameraStates.CustomCamera)
        {
            EnterCamera(proxy);
        }
    }

    /// <summary>Lets the rig that will lead in the next frame follow something.</summary>
    public void SetTarget(Transform target)
    {
        m_stateMachine.UpdateStateChanges(forceStateChange: true);
        RoutineUtils.OnNextFrame(() => CameraController.Instance.OrNull()?.MainProxy.OrNull()?.SetTarget(target));
    }

    protected override void Awake()
    {
        m_stateMachine = new StateMachine<CameraStates>(this);
        Instance = this;
    }

    protected override void Start()
    {
        if (m_initialCamera != null)
        {
            SetState(m_initialState, m_initialCamera);
        }
        else
        {
            m_stateMachine.SetState(CameraStates.Off);
        }
    }

    protected override void LateUpdate()
    {
        m_stateMachine.UpdateStateChanges(forceStateChange: true);
        if (CameraController.Instance is { } camera)
        {
            camera.CameraEnabled = GetState != CameraStates.Off;
        }
        m_stateMachine.Update(Time.Delta);
    }

    protected override void OnDestroy() => Instance = ReferenceEquals(Instance, this) ? null : Instance;

    private void Enter_Following() => EnterCamera(m_followCamera);

    private void Enter_Support() => EnterCamera(m_supportingAICamera);

    private void Enter_BarrellRoll() => EnterCamera(m_barrelRollCamera);

    private void Enter_GlimletCube() => EnterCamera(m_glimletCubeCamera);

    private void Enter_GlimletSpikes() => EnterCamera(m_glimletSpikesCamera);

    /// <summary>The finish rig stands still from here on, but the camera still reads it. It passes through what there was to drive into, so none of that is seen.</summary>
    private void Enter_Finished()
    {
        EnterCamera(m_proxy);
        ShowThingsOnRoad(false);
        m_proxy.OrNull()?.SceneObject.SetActive(false);
    }

    private void Exit_Finished()
    {
        ShowThingsOnRoad(true);
        m_proxy.OrNull()?.SceneObject.SetActive(true);
    }

    private static void ShowThingsOnRoad(bool shown)
    {
        if (CameraController.Instance.OrNull()?.MainCamera is { } camera)
        {
            int things = Layers.Mask("Powerup", "Placeables");
            camera.LayerMask = shown ? camera.LayerMask | things : camera.LayerMask & ~things;
        }
    }

    private void EnterCamera(CameraProxy? proxy)
    {
        if (proxy.OrNull() is { } rig)
        {
            CameraController.Instance!.setProxy(rig, FindTransition(rig));
        }
    }

    private CameraTransition? FindTransition(CameraProxy rig)
    {
        foreach (Component component in rig.SceneObject.Components)
        {
            if (component is CameraTransition transition && transition.IsValidForTransitionFrom(m_stateMachine.getPreviousState))
            {
                return transition;
            }
        }
        return null;
    }
}
