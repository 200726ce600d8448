/*
 * Maps a share, cut to 0 to 1, to an eased share through sine curves or the bounce of
 * EaseUtilities. Only the three sine methods heed steeperCurves.
 */
namespace Quillon;

/// <summary>Six ways to ease a share.</summary>
public static class Tweens
{
    public enum Method { Linear, EaseIn, EaseOut, EaseInOut, BounceIn, BounceOut }

    public static float Sample(Method method, float ratio, bool steeperCurves = false)
    {
        float r = Engine.Maths.Clamp01(ratio);
        switch (method)
        {
            case Method.EaseIn:
                float rise = 1 - MathF.Sin((1 - r) * MathF.PI / 2);
                return steeperCurves ? rise * rise : rise;
            case Method.EaseOut:
                float settle = MathF.Sin(r * MathF.PI / 2);
                return steeperCurves ? 1 - ((1 - settle) * (1 - settle)) : settle;
            case Method.EaseInOut:
                // a is v stretched to -1 to 1, and b its distance from the nearer end. The steeper
                // form squares b: r = 0.25 gives v = 0.091, b = 0.182 and a result of 0.017.
                float v = r - (MathF.Sin(MathF.Tau * r) / MathF.Tau), a = (2 * v) - 1, b = 1 - Math.Abs(a);
                return !steeperCurves ? v : 0.5f + (MathF.CopySign(0.5f, a) * (1 - (b * b)));
            case Method.BounceIn:
                return BounceLogic(r);
            case Method.BounceOut:
                // Mirrors BounceIn in both time and value.
                return 1 - BounceLogic(1 - r);
            default:
                return r;
        }
    }

    /// <summary>Four arcs, each lower than the one before, that end at 1.</summary>
    public static float BounceLogic(float val) => EaseUtilities.OutBounce(val);
}
