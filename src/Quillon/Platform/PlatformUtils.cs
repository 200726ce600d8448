namespace Quillon;

/// <summary>Which program this is, and where it runs.</summary>
public static class PlatformUtils
{
    /// <summary>The platform's name in settings and in the paths of content.</summary>
    public static string GetActivePlatformIdentifier() => "desktop";

    /// <summary>The name by which systems and servers know the game.</summary>
    public static string GetActivePlatformBundleId() => Application.Identifier;

    /// <summary>Where downloads are kept. Whoever uses one sets the time of its file to now.</summary>
    public static string DownloadFolder => Path.Combine(Paths.Writable, "AssetBundles");

    /// <summary>Deletes what was downloaded; returns whether nothing is left. It is fetched again when it is needed.</summary>
    public static bool ClearCache() => ClearCache(0);

    /// <summary>The same for what nobody has used for so many seconds.</summary>
    public static bool ClearCache(int expiration)
    {
        if (!Directory.Exists(DownloadFolder))
        {
            return true;
        }
        DateTime oldest = DateTime.UtcNow.AddSeconds(-expiration);
        bool isCleared = true;
        foreach (FileInfo download in new DirectoryInfo(DownloadFolder).GetFiles().Where(file => file.LastWriteTimeUtc <= oldest))
        {
            try
            {
                download.Delete();
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                QXOutput.LogError($"The download '{download.FullName}' cannot be deleted: {failure.Message}");
                isCleared = false;
            }
        }
        return isCleared;
    }
}
