namespace Engine;

/// <summary>Where the game's files lie.</summary>
public static class Paths
{
    private static string? s_shipped;
    private static string? s_writable;

    /// <summary>The folder with the content that the game ships with; read only.</summary>
    public static string Shipped
    {
        get => s_shipped ??= FindShipped();
        set => s_shipped = value;
    }

    /// <summary>The folder for what the game keeps on this device.</summary>
    public static string Writable
    {
        get => s_writable ??= MakeWritable();
        set => s_writable = value;
    }

    /// <summary>A player without a folder of their own can play all the same, but finds nothing kept next time.</summary>
    private static string MakeWritable()
    {
        string home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        try
        {
            return Directory.CreateDirectory(Path.Combine(home, "Corvane")).FullName;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            s_writable = Directory.CreateTempSubdirectory("Corvane").FullName;
            Log.Error($"Nothing can be kept in '{home}': {failure.Message}");
            return s_writable;
        }
    }

    /// <summary>The content lies beside the program, or, after a build, beside one of the folders above it.</summary>
    private static string FindShipped()
    {
        for (DirectoryInfo? folder = new(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            string content = Path.Combine(folder.FullName, "content");
            if (File.Exists(Path.Combine(content, ".stamp")))
            {
                return content;
            }
        }
        throw new DirectoryNotFoundException("The game's content is missing: build tools/ContentBuilder first");
    }
}
