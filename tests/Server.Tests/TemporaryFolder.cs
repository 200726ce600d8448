namespace Server.Tests;

/// <summary>A folder that is gone after the test.</summary>
internal sealed class TemporaryFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("server").FullName;

    /// <summary>The files of all accounts.</summary>
    public string[] Accounts => Directory.GetFiles(System.IO.Path.Combine(Path, "accounts"), "*.json");

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
