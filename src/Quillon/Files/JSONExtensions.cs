using System.Collections;

namespace Quillon;

/// <summary>Reads the JSON files that the game ships with.</summary>
public static class JSONExtensions
{
    /// <summary>Steps that read a shipped file and hand over its text. A file that cannot be read is logged, and its text is empty.</summary>
    public static IEnumerator ImportJsonFile(string relativePath, Action<string> onTextLoaded)
    {
        string path = Path.Combine(Paths.Shipped, relativePath);
        Task<string> reading = File.ReadAllTextAsync(path);
        do
        {
            yield return null;
        }
        while (!reading.IsCompleted);
        if (reading.Exception is { } failure)
        {
            QXOutput.LogError($"JSON file \"{path}\" could not be read: {failure.GetBaseException().Message}");
        }
        onTextLoaded(reading.IsCompletedSuccessfully ? reading.Result : "");
    }
}
