using Corvane.Race.Net;

namespace Corvane.Race.Track;

/// <summary>Moves its object across the road and back, by the race clock: it is at the same place on every device.</summary>
[ExecutionOrder(FrameOrder.MovingObstacles)]
public sealed class RoadCrosser : Component
{
    private readonly Transform? m_drum;
    private readonly float m_drumRadius = 1;
    private Vector3 m_from;
    private Vector3 m_to;
    private float m_seconds;

    /// <summary>Sets both ends of the way, and the seconds for there and back.</summary>
    public void Cross(Vector3 from, Vector3 to, float seconds) => (m_from, m_to, m_seconds) = (from, to, seconds);

    protected override void Update()
    {
        if (m_seconds <= 0)
        {
            return;
        }
        double share = TimeUtils.MillisecondsToSeconds(RaceScene.Session.FixedServerTimeMilliseconds) % m_seconds / m_seconds;
        float along = 0.5f - (0.5f * MathF.Cos((float)(share * Math.Tau)));
        Transform.Position = Vector3.Lerp(m_from, m_to, along);
        if (m_drum.OrNull() is { } drum)
        {
            float rolled = Vector3.Distance(m_from, m_to) * along;
            drum.LocalRotation = Maths.AngleAxis(rolled / m_drumRadius / Maths.DegreesToRadians, Vector3.UnitX);
        }
    }
}
