/*
 * Holds two rigs, moves both and places itself between them by the strength of the boosts. Target
 * and reset go on to both, so that they follow the same racer when they are blended, while boosts
 * go to the envelope processor. CameraController calls UpdateTransform and then reads the
 * transform and the angle left here.
 */
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Leads from the usual rig into a boosted one, as far as boosts push.</summary>
public sealed class CameraBoostedController : CameraProxy
{
    private readonly CameraProxy m_standardCamera = null!;
    private readonly CameraProxy m_boostedCamera = null!;
    private readonly BoostEnvelopeProcessor m_boostEnvelopeProcessor = null!;

    public override void SetTarget(Transform target)
    {
        base.SetTarget(target);
        m_standardCamera.SetTarget(target);
        m_boostedCamera.SetTarget(target);
    }

    public override Action? AddBoostEffect(BoostCameraTypes type) => m_boostEnvelopeProcessor.AddBoostEffect(type);

    public override float GetBoostEffectStrength() => m_boostEnvelopeProcessor.Velocity;

    public override void OnReset()
    {
        m_standardCamera.OnReset();
        m_boostedCamera.OnReset();
    }

    public override void UpdateTransform(float deltaTime)
    {
        // A target that is missing or gone is replaced by the player; without a player the rig
        // keeps its last pose.
        if (!IsAlive(TargetCharacter))
        {
            if (RaceScene.Player is not { } player)
            {
                return;
            }
            SetTarget(player.Transform);
        }
        m_standardCamera.UpdateTransform(deltaTime);
        m_boostedCamera.UpdateTransform(deltaTime);
        // Other racers show the standard rig alone. At strength 0.5, angles of 60 and 80 give 70.
        float strength = TargetCharacter!.IsFriendlyDominant ? m_boostEnvelopeProcessor.Velocity : 0;
        LightweightTransform.Lerp(new LightweightTransform(m_standardCamera.Transform), new LightweightTransform(m_boostedCamera.Transform), strength).ApplyTo(Transform);
        setFieldOfView(Maths.Lerp(m_standardCamera.getFieldOfView, m_boostedCamera.getFieldOfView, strength));
    }
}
