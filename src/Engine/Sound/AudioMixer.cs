namespace Engine;

/// <summary>The faders that sounds run through, in decibels. Each source names one; all run through the master's.</summary>
public static class AudioMixer
{
    public const string Master = "masterVolume";

    private const float Silence = -80;

    private static readonly Dictionary<string, float> s_levels = [];

    /// <summary>Sets a fader; at -80 it is shut.</summary>
    public static void SetFloat(string fader, float decibels) => s_levels[fader] = decibels;

    public static float GetFloat(string fader) => s_levels.GetValueOrDefault(fader);

    /// <summary>What a fader and the master's make of a sound together.</summary>
    internal static float GainOf(string fader) => ToGain(GetFloat(fader)) * ToGain(GetFloat(Master));

    internal static void Reset() => s_levels.Clear();

    private static float ToGain(float decibels) => decibels <= Silence ? 0 : MathF.Pow(10, decibels / 20);
}
