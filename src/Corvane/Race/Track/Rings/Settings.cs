using Quillon.Files;

namespace Corvane.Race.Track;

/// <summary>What designers tune about rings.</summary>
public sealed class Settings : SingleDataAsset
{
    private static Settings? s_instance;

    private readonly float m_ringSpacing = 3.6f;
    private readonly float m_ringYOffset = 0.4f;
    private readonly float m_ringCircleRadius = 3;
    private readonly float m_ringCircleArcAngle = 90;
    private readonly float m_streakCullDistance = 200;
    private readonly float m_ringCullDistance = 160;

    /// <summary>For each type of ring, in their order.</summary>
    private readonly float[] m_ringScale = [1, 1, 1, 1];
    private readonly float[] m_animationSpeed = [360, 360, 360, 360];

    public static Settings Instance => s_instance = s_instance.OrNull() ?? Assets.Load<Settings>().OrNull() ?? new Settings();

    /// <summary>How far apart the rings of a file stand.</summary>
    public float Spacing => Math.Max(m_ringSpacing, 0.1f);

    /// <summary>How far above its place on the road a racer's path meets a ring.</summary>
    public float Offset => m_ringYOffset;

    /// <summary>Rings that a magnet draws in fly on a circle of this radius around the racer.</summary>
    public float CircleRadius => m_ringCircleRadius;

    public float CircleArcAngle => m_ringCircleArcAngle;

    /// <summary>Files of rings farther than this from the player rest.</summary>
    public float StreakCullDistance => m_streakCullDistance;

    /// <summary>Rings farther than this from the eye are not drawn.</summary>
    public float RingCullDistance => m_ringCullDistance;

    /// <summary>How large rings of a type are; 1 is as their model was made.</summary>
    public float Scale(Ring.Type type) => m_ringScale[(int)type];

    /// <summary>How fast rings of a type turn, in degrees a second.</summary>
    public float AnimationSpeed(Ring.Type type) => m_animationSpeed[(int)type];
}
