using System.Collections;

namespace Quillon;

/// <summary>Reads the JSON files that the game ships with.</summary>
public static class JSONExtensions
{
    /// <summary>Steps that read a shipped file and hand over its text. A file that cannot be read is logged, and its text is empty.</summary>
    public static IEnumerator ImportJsonFile(string relativePath, Action<string> onTextLoaded)
    {
        yield return null;
        string path = Path.Combine(Paths.Shipped, relativePath), text = "";
        try
        {
            text = File.ReadAllText(path);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            QXOutput.LogError($"JSON file \"{path}\" could not be read: {failure.Message}");
        }
        onTextLoaded(text);
    }
}
