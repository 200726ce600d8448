using System.Text.Json;

namespace Corvane.Data;

/// <summary>Which sounds serve the cues of the interface and the effects of racers. The content builder writes it from the sounds' recipes.</summary>
public sealed class SoundTable
{
    public const string FileName = "table.json";

    private static SoundTable? s_shipped;

    /// <summary>The sounds of each cue by its name.</summary>
    public Dictionary<string, string[]> Cues { get; init; } = [];

    public HashSet<string> Loops { get; init; } = [];

    private static SoundTable Shipped =>
        s_shipped ??= JsonSerializer.Deserialize<SoundTable>(File.ReadAllBytes(Path.Combine(Paths.Shipped, "sounds", FileName)))!;

    /// <summary>The sound of a cue, or null. In a series the place chooses one; beyond its end the last one stays.</summary>
    public static AudioClip? Find(string cue, int place = 0) =>
        Shipped.Cues.TryGetValue(cue, out string[]? sounds) ? Resources.Load<AudioClip>(sounds[Math.Min(place, sounds.Length - 1)]) : null;

    public static bool IsLoop(AudioClip clip) => Shipped.Loops.Contains(clip.Name);
}
