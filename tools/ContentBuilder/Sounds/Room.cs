namespace ContentBuilder.Sounds;

/// <summary>A small wooden hall: eight echoes that feed each other.</summary>
internal static class Room
{
    private static readonly int[] s_lengths = [1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797];

    /// <summary>Adds the hall's answer to the target, which may be the source itself; in a loop its tail wraps round.</summary>
    public static void Apply(Samples source, Samples target, double amount, double seconds, bool loop)
    {
        if (amount <= 0)
        {
            return;
        }

        float[][] lines = [.. s_lengths.Select(l => new float[l])];
        float[] damp = new float[8], fall = [.. s_lengths.Select(l => (float)Math.Pow(10, -3 * l / (seconds * Samples.Rate)))];
        for (int pass = loop ? 0 : 1, n = 0; pass < 2; pass++)
        {
            for (int i = 0; i < source.Length; i++, n++)
            {
                float left = source.Left[i], right = source.Right[i], sum = 0;
                for (int k = 0; k < 8; k++)
                {
                    sum += damp[k] += 0.45f * (lines[k][n % s_lengths[k]] * fall[k] - damp[k]);
                }

                for (int k = 0; k < 8; k++)
                {
                    lines[k][n % s_lengths[k]] = damp[k] - sum / 4 + (k % 2 == 0 ? left : right);
                }

                if (pass == 0)
                {
                    continue;
                }

                target.Left[i] += (float)amount * (damp[0] - damp[2] + damp[4] - damp[6]);
                target.Right[i] += (float)amount * (damp[1] - damp[3] + damp[5] - damp[7]);
            }
        }
    }
}
