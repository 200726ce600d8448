using Corvane.Data;
using Corvane.Race.Simulation;

namespace Corvane.Race.Presentation;

/// <summary>Blends a rig for slow driving and one for fast driving by the racer's speed.</summary>
public sealed class CameraFollowController : CameraProxy
{
    private readonly CameraProxy m_followCameraSlow = null!;
    private readonly CameraProxy m_followCameraFast = null!;
    private readonly AnimationCurve m_slowToFastLerpCurve = AnimationCurve.EaseInOut(0, 0, 1, 1);
    private readonly float m_speedCameraSmoothTime = 0.05f;
    private float m_currentLerpValue;
    private float m_currentLerpVelocity;

    public override void SetTarget(Transform target)
    {
        base.SetTarget(target);
        m_followCameraSlow.SetTarget(target);
        m_followCameraFast.SetTarget(target);
    }

    public override void OnReset()
    {
        m_followCameraSlow.OnReset();
        m_followCameraFast.OnReset();
    }

    public override void UpdateTransform(float deltaTime)
    {
        if (!IsAlive(TargetCharacter))
        {
            if (RaceScene.Player is not { } player)
            {
                return;
            }
            SetTarget(player.Transform);
        }
        m_followCameraSlow.UpdateTransform(deltaTime);
        m_followCameraFast.UpdateTransform(deltaTime);
        float fullSpeed = GameDefinitionsLoader.RaceSettings.Settings.CameraTransitionAtCharacterSpeed;
        m_currentLerpValue = Maths.SmoothDamp(m_currentLerpValue, TargetCharacter!.CurrentSpeed / Math.Max(fullSpeed, 1), ref m_currentLerpVelocity, m_speedCameraSmoothTime * deltaTime);
        float share = Maths.Clamp01(m_slowToFastLerpCurve.Evaluate(m_currentLerpValue));
        LightweightTransform.Lerp(new LightweightTransform(m_followCameraSlow.Transform), new LightweightTransform(m_followCameraFast.Transform), share).ApplyTo(Transform);
        setFieldOfView(Maths.Lerp(m_followCameraSlow.getFieldOfView, m_followCameraFast.getFieldOfView, share));
    }
}
