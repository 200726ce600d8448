namespace Corvane.Race.Presentation;

/// <summary>How a transition moves, turns and widens the view, each with a curve and a time.</summary>
public class CameraTransitionData
{
    public AnimationCurve? m_movementSmoothing;
    public float m_movementTime = 1;
    public AnimationCurve? m_rotationSmoothing;
    public float m_rotationTime = 1;
    public AnimationCurve? m_fovSmoothing;
    public float m_fovTime = 1;
}
