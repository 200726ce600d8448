namespace Engine;

/// <summary>The faders that sounds run through, in decibels. Each source names one; it may lead into another, and all lead into the master's.</summary>
public static class AudioMixer
{
    public const string Master = "masterVolume";

    private const float Silence = -80;

    private static readonly Dictionary<string, float> s_levels = [];
    private static readonly Dictionary<string, string> s_groups = [];

    /// <summary>Sets a fader; at -80 it is shut.</summary>
    public static void SetFloat(string fader, float decibels) => s_levels[fader] = decibels;

    public static float GetFloat(string fader) => s_levels.GetValueOrDefault(fader);

    /// <summary>Lets a fader's sounds run through another one as well.</summary>
    public static void SetGroup(string fader, string group) => s_groups[fader] = group;

    /// <summary>What a fader and all those that it leads into make of a sound together.</summary>
    internal static float GainOf(string fader) =>
        ToGain(GetFloat(fader)) * (fader == Master ? 1 : GainOf(s_groups.GetValueOrDefault(fader, Master)));

    internal static void Reset()
    {
        s_levels.Clear();
        s_groups.Clear();
    }

    private static float ToGain(float decibels) => decibels <= Silence ? 0 : MathF.Pow(10, decibels / 20);
}
