/*
 * Maps the progress of a motion to an eased value, by calling a curve directly or by choosing one
 * through Ease. An Easing is first translated by name to an EaseType, whose number is then the
 * index into the table of curves. In curves are the basic shapes or mirrors of Out curves, and
 * InOut joins two half-size copies at 0.5. The exponential curves and the integrals have no
 * EaseType and are reached only by direct call.
 */
using Tarvo.Enums;

namespace Quillon;

/// <summary>Curves that lead from 0 at the start of a motion to 1 at its end. Those with an end of their own give exactly 0 and 1 outside of it.</summary>
public static class EaseUtilities
{
    private const float Overshoot = 1.70158f;
    /// <summary>
    /// InOut halves the height of its curve, so the overshoot must grow to keep the dip: both
    /// InBack and InOutBack fall to about -0.1.
    /// </summary>
    private const float InOutOvershoot = Overshoot * 1.525f;

    /// <summary>
    /// The order must match EaseType entry for entry, because Ease indexes by the enum's number;
    /// the last curve, t =&gt; t, stands at NONE.
    /// </summary>
    private static readonly Func<float, float>[] s_curves =
    [
        InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuartic, OutQuartic, InOutQuartic, InQuintic, OutQuintic, InOutQuintic,
        InSinusoidal, OutSinusoidal, InOutSinusoidal, InElastic, OutElastic, InOutElastic, InBounce, OutBounce, InOutBounce,
        InSmallBounce, OutSmallBounce, InOutSmallBounce, InBack, OutBack, InOutBack, t => t,
    ];

    /// <summary>
    /// Pairs the enums by name. An EaseType name that Easing lacks makes Enum.Parse throw while the
    /// class initialises, so the whole class becomes unusable.
    /// </summary>
    private static readonly Dictionary<Easing, EaseType> s_types = Enum.GetValues<EaseType>().Where(type => type != EaseType.NONE).ToDictionary(type => Enum.Parse<Easing>(type.ToString()));

    public enum EaseType
    {
        InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuartic, OutQuartic, InOutQuartic, InQuintic, OutQuintic, InOutQuintic,
        InSinusoidal, OutSinusoidal, InOutSinusoidal, InElastic, OutElastic, InOutElastic, InBounce, OutBounce, InOutBounce,
        InSmallBounce, OutSmallBounce, InOutSmallBounce, InBack, OutBack, InOutBack, NONE,
    }

    /// <summary>
    /// The cast to uint turns negative numbers into huge ones, so one comparison catches both ends;
    /// unknown types run linearly.
    /// </summary>
    public static float Ease(EaseType type, float t) => (uint)type < (uint)s_curves.Length ? s_curves[(int)type](t) : t;

    /// <summary>
    /// An Easing without a matching EaseType falls back to NONE, which is linear.
    /// </summary>
    public static float Ease(Easing type, float t) => Ease(s_types.GetValueOrDefault(type, EaseType.NONE), t);

    public static float InQuad(float t) => t * t;

    /// <summary>
    /// Equals 1 - (1 - t)², so 0.5 gives 0.75.
    /// </summary>
    public static float OutQuad(float t) => (2 - t) * t;

    public static float InOutQuad(float t) => InOut(InQuad, t);

    public static float InCubic(float t) => t * t * t;

    public static float OutCubic(float t) => InCubic(t - 1) + 1;

    public static float InOutCubic(float t) => InOut(InCubic, t);

    public static float InQuartic(float t) => t * t * t * t;

    /// <summary>
    /// An even power loses the sign of t - 1, hence the subtraction from 1 where the cubic and
    /// quintic versions add 1.
    /// </summary>
    public static float OutQuartic(float t) => 1 - InQuartic(t - 1);

    public static float InOutQuartic(float t) => InOut(InQuartic, t);

    public static float InQuintic(float t) => t * t * t * t * t;

    public static float OutQuintic(float t) => InQuintic(t - 1) + 1;

    public static float InOutQuintic(float t) => InOut(InQuintic, t);

    public static float InSinusoidal(float t) => Ended(t) ?? 1 - MathF.Cos(t * MathF.PI / 2);

    public static float OutSinusoidal(float t) => Ended(t) ?? MathF.Sin(t * MathF.PI / 2);

    public static float InOutSinusoidal(float t) => Ended(t) ?? (1 - MathF.Cos(t * MathF.PI)) / 2;

    /// <summary>
    /// The shift of 1.075 puts the sine at -1 when t is 1, so the curve arrives at 1. At t = 0 the
    /// formula would leave about -0.0005, which Ended replaces with 0.
    /// </summary>
    public static float InElastic(float t) => Ended(t) ?? -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.075f) * MathF.Tau / 0.3f);

    public static float OutElastic(float t) => Ended(t) ?? (MathF.Pow(2, -10 * t) * MathF.Sin((t - 0.075f) * MathF.Tau / 0.3f)) + 1;

    public static float InOutElastic(float t)
    {
        // v runs from -1 to 1. At v = 0 the wave is -0.5, so both branches give 0.5 and the halves
        // meet.
        float v = (2 * t) - 1, wave = MathF.Sin((v - 0.1125f) * MathF.Tau / 0.45f) / 2;
        return Ended(t) ?? (v < 0 ? -MathF.Pow(2, 10 * v) * wave : (MathF.Pow(2, -10 * v) * wave) + 1);
    }

    public static float InBounce(float t) => 1 - OutBounce(1 - t);

    public static float OutBounce(float t)
    {
        (float middle, float low) = t < 1 / 2.75f ? (0, 0) : t < 2 / 2.75f ? (1.5f / 2.75f, 0.75f) : t < 2.5f / 2.75f ? (2.25f / 2.75f, 0.9375f) : (2.625f / 2.75f, 0.984375f);
        // Four parabolas with their lowest points at (middle, low); 7.5625 is 2.75², which makes
        // neighbours meet at 1. For t = 0.5, middle is about 0.545 and the result about 0.766.
        return (7.5625f * (t - middle) * (t - middle)) + low;
    }

    public static float InOutBounce(float t) => InOut(InBounce, t);

    public static float InSmallBounce(float t) => 1 - OutSmallBounce(1 - t);

    /// <summary>
    /// Reaches 1 at 0.6, sinks to 0.96 at 0.8 and is back at 1 when t is 1.
    /// </summary>
    public static float OutSmallBounce(float t) => t < 0.6f ? t * t / 0.36f : ((t - 0.8f) * (t - 0.8f)) + 0.96f;

    public static float InOutSmallBounce(float t) => InOut(InSmallBounce, t);

    public static float InBack(float t) => Back(t, Overshoot);

    public static float OutBack(float t) => 1 - Back(1 - t, Overshoot);

    public static float InOutBack(float t) => InOut(share => Back(share, InOutOvershoot), t);

    public static float InExponential(float t) => Ended(t) ?? MathF.Pow(2, 10 * (t - 1));

    public static float OutExponential(float t) => Ended(t) ?? 1 - MathF.Pow(2, -10 * t);

    /// <summary>
    /// Ended is needed out here because the inner curve starts at 2^-10, not at 0.
    /// </summary>
    public static float InOutExponential(float t) => Ended(t) ?? InOut(share => MathF.Pow(2, 10 * (share - 1)), t);

    /// <summary>
    /// Area under InQuad from 0 to t; the whole motion gives 1/3.
    /// </summary>
    public static float InQuadIntegral(float t) => t * t * t / 3;

    public static float OutQuadIntergral(float t) => (t * t) - (t * t * t / 3);

    public static float InOutQuadIntergral(float t)
    {
        float a = 2 * t * t * t / 3;
        // The constant 1/6 joins the two pieces: at t = 0.5 both give 1/12. The whole motion gives
        // 1/2.
        return t < 0.5f ? a : (2 * t * t) - a - t + (1 / 6f);
    }

    /// <summary>
    /// Negative while t is below overshoot / (overshoot + 1), about 0.63 for Overshoot, and exactly
    /// 1 at t = 1.
    /// </summary>
    private static float Back(float t, float overshoot) => t * t * (((overshoot + 1) * t) - overshoot);

    /// <summary>The first half runs like a curve, the second one like its mirror image.</summary>
    private static float InOut(Func<float, float> curve, float t) => t < 0.5f ? curve(2 * t) / 2 : 1 - (curve(2 - (2 * t)) / 2);

    /// <summary>
    /// Null means that t lies strictly between 0 and 1 and the caller must compute the curve; NaN
    /// also yields null.
    /// </summary>
    private static float? Ended(float t) => t <= 0 ? 0 : t >= 1 ? 1 : null;
}
