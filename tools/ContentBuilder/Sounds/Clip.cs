namespace ContentBuilder.Sounds;

/// <summary>A sound that is ready for the game. Loops have no seam.</summary>
public sealed record Clip(string Name, string Group, Samples Samples, bool Loop, bool Stereo)
{
    /// <summary>The samples as the game plays them: left and right by turns, or one channel.</summary>
    public short[] ToShorts()
    {
        int channels = Stereo ? 2 : 1;
        short[] shorts = new short[Samples.Length * channels];
        for (int i = 0; i < Samples.Length; i++)
        {
            (float left, float right) = (Samples.Left[i], Samples.Right[i]);
            shorts[i * channels] = (short)(32767 * (Stereo ? left : (left + right) / 2));
            if (Stereo)
            {
                shorts[(i * 2) + 1] = (short)(32767 * right);
            }
        }
        return shorts;
    }
}
