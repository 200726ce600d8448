namespace Corvane.Race.Ai;

/// <summary>Lets each computer driver decide a few times a second, and spreads the decisions of many over the frames between.</summary>
public sealed class AIScheduleManager : Component, ISystem
{
    private readonly int m_aiUpdatesPerSecond = 10;
    private readonly bool m_disableScheduling = false;
    private readonly Queue<UpdateSchedule> m_pendingUpdates = new();
    private readonly Dictionary<Component, double> m_timeTable = [];
    private double m_frameTimeSeconds = -1;
    private int m_framesPerUpdate;
    private int m_doneThisFrame;

    /// <summary>Seconds from one decision of a driver to the next.</summary>
    public float TickSeconds => 1f / m_aiUpdatesPerSecond;

    /// <summary>Asks for a decision, as drivers do in every frame. It is accepted once a tick, and made now or a few frames later.</summary>
    public void ScheduleUpdate(Component owner, Behaviour_Base behaviour, AIMemory memory, Action preUpdate, Action postUpdate)
    {
        if (m_disableScheduling || m_timeTable.GetValueOrDefault(owner) <= Time.Now)
        {
            m_pendingUpdates.Enqueue(new UpdateSchedule(owner, behaviour, memory, preUpdate, postUpdate));
            ProcessDueBehaviours();
            m_timeTable[owner] = Time.Now + TickSeconds;
        }
    }

    /// <summary>Makes this frame's share of the decisions.</summary>
    public void ProcessDueBehaviours()
    {
        if (Time.Delta <= 0)
        {
            return;
        }
        if (m_frameTimeSeconds != Time.Now)
        {
            (m_frameTimeSeconds, m_doneThisFrame, m_framesPerUpdate) = (Time.Now, 0, (int)(TickSeconds / Time.Delta));
        }
        int wanted = m_doneThisFrame + m_pendingUpdates.Count;
        int share = m_framesPerUpdate == 0 || m_disableScheduling ? wanted : (wanted + m_framesPerUpdate - 1) / m_framesPerUpdate;
        while (m_doneThisFrame < share)
        {
            m_doneThisFrame++;
            UpdateSchedule due = m_pendingUpdates.Dequeue();
            if (IsAlive(due.Owner))
            {
                due.PreUpdate();
                due.Behaviour.Update(due.Memory, TickSeconds);
                due.PostUpdate();
            }
        }
    }

    protected override void Awake() => ProcessManager.RegisterSystem(this, canReplace: true);

    protected override void Update() => ProcessDueBehaviours();

    protected override void OnDestroy() => ProcessManager.UnregisterSystem(this);

    private readonly record struct UpdateSchedule(Component Owner, Behaviour_Base Behaviour, AIMemory Memory, Action PreUpdate, Action PostUpdate);
}
