/*
 * Pairs two channels, which must be equally long because Length reads only Left.
 */
namespace ContentBuilder.Sounds;

/// <summary>Two channels of samples.</summary>
public sealed record Samples(float[] Left, float[] Right)
{
    public const int Rate = 48000;
    public Samples(int length) : this(new float[length], new float[length]) { }
    public int Length => Left.Length;
}
