namespace Corvane.Race.Track;

/// <summary>Numbers given at rising places, and what can be done with them.</summary>
internal static class Curves
{
    /// <summary>0 to 1 with level ends.</summary>
    public static double Smooth(double t)
    {
        t = Math.Clamp(t, 0, 1);
        return t * t * (3 - (2 * t));
    }

    /// <summary>The area under the values up to each place.</summary>
    public static double[] RunningSum(double[] s, double[] values)
    {
        var sum = new double[s.Length];
        for (int i = 1; i < s.Length; i++)
        {
            sum[i] = sum[i - 1] + ((s[i] - s[i - 1]) * (values[i] + values[i - 1]) / 2);
        }
        return sum;
    }

    /// <summary>The value at a place, on a straight line between its neighbours; the outer values go on.</summary>
    public static double Interpolate(double at, IReadOnlyList<double> places, IReadOnlyList<double> values)
    {
        if (at <= places[0])
        {
            return values[0];
        }
        int low = 0, high = places.Count - 1;
        if (at >= places[high])
        {
            return values[high];
        }
        while (high - low > 1)
        {
            int middle = (low + high) / 2;
            (low, high) = places[middle] <= at ? (middle, high) : (low, middle);
        }
        double width = places[high] - places[low];
        return width == 0 ? values[high] : values[low] + ((values[high] - values[low]) * (at - places[low]) / width);
    }

    /// <summary>Evenly spaced numbers, both ends included.</summary>
    public static double[] Spread(double from, double to, int count)
    {
        var numbers = new double[count];
        for (int i = 0; i < count; i++)
        {
            numbers[i] = count == 1 ? from : from + ((to - from) * i / (count - 1));
        }
        return numbers;
    }
}
