namespace Quillon;

/// <summary>Levels of speed, one after the other. Each lasts for an amount of progress, the last one for ever.</summary>
public sealed class SpeedDescriptor : Component
{
    private const float Speed = 30;

    private readonly SpeedHolder[] m_speeds = [];
    private float m_progress;

    public void IncreaseProgress(float amount) => m_progress += amount;

    public void ResetProgress() => m_progress = 0;

    public float GetProgress() => m_progress;

    /// <summary>The progress at which a level begins.</summary>
    public float GetNeededProgressForLevel(int level)
    {
        float progress = 0;
        for (int i = 0; i < level; i++)
        {
            progress += m_speeds[i].Duration;
        }
        return progress;
    }

    /// <summary>The progress of all levels together.</summary>
    public float GetMaxProgress() => GetNeededProgressForLevel(m_speeds.Length);

    /// <summary>Goes to the start of a level, or as far into it as the progress lies beyond that start, over and over again.</summary>
    public void SetProgressToLevel(int level, bool fromStart)
    {
        float start = GetNeededProgressForLevel(level);
        m_progress = fromStart ? start : start + (Math.Max(m_progress - start, 0) % m_speeds[level].Duration);
    }

    /// <summary>The level of the progress, and how far into it that is.</summary>
    public int GetProgressLevel(out float localProgress) => GetProgressLevelWithExtraProgress(0, out localProgress);

    public int GetProgressLevelWithExtraProgress(float extraProgress, out float localProgress)
    {
        localProgress = m_progress + extraProgress;
        int level = 0;
        for (; level < m_speeds.Length - 1 && localProgress >= m_speeds[level].Duration; level++)
        {
            localProgress -= m_speeds[level].Duration;
        }
        return level;
    }

    /// <summary>The speed is the same on all levels.</summary>
    public float GetSpeed() => Speed;

    public float GetSpeedAtProgress(float progress) => Speed;

    /// <summary>One level, as a scene describes it. Its speeds are there to be read; they change nothing here.</summary>
    public sealed class SpeedHolder
    {
        public AnimationCurve? ProgressCurve { get; private set; }

        public float MinSpeed { get; private set; }

        public float MaxSpeed { get; private set; }

        /// <summary>The progress for which the level lasts.</summary>
        public float Duration { get; private set; }
    }
}
