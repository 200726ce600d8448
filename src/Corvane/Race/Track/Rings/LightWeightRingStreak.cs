namespace Corvane.Race.Track;

/// <summary>How files of rings are laid out.</summary>
public static class LightWeightRingStreak
{
    /// <summary>How high a ring hangs on the way of something that flies off level at a speed and lands after a time, so many metres after its start.</summary>
    public static float RingArcOffset(float playerSpeed, float jumpTime, float distance, float jumpHeight)
    {
        float share = Maths.Clamp01(distance / (playerSpeed * jumpTime));
        return (1 - (share * share)) * jumpHeight;
    }
}
