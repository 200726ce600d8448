/*
 * Parses a breakpoint text once, then interpolates between its points for the time asked, holding
 * the last value after the last point.
 */
namespace ContentBuilder.Sounds;

/// <summary>A value over time: "300 900@0.1 200@0.5" starts at 300, is 900 after 0.1 s and 200 from 0.5 s on. "4x" is four times the note's pitch.</summary>
internal sealed class Curve(string text, bool frequency = false)
{
    private readonly (double Time, double Value)[] m_points =
        [.. text.Split(' ').Select(p => p.Split('@')).Select(p => (p.Length > 1 ? Notation.Number(p[1]) : 0, Notation.Number(p[0].TrimEnd('x'))))];
    /// <summary>
    /// One x anywhere makes the whole curve relative.
    /// </summary>
    private readonly bool m_relative = text.Contains('x');

    public bool Used => m_points[0].Value > 0;
    public double End => m_points[^1].Time;

    /// <summary>
    /// At 0.3 the example above is halfway from 900 to 200: 550, or about 424 as a frequency, where
    /// equal times give equal ratios.
    /// </summary>
    public double At(double time, double pitch = 1)
    {
        int i = 0;
        while (i < m_points.Length - 1 && m_points[i + 1].Time <= time)
        {
            i++;
        }

        var (a, b) = (m_points[i], m_points[Math.Min(i + 1, m_points.Length - 1)]);
        double share = b.Time > a.Time ? (time - a.Time) / (b.Time - a.Time) : 0;
        return (m_relative ? pitch : 1) * (frequency && share > 0 ? a.Value * Math.Pow(b.Value / a.Value, share) : a.Value + (b.Value - a.Value) * share);
    }
}
