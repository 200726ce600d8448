/*
 * Holds a pose apart from the engine's Transform, so that it can be blended or stepped before
 * ApplyTo writes it back. Scale is not carried. Lerp returns a new value, while SmoothTowards
 * changes the instance it is called on.
 */
namespace Quillon;

/// <summary>A position and an orientation, carried by value.</summary>
public struct LightweightTransform(Vector3 pos, Quaternion rot)
{
    /// <summary>
    /// Both parts come from the same space, but the value does not record which.
    /// </summary>
    public LightweightTransform(Transform fromTransform, bool useWorld = true)
        : this(useWorld ? fromTransform.Position : fromTransform.LocalPosition, useWorld ? fromTransform.Rotation : fromTransform.LocalRotation)
    {
    }

    public Vector3 Location { get; set; } = pos;

    public Quaternion Orientation { get; set; } = rot;

    public readonly Vector3 Forwards => Vector3.Transform(Vector3.UnitZ, Orientation);

    public readonly Vector3 Right => Vector3.Transform(Vector3.UnitX, Orientation);

    public readonly Vector3 Up => Vector3.Transform(Vector3.UnitY, Orientation);

    public static LightweightTransform Lerp(LightweightTransform from, LightweightTransform to, float factor)
    {
        factor = Engine.Maths.Clamp01(factor);
        return new LightweightTransform(Vector3.Lerp(from.Location, to.Location, factor), Quaternion.Lerp(from.Orientation, to.Orientation, factor));
    }

    /// <summary>Moves towards a target by at most a distance and an angle; an angle of 0 or less leaves the orientation.</summary>
    public void SmoothTowards(LightweightTransform target, float maxPositionBlend, float maxRotation, bool snapRotation)
    {
        Vector3 way = target.Location - Location;
        float length = way.Length();
        // A zero length is caught first, as dividing by it would give NaN. With 10 to go, a limit
        // of 3 moves 3 and a limit of 12 lands exactly on the target; a negative limit moves away
        // from it.
        Location = length == 0 || (maxPositionBlend >= 0 && length <= maxPositionBlend) ? target.Location : Location + (way / length * maxPositionBlend);
        if (snapRotation)
        {
            Orientation = target.Orientation;
        }
        else if (maxRotation > 0)
        {
            Orientation = Engine.Maths.RotateTowards(Orientation, target.Orientation, maxRotation);
        }
    }

    public readonly void ApplyTo(Transform transform) => transform.SetPositionAndRotation(Location, Orientation);
}
