using Corvane.Ui.Framework;

namespace Corvane.Race.Presentation;

/// <summary>A marker over the picture made of several pictures. It comes, changes over to another target and goes, each in its own way.</summary>
public sealed class ViewTargetCompositeIndicator : ViewTarget
{
    private readonly Transform m_container = null!;
    private readonly AnimatedElement[] m_elements = [];
    private StateMachine<State> m_stateMachine = null!;
    private Action? m_onExitOutCallback;
    private float m_stateTimer;
    private bool m_isActive;
    private bool m_newTargetAssigned;
    private bool m_returnsAfterPause;
    private bool m_permanentlyDisconnected;

    public enum State { Idle, In, Switch, Loop, Out }

    protected override bool ProjectToScreenSpace => true;

    protected override Vector3 TargetPosition
    {
        set => m_container.Position = value with { Z = 0 };
    }

    protected override Vector3 TargetScale { get; set; } = Vector3.One;

    protected override Colour TargetColour { get; set; } = Colour.White;

    public override void SetTargetTransform(Transform? target)
    {
        m_newTargetAssigned |= target != null && !ReferenceEquals(target, TargetTransform);
        base.SetTargetTransform(target);
    }

    /// <summary>Lets the marker come, or go and be switched off then.</summary>
    public override void SetActive(bool active)
    {
        if (m_permanentlyDisconnected)
        {
            return;
        }
        m_isActive = active;
        m_onExitOutCallback = active ? null : () => SceneObject.SetActive(false);
        if (active)
        {
            SceneObject.SetActive(true);
        }
        m_stateMachine.SetState(active ? State.In : State.Out);
    }

    protected override void Awake()
    {
        m_stateMachine = new StateMachine<State>(this);
        m_stateMachine.SetState(State.Idle);
        m_isActive = SceneObject.ActiveSelf;
        m_container.SceneObject.SetActive(false);
        foreach (string name in (string[])["OnGamePause", "OnGameUnpause", "OnDisconnectWithNoReconnectIntent"])
        {
            QXEventDispatch.RegisterInterest(name, this);
        }
    }

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    protected override void Update()
    {
        m_stateMachine.UpdateStateChanges();
        m_stateMachine.Update();
    }

    protected override void ShowTarget(bool isShown)
    {
        isShown &= m_isActive;
        State state = m_stateMachine.getState;
        if (isShown && state is State.Idle or State.Out)
        {
            m_stateMachine.SetState(State.In);
        }
        else if (state == State.Loop && (!isShown || m_newTargetAssigned))
        {
            m_stateMachine.SetState(isShown ? State.Switch : State.Out);
        }
        m_newTargetAssigned = false;
    }

    private void Enter_In()
    {
        m_container.SceneObject.SetActive(true);
        Begin();
    }

    private void Enter_Switch() => Begin();

    private void Enter_Loop() => Begin();

    private void Enter_Out() => Begin();

    private void Update_In(float dt) => Advance(State.Loop, dt);

    private void Update_Switch(float dt) => Advance(State.Loop, dt);

    private void Update_Loop(float dt) => Advance(State.Loop, dt);

    private void Update_Out(float dt) => Advance(State.Idle, dt);

    private void Exit_Out()
    {
        if (m_stateMachine.GetPendingState == State.Idle)
        {
            m_container.SceneObject.SetActive(false);
            m_onExitOutCallback?.Invoke();
        }
        m_onExitOutCallback = null;
    }

    private void Begin()
    {
        m_stateTimer = 0;
        ShowElements();
    }

    private void Advance(State next, float dt)
    {
        m_stateTimer += dt;
        if (ShowElements())
        {
            m_stateMachine.SetState(next);
        }
    }

    /// <summary>True once all are at the end of their way.</summary>
    private bool ShowElements()
    {
        bool isOver = true;
        foreach (AnimatedElement element in m_elements)
        {
            isOver &= element.Show(m_stateMachine.getState, m_stateTimer, TargetScale, TargetColour);
        }
        return isOver;
    }

    /// <summary>Comes again when the window is left in a pause.</summary>
    private void Event_OnGamePause()
    {
        m_returnsAfterPause |= m_isActive;
        SetActive(false);
    }

    private void Event_OnGameUnpause()
    {
        if (m_returnsAfterPause)
        {
            m_returnsAfterPause = false;
            SetActive(true);
        }
    }

    private void Event_OnDisconnectWithNoReconnectIntent()
    {
        SetActive(false);
        m_permanentlyDisconnected = true;
    }
}
