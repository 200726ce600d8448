namespace Corvane.Race.Track;

/// <summary>A place on a road with its directions.</summary>
public readonly record struct RoadFrame(Vector3 Position, Vector3 Forward, Vector3 Up)
{
    public Vector3 Right => Vector3.Normalize(Vector3.Cross(Up, Forward));

    public Quaternion Rotation => Maths.LookRotation(Forward, Up);
}
