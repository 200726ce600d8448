using Corvane.Input.Steering;
using Corvane.Meta.Tutorial;

namespace Corvane.Race.Presentation;

/// <summary>Tells the tutorial, once, that the player has steered for a moment without letting go.</summary>
public sealed class SteeringListener : Component
{
    private readonly float m_minimumSteeringTime = 0.5f;
    private readonly string m_ftueAction = "";
    private readonly string m_enableSteeringAction = "";
    private ControlSystemManager? m_controlSystemManager;
    private float m_activeSteeringTime;
    private bool m_steeringActive;

    protected override void OnEnable()
    {
        FTUEManager.Instance!.OnFTUEAction += OnFTUEAction;
        if (ControlSystemManager.Instance is { } steering)
        {
            m_controlSystemManager = steering;
            steering.SteerHandlers += OnSteer;
            steering.SteerEndHandlers += OnSteerEnd;
        }
    }

    protected override void OnDisable()
    {
        FTUEManager.Instance?.OnFTUEAction -= OnFTUEAction;
        if (m_controlSystemManager.OrNull() is { } steering)
        {
            steering.SteerHandlers -= OnSteer;
            steering.SteerEndHandlers -= OnSteerEnd;
        }
        OnSteerEnd();
    }

    protected override void Update()
    {
        m_activeSteeringTime += m_steeringActive ? Time.UnscaledDelta : 0;
        if (m_activeSteeringTime > m_minimumSteeringTime)
        {
            FTUEManager.Instance!.FireFTUEAction(m_ftueAction);
            Destroy(SceneObject);
        }
    }

    /// <summary>Whatever the player steers with, and wherever to.</summary>
    private void OnSteer() => m_steeringActive = true;

    private void OnSteerEnd() => (m_steeringActive, m_activeSteeringTime) = (false, 0);

    private void OnFTUEAction(string action)
    {
        if (action == m_enableSteeringAction)
        {
            ControlSystemManager.Instance?.AllowSteering(true);
        }
    }
}
