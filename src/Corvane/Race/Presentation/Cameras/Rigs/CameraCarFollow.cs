using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Corvane.Ui.Kit;

namespace Corvane.Race.Presentation;

/// <summary>Holds a place behind and above a racer, smoothed in the racer's own space, and looks at a point ahead.</summary>
public class CameraCarFollow : CameraProxy
{
    /// <summary>Farther away than this the camera jumps to its place instead of flying there.</summary>
    private const float LongestWay = 5;

    private float m_latitudinalRotationAngle;
    private float m_longditudinalRotationAngle;
    private float m_distanceFromTarget = 10;
    private float m_xAxisSmoothing = 0.2f;
    private float m_yAxisSmoothing;
    private Vector3 m_positionOffset;
    private Vector3 m_lookAheadOffset;
    private bool m_lookAheadOnSpline;
    private float m_rotationSmoothingMutiplier = 0.1f;
    private Vector3 m_movementSmoothing;
    private float m_rollMultiplier;
    private float m_sideMovemmentOnRollFactor;

    /// <summary>Rigs whose weights tell how much of each is in this one.</summary>
    private readonly CameraCarFollow[] m_dependencies = [];
    private readonly ConditionalWeight? m_weight;
    private readonly bool m_invertWeight;
    private Vector3 m_positionSmoothingVec;
    private float m_rollAngle;
    private bool m_reset;

    protected float LatitudinalRotationAngle
    {
        get => m_latitudinalRotationAngle;
        set => m_latitudinalRotationAngle = value;
    }

    /// <summary>How much of this rig is in those that depend on it.</summary>
    public float Weight => m_weight.OrNull()?.GetWeight() is not { } weight ? 1 : m_invertWeight ? 1 - weight : weight;

    public override void SetTarget(Transform target)
    {
        base.SetTarget(target);
        Array.ForEach(m_dependencies, rig => rig.SetTarget(target));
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
        if (m_dependencies.Length > 0)
        {
            Blend();
        }
        Character racer = TargetCharacter!;
        m_rollAngle = RollOf(racer.Transform) * (1 - m_rollMultiplier);
        Vector3 lookAt = LookAtPoint(racer), place = FollowPosition(racer), smooth = SmoothPosition(racer.Transform, place);
        float calm = racer.GetImpactSmoothFraction();
        Vector3 up = Maths.Lerp(Vector3.UnitY, racer.Transform.Up, m_rollMultiplier);
        Quaternion target = Maths.LookRotation(Maths.Normalise(lookAt - ((calm * smooth) + ((1 - calm) * place))), up);
        Transform.SetPositionAndRotation(smooth, m_reset ? target : Quaternion.Slerp(Transform.Rotation, target, 1 - m_rotationSmoothingMutiplier));
        m_reset = false;
    }

    public override void OnReset() => m_reset = true;

    /// <summary>Takes over so much of each rig as its weight says; the heaviest one says where to look.</summary>
    private void Blend()
    {
        setFieldOfView(Sum(static rig => rig.getFieldOfView));
        m_latitudinalRotationAngle = Sum(static rig => rig.m_latitudinalRotationAngle);
        m_longditudinalRotationAngle = Sum(static rig => rig.m_longditudinalRotationAngle);
        m_distanceFromTarget = Sum(static rig => rig.m_distanceFromTarget);
        m_xAxisSmoothing = Sum(static rig => rig.m_xAxisSmoothing);
        m_yAxisSmoothing = Sum(static rig => rig.m_yAxisSmoothing);
        m_rotationSmoothingMutiplier = Sum(static rig => rig.m_rotationSmoothingMutiplier);
        m_rollMultiplier = Sum(static rig => rig.m_rollMultiplier);
        m_sideMovemmentOnRollFactor = Sum(static rig => rig.m_sideMovemmentOnRollFactor);
        (m_positionOffset, m_lookAheadOffset, m_movementSmoothing) = (default, default, default);
        CameraCarFollow heaviest = m_dependencies[0];
        foreach (CameraCarFollow rig in m_dependencies)
        {
            m_positionOffset += rig.m_positionOffset * rig.Weight;
            m_lookAheadOffset += rig.m_lookAheadOffset * rig.Weight;
            m_movementSmoothing += rig.m_movementSmoothing * rig.Weight;
            heaviest = rig.Weight > heaviest.Weight ? rig : heaviest;
        }
        m_lookAheadOnSpline = heaviest.m_lookAheadOnSpline;
    }

    private float Sum(Func<CameraCarFollow, float> value)
    {
        float sum = 0;
        foreach (CameraCarFollow rig in m_dependencies)
        {
            sum += value(rig) * rig.Weight;
        }
        return sum;
    }

    private static float RollOf(Transform racer)
    {
        Vector3 forward = racer.Forward;
        return Vector3.UnitY.SignedVectorAngle(Maths.ProjectOnPlane(racer.Up, forward.XZ()), forward);
    }

    private Vector3 LookAtPoint(Character racer)
    {
        if (m_lookAheadOnSpline && racer.TrackMovementController is { CurrentTrackPiece: { } piece } movement)
        {
            (Vector3 place, Quaternion rotation) = (racer.CurrentPosition, racer.CurrentRotation);
            ZKR_SplineUtilities.AdvanceDistanceAlongSpline(ref piece, movement.SplineDistance, m_lookAheadOffset.Z).GetTransform(ref place, ref rotation);
            Vector3 aside = Vector3.Transform(Vector3.UnitX, rotation) * movement.RibbonOffset;
            return place + aside + Vector3.Transform(m_lookAheadOffset with { Z = 0 }, racer.Transform.Rotation);
        }
        return racer.CurrentPosition + Vector3.Transform(m_lookAheadOffset, racer.Transform.Rotation);
    }

    private Vector3 FollowPosition(Character racer)
    {
        Quaternion turn = Maths.AngleAxis(m_latitudinalRotationAngle, Vector3.UnitY) * Maths.AngleAxis(m_longditudinalRotationAngle, Vector3.UnitX);
        Vector3 way = Vector3.Transform(Vector3.Transform(Vector3.UnitZ, turn), racer.Transform.Rotation);
        return racer.CurrentPosition + (way * m_distanceFromTarget) + (racer.Transform.Right * (m_sideMovemmentOnRollFactor * m_rollAngle))
            + Vector3.Transform(m_positionOffset, racer.CurrentRotation);
    }

    private Vector3 SmoothPosition(Transform racer, Vector3 place)
    {
        Vector3 target = racer.InverseTransformPoint(place), current = racer.InverseTransformPoint(Transform.Position);
        Vector3 times = Vector3.Abs(Vector3.Transform(new Vector3(m_xAxisSmoothing, m_yAxisSmoothing, m_movementSmoothing.Z), Maths.AngleAxis(m_rollAngle, Vector3.UnitZ)));
        if (m_reset && Vector3.DistanceSquared(current, target) > LongestWay * LongestWay)
        {
            m_positionSmoothingVec = default;
            return place;
        }
        if (Time.Delta == 0)
        {
            return Transform.Position;
        }
        return racer.TransformPoint(current.SmoothDampIndependentAxis(target, ref m_positionSmoothingVec, times));
    }
}
