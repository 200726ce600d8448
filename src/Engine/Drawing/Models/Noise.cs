/*
 * Blends pseudo-random values hashed at the eight whole-number corners around a point, so equal
 * coordinates give equal results and neighbouring cells meet without a jump.
 */
namespace Engine;

/// <summary>Soft random hills in space, from -1 to 1, the same on every machine.</summary>
public static class Noise
{
    public static float At(double x, double y, double z)
    {
        double i = Math.Floor(x), j = Math.Floor(y), k = Math.Floor(z);
        double u = Smooth(x - i), v = Smooth(y - j), w = Smooth(z - k);
        return (float)((Mix(Mix(Row(j, k), Row(j + 1, k), v), Mix(Row(j, k + 1), Row(j + 1, k + 1), v), w) * 2) - 1);

        double Row(double b, double c) => Mix(Hash(i, b, c), Hash(i + 1, b, c), u);
    }

    private static double Mix(double a, double b, double t) => a + ((b - a) * t);

    /// <summary>
    /// The curve is flat at both ends (0 gives 0, 0.5 gives 0.5, 1 gives 1), so slopes do not break
    /// at cell borders.
    /// </summary>
    private static double Smooth(double t) => t * t * (3 - (2 * t));

    private static double Hash(double x, double y, double z)
    {
        double h = Math.Sin((x * 127.1) + (y * 311.7) + (z * 74.7)) * 43758.5453;
        return h - Math.Floor(h);
    }
}
