namespace Corvane.Race.Track;

/// <summary>The start of a straight piece, with what a search for the nearest point needs.</summary>
public readonly struct SegmentPoint
{
    /// <summary>The end of the last piece.</summary>
    public SegmentPoint(Vector3 position) => Position = position;

    public SegmentPoint(Vector3 position, Vector3 next)
    {
        Position = position;
        Direction = Maths.Normalise(next - position);
        StartDotDirection = Vector3.Dot(position, Direction);
        Length = (next - position).Length();
        EndDotDirection = StartDotDirection + Length;
    }

    public Vector3 Position { get; }

    public Vector3 Direction { get; }

    public float StartDotDirection { get; }

    public float EndDotDirection { get; }

    public float Length { get; }

    public float LengthInverse => 1 / Length;
}
