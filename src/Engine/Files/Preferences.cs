using System.Globalization;
using System.Text.Json;

namespace Engine;

/// <summary>Small things that the program remembers on this device: window size, switches of developers. The player's settings live elsewhere.</summary>
public static class Preferences
{
    private static Dictionary<string, string>? s_values;

    private static Dictionary<string, string> Values => s_values ??= Read();

    private static string FilePath => Path.Combine(Paths.Writable, "preferences.json");

    public static bool HasKey(string key) => Values.ContainsKey(key);

    public static string GetString(string key, string defaultValue = "") => Values.GetValueOrDefault(key, defaultValue);

    public static int GetInt(string key, int defaultValue = 0) =>
        int.TryParse(GetString(key), CultureInfo.InvariantCulture, out int value) ? value : defaultValue;

    public static float GetFloat(string key, float defaultValue = 0) =>
        float.TryParse(GetString(key), CultureInfo.InvariantCulture, out float value) ? value : defaultValue;

    public static void SetString(string key, string value) => Values[key] = value;

    public static void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public static void SetFloat(string key, float value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public static void DeleteKey(string key) => Values.Remove(key);

    /// <summary>Writes everything that was set. On a full or closed disk the game goes on with what it knows.</summary>
    public static void Save()
    {
        try
        {
            SafeFile.Replace(FilePath, JsonSerializer.SerializeToUtf8Bytes(Values), isVital: false);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The preferences cannot be written: {failure.Message}");
        }
    }

    internal static void Reset() => s_values = null;

    private static Dictionary<string, string> Read()
    {
        try
        {
            return File.Exists(FilePath) ? JsonSerializer.Deserialize<Dictionary<string, string>>(SafeFile.Read(FilePath)) ?? [] : [];
        }
        catch (JsonException failure)
        {
            Log.Warning($"The preferences are damaged and kept aside: {failure.Message}");
            File.Move(FilePath, FilePath + ".damaged", overwrite: true);
            return [];
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The preferences cannot be read: {failure.Message}");
            return [];
        }
    }
}
