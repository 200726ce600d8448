/*
 * Drops a weapon from its owner's place towards the road along a curve of distance over time.
 * Enter_Tracking fixes the start, the direction and the distance to the ground once;
 * Update_Tracking then sets the position from these and the time since the trigger, until the
 * weapon has landed or the curve has run out. A curve without keys switches the fall off in both
 * methods.
 */
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>Falls onto the road where its owner was, and lies there. Over a gap it is lost.</summary>
public sealed class WeaponPlaceable : Weapon
{
    /// <summary>Metres fallen after so many seconds; without keys it stays where it was released.</summary>
    private readonly AnimationCurve m_fallingCurve = AnimationCurve.Linear(0, 0, 1, 1);
    private Vector3 m_spawnPosition;
    private Vector3 m_fallDirection;
    private float m_groundDistance;
    private bool m_groundReached;

    public override TrackObjectTypes TrackObjectType => TrackObjectTypes.WeaponPlaceable;

    public override string LayerName => "WeaponStatic";

    public override int DurationMS => (int)(Owner.Params.PowerupPlaceableLifetimeDurationInMS * DurationModifier);

    public override float GetVelocity() => 0;

    protected override void Enter_Tracking()
    {
        TrackObjectLocation location = LocateAtOwner();
        location.Set(location.TrackChunkID, location.TrackPieceID, location.SplineDistance, location.RibbonOffset, location.Position, location.Rotation, this);
        base.Enter_Tracking();
        if (m_fallingCurve.Keys.Count == 0)
        {
            return;
        }
        SplinePosition place = RaceScene.Track.GetTrackPieceFromID(location.TrackPieceID)!.Spline.GetPositionOnSplineWithDistance(location.SplineDistance);
        bool isOverJump = Owner.TrackMovementController.TrackType == KnotTrackType.Jump;
        (m_spawnPosition, m_fallDirection, m_groundReached) = (Transform.Position, -Transform.Up, false);
        // The gap to the road is measured along the fall: a start 0.5 above the spline gives 0.5.
        // Over a jump the curve's last value is used, so a rising curve gets there only at its
        // last key, where the weapon is dispersed.
        m_groundDistance = isOverJump ? m_fallingCurve.Keys[^1].Value : Vector3.Dot(place.m_position - m_spawnPosition, m_fallDirection);
    }

    protected override void Update_Tracking(float dt)
    {
        base.Update_Tracking(dt);
        if (m_groundReached || m_fallingCurve.Keys.Count == 0)
        {
            return;
        }
        float time = TimeUtils.DeltaMillisecondsToSeconds(RaceTimeMs - TriggerTimeMs), fallen = m_fallingCurve.Evaluate(time);
        // Checked before landing, so a fall that has not met the ground by the last key ends here.
        // With the linear curve from 0 to 1, ground at 0.5 is reached after 0.5 seconds, ground at
        // 1.2 never.
        if (time >= m_fallingCurve.Keys[^1].Time)
        {
            ForceDisperse();
        }
        else if (fallen >= m_groundDistance)
        {
            (m_groundReached, fallen) = (true, m_groundDistance);
        }
        Transform.Position = m_spawnPosition + (m_fallDirection * fallen);
    }
}
