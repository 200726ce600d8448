namespace Corvane.Race.Presentation;

/// <summary>A rig that takes the picture when it is told to. By itself it stays where its scene puts it.</summary>
public class CameraCustom : CameraProxy
{
    private readonly bool m_activateOnStart;
    private readonly PriorityLockAction m_priorityLockAction;

    /// <summary>What happens to the lock that keeps lesser rigs away.</summary>
    public enum PriorityLockAction { None, Enable, Disable }

    public override void UpdateTransform(float deltaTime)
    {
    }

    /// <summary>Lets the race be seen from here.</summary>
    public void Activate()
    {
        CameraStateMachine cameras = CameraStateMachine.Instance!;
        cameras.PriorityLocked &= m_priorityLockAction != PriorityLockAction.Disable;
        cameras.SetState(CameraStates.CustomCamera, this);
        cameras.PriorityLocked |= m_priorityLockAction == PriorityLockAction.Enable;
    }

    protected override void Start()
    {
        if (m_activateOnStart)
        {
            Activate();
        }
    }
}
