namespace Quillon;

/// <summary>Which program this is, and where it runs.</summary>
public static class PlatformUtils
{
    /// <summary>The platform's name in settings and in the paths of content.</summary>
    public static string GetActivePlatformIdentifier() => "desktop";

    /// <summary>The name by which systems and servers know the game.</summary>
    public static string GetActivePlatformBundleId() => Application.Identifier;

    /// <summary>Deletes what was downloaded; returns whether nothing is left. The game keeps no downloads.</summary>
    public static bool ClearCache() => true;

    /// <summary>The same for what nobody has used for so many seconds.</summary>
    public static bool ClearCache(int expiration) => true;
}
