using System.Globalization;

namespace Quillon;

/// <summary>Facts about this build.</summary>
public static class QXDebug
{
    /// <summary>The switch with which development builds are made.</summary>
    public const string DebugConditional = "BUILD_DEVELOPMENT";

#if BUILD_DEVELOPMENT
    public static bool IsDevelopmentBuild => true;
#else
    public static bool IsDevelopmentBuild => false;
#endif

    /// <summary>There is no editor that the game could run in.</summary>
    public static bool IsEditor => false;

    /// <summary>A size for people to read, such as "1.50MB".</summary>
    public static string FormatMemorySize(long sizeInBytes)
    {
        (float size, string unit) = sizeInBytes switch
        {
            > 1L << 30 => (sizeInBytes / (float)(1L << 30), "GB"),
            > 1 << 20 => (sizeInBytes / (float)(1 << 20), "MB"),
            > 1 << 10 => (sizeInBytes / (float)(1 << 10), "KB"),
            _ => (0, "B"),
        };
        return (unit == "B" ? sizeInBytes.ToString(CultureInfo.CurrentCulture) : size.ToString("F2", CultureInfo.CurrentCulture)) + unit;
    }
}
