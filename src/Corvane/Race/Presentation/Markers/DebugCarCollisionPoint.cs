using Corvane.Race.Simulation;
using Corvane.Race.Track;
using static Corvane.Race.Track.TrackConstants;

namespace Corvane.Race.Presentation;

/// <summary>Marks for developers where a racer would touch the road's edge.</summary>
public sealed class DebugCarCollisionPoint : Component
{
    private readonly Direction m_side = Direction.Left;
    private readonly int m_targetCharacterSessionIndex;
    private readonly float m_yOffset = 1;
    private Character? m_targetCharacter;

    public void SetTargetCharacter(int characterSessionIndex)
    {
        m_targetCharacter = RaceScene.Racers.GetCharacterFromSessionIndex(characterSessionIndex);
        if (m_targetCharacter == null)
        {
            Destroy(SceneObject);
        }
    }

    /// <summary>At a racer it is that one's.</summary>
    protected override void Start() => SetTargetCharacter(GetComponentInParent<Character>().OrNull()?.CharacterSessionIndex ?? m_targetCharacterSessionIndex);

    protected override void Update()
    {
        if (m_targetCharacter.OrNull() is not { } racer || RaceScene.Road.GetLocationForCharacterIndex(racer.CharacterSessionIndex) is not { } location
            || RaceScene.Track.GetTrackPieceFromID(location.TrackPieceID) is not { } piece)
        {
            return;
        }
        SplinePosition nearest = piece.Spline.FindNearestPointOnSpline(racer.CurrentPosition);
        if (nearest.m_valid)
        {
            (Vector3 point, Quaternion road) = (nearest.m_position, Quaternion.Identity);
            nearest.GetTransform(ref point, ref road);
            Vector3 aside = ZKR_SplineUtilities.GetSplineToCollisionPoint(m_side, racer.CurrentPosition, racer.CurrentRotation, nearest, Vector3.Transform(Vector3.UnitX, road),
                DefaultVehicleHalfLength, DefaultVehicleHalfWidth);
            Transform.SetPositionAndRotation(point + aside + (Vector3.Transform(Vector3.UnitY, road) * m_yOffset), road);
        }
    }
}
