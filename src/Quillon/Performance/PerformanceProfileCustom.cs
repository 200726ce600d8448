using System.Text.Json;

namespace Quillon;

/// <summary>A profile whose qualities are changed while the game runs, and kept in a file.</summary>
public sealed class PerformanceProfileCustom : PerformanceProfile
{
    private static readonly QualityLevel[] s_levels = Enum.GetValues<QualityLevel>();
    private static readonly JsonSerializerOptions s_indented = new() { WriteIndented = true };

    /// <summary>The profile that a file holds, or a new one without a word about any feature.</summary>
    public static PerformanceProfileCustom LoadOrCreate(string path, string name)
    {
        var profile = new PerformanceProfileCustom { Name = name };
        if (File.Exists(path))
        {
            foreach ((string feature, QualityLevel level) in JsonSerializer.Deserialize<SavedAttribute[]>(File.ReadAllText(path)) ?? [])
            {
                profile.Add(new PerformanceAttribute { Feature = Resources.Load<ScalableFeature>(feature), Level = level });
            }
        }
        return profile;
    }

    public static void DeleteFrom(string path)
    {
        if (File.Exists(path))
        {
            File.Delete(path);
        }
        else
        {
            QXOutput.LogError($"No saved profile found at {path}");
        }
    }

    /// <summary>Says something about these features too: that their quality is medium.</summary>
    public void SetAttributes(IReadOnlyList<ScalableFeature> features)
    {
        foreach (ScalableFeature feature in features)
        {
            Add(new PerformanceAttribute { Feature = feature, Level = QualityLevel.Medium });
        }
    }

    /// <summary>A feature and its quality for people to read, such as "shadows (High)".</summary>
    public static string GetAttributeSetting(PerformanceAttribute attribute) => $"{attribute.Feature.OrNull()?.ID} ({attribute.Level})";

    /// <summary>Gives a feature the next quality; the lowest comes after the highest.</summary>
    public static void UpdateAttribute(PerformanceAttribute attribute) => attribute.Level = s_levels[(Array.IndexOf(s_levels, attribute.Level) + 1) % s_levels.Length];

    /// <summary>Writes the profile to a file.</summary>
    public void Save(string path) => SafeFile.Replace(path,
        JsonSerializer.SerializeToUtf8Bytes(Attributes.Select(attribute => new SavedAttribute(attribute.Feature!.Name, attribute.Level)), s_indented), isVital: false);

    /// <summary>Puts the profile of this name into force with what has changed in it, and writes this one to a file.</summary>
    public void UpdateAndSaveProfile(string path)
    {
        ProcessManager.GetSystem<ScalablePerformance>().OrNull()?.SetPerformanceProfile(Name);
        EditorValidate();
        Save(path);
    }

    /// <summary>An attribute with the name of its feature's asset.</summary>
    private readonly record struct SavedAttribute(string Feature, QualityLevel Level);
}
