using Corvane.Race.Simulation;

namespace Corvane.Race.Track;

/// <summary>A ring on the road: taken by whoever drives through it, drawn in by magnets, and soon back.</summary>
public sealed class Ring
{
    private readonly Vector3 m_upMulOffset;
    private float m_timeMoving;
    private float m_attractionTimeReciprocal;
    private float m_timeCircling;
    private float m_circleTime;
    private float m_circleTimeReciprocal;
    private Vector3 m_position;
    private float m_scale = 1;

    public Ring(Type type, Vector3 position, Quaternion rotation)
    {
        (RingType, m_position, OriginalPosition, Rotation) = (type, position, position, rotation);
        m_upMulOffset = Vector3.Transform(Vector3.UnitY, rotation) * Settings.Instance.Offset;
    }

    public enum Type { Gold, Green, Pink, Blue }

    public Type RingType { get; }

    public Vector3 Position => m_position;

    public Vector3 OriginalPosition { get; }

    public Quaternion Rotation { get; }

    /// <summary>The size in which the ring is drawn, from 0 to 1.</summary>
    public float Scale => m_scale;

    /// <summary>Whether the ring can be taken and is seen.</summary>
    public bool Active { get; private set; } = true;

    /// <summary>Seconds until the ring is whole again.</summary>
    public float RespawnTimer { get; set; }

    /// <summary>The racer whose magnet draws the ring in, or null.</summary>
    public CharacterBase? MagnetTarget { get; private set; }

    public bool Magnetised => MagnetTarget != null;

    /// <summary>Depth in the picture, by which rings are sorted.</summary>
    public float SortingZValue { get; set; }

    /// <summary>Takes the ring when a racer's way in this frame leads through it.</summary>
    public bool CheckCollection(Vector3 currentPosition, Vector3 previousPosition, float collectionRadius, float teleportCheckRange)
    {
        if (!Active)
        {
            return false;
        }
        Vector3 current = currentPosition + m_upMulOffset, previous = previousPosition + m_upMulOffset;
        float away = Vector3.DistanceSquared(current, m_position), radius = collectionRadius * collectionRadius;
        Vector3 way = current - previous;
        bool passed = away < teleportCheckRange * teleportCheckRange && away > radius && way.LengthSquared() > 0
            && Vector3.Dot(m_position - previous, m_position - current) < 0;
        if (passed ? Vector3.Cross(way, m_position - previous).LengthSquared() / way.LengthSquared() >= radius : away > radius)
        {
            return false;
        }
        (Active, m_scale) = (false, 0);
        return true;
    }

    /// <summary>Lets the ring grow back; false while it is hidden.</summary>
    public bool UpdateRespawn(float respawnTime)
    {
        if (RespawnTimer <= 0)
        {
            return true;
        }
        RespawnTimer -= Time.Delta;
        if (RespawnTimer > respawnTime)
        {
            m_scale = 0;
            return false;
        }
        m_scale = 1 - Maths.Clamp01(RespawnTimer / respawnTime);
        Active = m_scale > 0.5f;
        return true;
    }

    /// <summary>Sends the ring flying to a racer, around which it then circles.</summary>
    public void Magnetize(CharacterBase target, float attractionTime, float circleTime)
    {
        (MagnetTarget, m_timeMoving, m_timeCircling, m_circleTime) = (target, 0, 0, circleTime);
        (m_attractionTimeReciprocal, m_circleTimeReciprocal) = (1 / Math.Max(attractionTime, 1e-3f), 1 / Math.Max(circleTime, 1e-3f));
    }

    /// <summary>Moves a ring on that a magnet draws in; false when it has arrived.</summary>
    public bool UpdateMagnetism()
    {
        float moved = m_timeMoving * m_attractionTimeReciprocal;
        Settings settings = Settings.Instance;
        MagnetTarget!.UpdateMagnetToCharacter(ref m_position, ref m_scale, moved, m_timeCircling * m_circleTimeReciprocal,
            settings.Offset, settings.CircleRadius, settings.CircleArcAngle, OriginalPosition);
        if (moved < 1)
        {
            m_timeMoving += Time.Delta;
            return true;
        }
        m_timeCircling += Time.Delta;
        return m_timeCircling < m_circleTime;
    }

    /// <summary>Moves a ring that flies through the air.</summary>
    public void Fly(Vector3 way) => m_position += way;

    /// <summary>Puts the ring back to its place, where it grows again after a while.</summary>
    public void Demagnetize(float respawnDelay)
    {
        (MagnetTarget, m_position) = (null, OriginalPosition);
        RespawnTimer += respawnDelay;
    }
}
