namespace Engine;

/// <summary>How much work goes into shadows.</summary>
/// <param name="MapSize">Pixels along the longer side of the one picture that holds the shadows of a whole course.</param>
/// <param name="FlatReach">Metres from the eye up to which moving things throw their flat shadows.</param>
public readonly record struct ShadowQuality(int MapSize, float FlatReach)
{
    public const int SmallestMap = 64, LargestMap = 8192;

    /// <summary>With a smaller map the shadows of posts break into steps.</summary>
    public static ShadowQuality Usual => new(4096, 90);
}
