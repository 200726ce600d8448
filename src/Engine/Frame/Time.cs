using System.Diagnostics;

namespace Engine;

/// <summary>The clock of the running game. Nothing but <see cref="RealSinceStart"/> changes within a frame.</summary>
public static class Time
{
    private static readonly long s_begin = Stopwatch.GetTimestamp();
    private static double s_unscaledDelta;
    private static double s_delta;
    private static double s_smoothDelta;

    /// <summary>Seconds of one fixed step where nothing else is set.</summary>
    public const float UsualFixedStep = 0.02f;

    /// <summary>The longest step that one frame makes, so that a pause of the whole machine does not throw karts off the road.</summary>
    public const float LongestStep = 1f / 3f;

    private const double ShareInSmoothDelta = 0.2;

    /// <summary>Seconds of one fixed step.</summary>
    public static float FixedStep { get; set; } = UsualFixedStep;

    /// <summary>Scaled seconds since the game began.</summary>
    public static double Now { get; private set; }

    /// <summary>Scaled seconds since the frame before.</summary>
    public static float Delta => (float)s_delta;

    /// <summary>The same without the jumps of single frames.</summary>
    public static float SmoothDelta => (float)s_smoothDelta;

    public static double UnscaledNow { get; private set; }

    public static float UnscaledDelta => (float)s_unscaledDelta;

    /// <summary>Seconds that have passed outside, but not for the game, since it does not jump after a long frame. With <see cref="UnscaledNow"/> they are the time of others.</summary>
    public static double Skipped { get; private set; }

    /// <summary>Real seconds since the process began, read at the moment of the call.</summary>
    public static double RealSinceStart => Stopwatch.GetElapsedTime(s_begin).TotalSeconds;

    public static long FrameNumber { get; private set; }

    /// <summary>Whether a fixed step is under way, its routines included.</summary>
    public static bool InFixedStep { get; internal set; }

    /// <summary>How fast scaled time runs: 0 stands still, 1 is usual.</summary>
    public static float Scale { get; set; } = 1;

    internal static void Advance(double seconds, double skipped)
    {
        FrameNumber++;
        Skipped += skipped;
        s_unscaledDelta = seconds;
        UnscaledNow += seconds;
        s_delta = Math.Min(seconds, LongestStep) * Scale;
        s_smoothDelta = FrameNumber == 1 ? s_delta : s_smoothDelta + ((s_delta - s_smoothDelta) * ShareInSmoothDelta);
        Now += s_delta;
    }

    internal static void Reset()
    {
        (Now, UnscaledNow, Skipped, FrameNumber, InFixedStep, Scale, s_delta, s_smoothDelta, s_unscaledDelta) = (0, 0, 0, 0, false, 1, 0, 0, 0);
        FixedStep = UsualFixedStep;
    }
}
