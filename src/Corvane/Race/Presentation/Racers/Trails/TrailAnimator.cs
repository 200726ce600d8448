namespace Corvane.Race.Presentation;

/// <summary>Lets the colours of a trail begin, go round and end.</summary>
public sealed class TrailAnimator : Component
{
    private readonly Renderer m_trailRenderer = null!;
    private readonly ColorProperty[] m_colorProperties = [];
    private StateMachine<State> m_stateMachine = null!;
    private float m_stateTimer;

    public enum State { Idle, In, Loop, Out }

    public void PlayIn() => m_stateMachine.SetState(State.In);

    public void PlayOut() => m_stateMachine.SetState(State.Out);

    protected override void Awake()
    {
        foreach (ColorProperty property in m_colorProperties)
        {
            property.StartValue = m_trailRenderer.Material.GetColour(property.PropertyName);
        }
        m_stateMachine = new StateMachine<State>(this);
        m_stateMachine.SetState(State.Idle);
    }

    protected override void LateUpdate()
    {
        m_stateMachine.UpdateStateChanges();
        m_stateMachine.Update();
    }

    private void Enter_Idle()
    {
        foreach (ColorProperty property in m_colorProperties)
        {
            m_trailRenderer.Material.SetColour(property.PropertyName, property.StartValue);
        }
    }

    private void Enter_In() => Begin(State.In);

    private void Enter_Loop() => Begin(State.Loop);

    private void Enter_Out() => Begin(State.Out);

    private void Update_In(float dt) => Advance(State.In, State.Loop, dt);

    private void Update_Loop(float dt) => Advance(State.Loop, State.Out, dt);

    private void Update_Out(float dt) => Advance(State.Out, State.Idle, dt);

    private void Begin(State state)
    {
        m_stateTimer = 0;
        UpdateAnimation(state);
    }

    private void Advance(State state, State next, float dt)
    {
        m_stateTimer += dt;
        if (UpdateAnimation(state))
        {
            m_stateMachine.SetState(next);
        }
    }

    /// <summary>Sets all colours as they are now; true when none has still to change. What goes round never ends.</summary>
    private bool UpdateAnimation(State state)
    {
        bool isOver = true;
        foreach (ColorProperty property in m_colorProperties)
        {
            ColorParams colours = state switch { State.In => property.InParams, State.Loop => property.LoopParams, _ => property.OutParams };
            float time = state == State.Loop && colours.Duration > 0 ? m_stateTimer % colours.Duration : m_stateTimer;
            float progress = colours.Duration > 0 ? time / colours.Duration : 1;
            m_trailRenderer.Material.SetColour(property.PropertyName, colours.Color.Evaluate(Maths.Clamp01(progress)));
            isOver &= state != State.Loop && progress >= 1;
        }
        return isOver;
    }

    /// <summary>A colour of the trail's material, and its way through the three phases.</summary>
    public sealed class ColorProperty
    {
        public string PropertyName { get; set; } = "";

        public ColorParams InParams { get; set; } = new();

        public ColorParams LoopParams { get; set; } = new();

        public ColorParams OutParams { get; set; } = new();

        internal Colour StartValue { get; set; }
    }

    public sealed class ColorParams
    {
        public Gradient Color { get; set; } = new();

        /// <summary>Seconds.</summary>
        public float Duration { get; set; }
    }
}
