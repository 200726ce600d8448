namespace ContentBuilder.Sounds;

/// <summary>Measures loudness, and brings sounds to the loudness that is asked for.</summary>
public static class Levels
{
    private const float Knee = 0.7f, Above = 0.24f;

    /// <summary>Sounds that all lie in the middle are dull together. This wide lift gives them air, and hardly touches what soon becomes harsh, from 2000 to 5000 Hz.</summary>
    private const double Air = 8000, AirWidth = 0.9, AirLift = 1.6;

    public static double Factor(double decibels) => Math.Pow(10, decibels / 20);
    private static float Soft(float x) => x < Knee ? x : Knee + Above * MathF.Tanh((x - Knee) / Above);

    /// <summary>Loudness in LUFS (ITU-R BS.1770): of the whole without its pauses, or of the loudest fifth of a second.</summary>
    public static double Loudness(Samples samples, bool brief)
    {
        int step = Samples.Rate / 20, window = brief ? 4 : 8;
        double[] power = new double[samples.Length / step + window + 1];
        foreach (float[] channel in new[] { samples.Left, samples.Right })
        {
            double a1 = 0, a2 = 0, b1 = 0, b2 = 0;
            for (int i = 0; i < channel.Length; i++)
            {
                double a = channel[i] + 1.69065929318241 * a1 - 0.73248077421585 * a2;
                double b = 1.53512485958697 * a - 2.69169618940638 * a1 + 1.19839281085285 * a2 + 1.99004745483398 * b1 - 0.99007225036621 * b2, y = b - 2 * b1 + b2;
                (a2, a1, b2, b1) = (a1, a, b1, b);
                power[i / step] += y * y / step;
            }
        }
        double[] windows = [.. Enumerable.Range(0, power.Length - window).Select(i => power[i..(i + window)].Average())];
        double gate = windows.Where(w => w > 1e-7).DefaultIfEmpty(0).Average() / 10;
        return -0.691 + 10 * Math.Log10(Math.Max(1e-12, brief ? windows.Max() : windows.Where(w => w >= gate).Average()));
    }

    /// <summary>Takes out what no one hears, sets the loudness and rounds peaks off.</summary>
    public static Samples Finish(Samples samples, double loudness, bool loop, bool brief)
    {
        foreach (float[] channel in new[] { samples.Left, samples.Right })
        {
            Filter high = default, air = default;
            foreach (float[] turn in loop ? new[] { [.. channel], channel } : [channel])   // a loop begins as its end leaves the filters
            {
                high.High(turn, 28, 0.7);
                air.Lift(turn, Air, AirWidth, AirLift);
            }
        }
        float gain = (float)Factor(loudness - Loudness(samples, brief));
        foreach (float[] channel in new[] { samples.Left, samples.Right })
        {
            foreach (ref float x in channel.AsSpan())
            {
                x = Math.Sign(x) * Soft(Math.Abs(x * gain));
            }
        }

        return loop ? samples : Trim(samples, 60);
    }

    /// <summary>Cuts the end that is so many decibels below the peak, with a short fade.</summary>
    public static Samples Trim(Samples samples, double decibels)
    {
        float least = Peak(samples) * (float)Factor(-decibels);
        int end = samples.Length;
        while (end > 1 && Math.Max(Math.Abs(samples.Left[end - 1]), Math.Abs(samples.Right[end - 1])) <= least)
        {
            end--;
        }

        var cut = new Samples(samples.Left[..end], samples.Right[..end]);
        for (int i = 1; i <= Math.Min(480, end); i++)
        {
            (cut.Left[^i], cut.Right[^i]) = (cut.Left[^i] * i / 480, cut.Right[^i] * i / 480);
        }

        return cut;
    }

    public static float Peak(Samples samples) => Math.Max(samples.Left.Max(Math.Abs), samples.Right.Max(Math.Abs));
}
