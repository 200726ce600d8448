using Corvane.Input.Steering;
using Corvane.Meta.Tutorial;

namespace Corvane.Race.Presentation;

/// <summary>Tells the tutorial, once, that the player has steered for a moment without letting go.</summary>
public sealed class SteeringListener : Component
{
    /// <summary>Whoever only holds the wheel drives straight on, or nearly.</summary>
    private const float LeastTurn = 0.1f;

    private readonly float m_minimumSteeringTime = 0.5f;
    private readonly string m_ftueAction = "";
    private readonly string m_enableSteeringAction = "";
    private float m_activeSteeringTime;

    protected override void OnEnable() => FTUEManager.Instance!.OnFTUEAction += OnFTUEAction;

    protected override void OnDisable() => FTUEManager.Instance?.OnFTUEAction -= OnFTUEAction;

    protected override void Update()
    {
        bool isSteering = ControlSystemManager.Instance is { SteeringAmount: < -LeastTurn or > LeastTurn };
        m_activeSteeringTime = isSteering ? m_activeSteeringTime + Time.UnscaledDelta : 0;
        if (m_activeSteeringTime > m_minimumSteeringTime)
        {
            FTUEManager.Instance!.FireFTUEAction(m_ftueAction);
            Destroy(SceneObject);
        }
    }

    private void OnFTUEAction(string action)
    {
        if (action == m_enableSteeringAction)
        {
            ControlSystemManager.Instance?.AllowSteering(true);
        }
    }
}
