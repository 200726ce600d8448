namespace Corvane.Ui.Kit;

/// <summary>Random numbers that are mostly near a middle.</summary>
public static class EngineRandomUtils
{
    /// <summary>After so many draws outside of a range its nearer end is taken: some ranges are hardly ever met.</summary>
    private const int MostDraws = 100;

    public static float Gaussian(float mean = 0, float standardDeviation = 1)
    {
        float u, square;
        do
        {
            (u, float v) = (Rng.Shared.Range(-1f, 1f), Rng.Shared.Range(-1f, 1f));
            square = (u * u) + (v * v);
        }
        while (square is >= 1 or 0);
        return mean + (u * MathF.Sqrt(-2 * MathF.Log(square) / square) * standardDeviation);
    }

    public static float GaussianRange(float min, float max, float mean, float standardDeviation)
    {
        float value = Gaussian(mean, standardDeviation);
        for (int i = 0; i < MostDraws && (value < min || value > max); i++)
        {
            value = Gaussian(mean, standardDeviation);
        }
        return Math.Clamp(value, min, max);
    }
}
