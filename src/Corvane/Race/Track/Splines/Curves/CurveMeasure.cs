namespace Corvane.Race.Track;

/// <summary>What can be measured on any curve that is given by its points for t from 0 to 1.</summary>
public static class CurveMeasure
{
    /// <summary>Arc-length tables have so many steps.</summary>
    public const int TableSteps = 1024;

    /// <summary>Pieces no longer than this count as straight.</summary>
    private const float StraightLength = 0.1f;
    private const float Exactness = 1e-6f;

    /// <summary>The length between two values of t, measured along ever shorter chords.</summary>
    public static float CalculateSegmentLengthRecursive(Func<float, Vector3> point, float start, float end)
    {
        float half = (start + end) * 0.5f;
        Vector3 a = point(start), b = point(end), middle = point(half);
        float length = Vector3.Distance(a, middle) + Vector3.Distance(b, middle);
        // the last condition ends the search on curves so long that there is no number between two others
        return length > StraightLength && Math.Abs(Vector3.Distance(a, b) - length) > Exactness && start < half && half < end
            ? CalculateSegmentLengthRecursive(point, start, half) + CalculateSegmentLengthRecursive(point, half, end) : length;
    }

    /// <summary>The values of t at which each 1024th of the curve's length is reached.</summary>
    public static float[] ArcLengthTable(Func<float, Vector3> point, out float length)
    {
        var passed = new float[TableSteps + 1];
        Vector3 last = point(0);
        for (int i = 1; i <= TableSteps; i++)
        {
            Vector3 next = point((float)i / TableSteps);
            passed[i] = passed[i - 1] + Vector3.Distance(last, next);
            last = next;
        }
        length = passed[^1];
        var table = new float[TableSteps + 1];
        for (int i = 1, j = 1; i <= TableSteps; i++)
        {
            float wanted = length * i / TableSteps;
            while (j < TableSteps && passed[j] < wanted)
            {
                j++;
            }
            float step = passed[j] - passed[j - 1];
            table[i] = (j - 1 + (step > 0 ? Math.Clamp((wanted - passed[j - 1]) / step, 0, 1) : 0)) / TableSteps;
        }
        return table;
    }
}
