using System.Collections;
using Quillon.Files;

namespace Quillon;

/// <summary>Reads JSON files, those that the game ships with if no folder is given.</summary>
public static class JSONExtensions
{
    public static IEnumerator ImportJsonFile(string relativePath, Action<string> onTextLoaded) => ImportJsonFile(null, relativePath, onTextLoaded);

    public static IEnumerator ImportJsonFile(string? folder, string relativePath, Action<string> onTextLoaded) => ImportJsonFile(folder, relativePath, (text, _) => onTextLoaded(text));

    public static IEnumerator ImportJsonFile(string relativePath, Action<string, string> onTextLoaded) => ImportJsonFile(null, relativePath, onTextLoaded);

    /// <summary>Steps that read a file and hand over its text and its path. A file that cannot be read is logged, and its text is empty.</summary>
    public static IEnumerator ImportJsonFile(string? folder, string relativePath, Action<string, string> onTextLoaded)
    {
        yield return null;
        folder ??= Paths.Shipped;
        string path = Path.Combine(folder, relativePath), text = "";
        try
        {
            text = File.ReadAllText(path);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            QXOutput.LogError($"JSON file \"{FileUtilities.GetPathWithLocalFileUri($"{folder}/{relativePath}")}\" could not be read: {failure.Message}");
        }
        onTextLoaded(text, path);
    }
}
