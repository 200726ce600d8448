using Engine;

namespace Pictures;

/// <summary>Tells which parts of a frame take new memory, and how often. What is made once for a rare event does not matter.</summary>
internal static class FrameAllocations
{
    public static void Measure(Stage stage, double seconds)
    {
        int frames = (int)(seconds / Stage.Frame), taking = 0;
        var parts = new Dictionary<string, (int Frames, long Bytes)>();
        for (int i = 0; i < frames; i++)
        {
            IReadOnlyDictionary<string, long> found = Allocations.In(stage.Step);
            taking += found.Count > 0 ? 1 : 0;
            foreach ((string part, long bytes) in found)
            {
                (int times, long sum) = parts.GetValueOrDefault(part);
                parts[part] = (times + 1, sum + bytes);
            }
        }
        Console.WriteLine($"{taking} of {frames} frames took new memory, {parts.Values.Sum(part => part.Bytes) / frames} bytes a frame");
        foreach ((string part, (int times, long bytes)) in parts.OrderByDescending(part => part.Value.Frames))
        {
            Console.WriteLine($"{times,6} frames{bytes / times,9} bytes each   {part}");
        }
    }
}
