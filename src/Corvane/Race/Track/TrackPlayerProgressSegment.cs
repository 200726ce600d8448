namespace Corvane.Race.Track;

/// <summary>One chunk of the track as a straight line, on which a place is found by a single product.</summary>
/// <param name="identifier">The chunk's number.</param>
/// <param name="distanceFromEnd">Metres from the start of the chunk to the finish line.</param>
/// <param name="from">The start of the chunk.</param>
/// <param name="to">Its end.</param>
/// <param name="multiplier">Metres of road for each metre of the line.</param>
public sealed class TrackPlayerProgressSegment(int identifier, float distanceFromEnd, Vector3 from, Vector3 to, float multiplier)
{
    private readonly float m_startProjectedOntoDirection = Vector3.Dot(from, Maths.Normalise(to - from));

    public int Identifier => identifier;

    public Vector3 Direction { get; } = Maths.Normalise(to - from);

    /// <summary>Metres of road from a place beside the line to the finish line.</summary>
    public float GetDistanceFromEnd(Vector3 position) => distanceFromEnd - ((Vector3.Dot(position, Direction) - m_startProjectedOntoDirection) * multiplier);
}
