/*
 * Shortens counts, byte sizes and times to a few digits with a unit, in the format of the current
 * culture, and holds the limits and the mark that the other figure classes share.
 */
using System.Globalization;

namespace Corvane.Screens.Developer;

/// <summary>Writes figures so that they stay short.</summary>
public static class QXProfilerUtils
{
    public const string NotActivePrefix = "(Not active) - ";
    public const int SampleBufferSizeMax = 60;
    public const long BytesPerKibibyte = 1024, BytesPerMebibyte = 1024 * BytesPerKibibyte, BytesPerGibibyte = 1024 * BytesPerMebibyte;

    /// <summary>
    /// The first limit that fits decides, so they must stay in falling order. 123,456 becomes
    /// 123.5k and 12,340 becomes 12.34k; smaller and negative counts are written in full.
    /// </summary>
    public static string FormatCount(long value) => value switch
    {
        >= 100_000_000 => Write(value / 1_000_000f, "0.#M"),
        >= 1_000_000 => Write(value / 1_000_000f, "0.##M"),
        >= 100_000 => Write(value / 1000f, "0.#k"),
        >= 10_000 => Write(value / 1000f, "0.##k"),
        _ => Write(value, "#,0"),
    };

    /// <summary>
    /// The casts keep the fraction that whole-number division would drop: 1536 bytes become 1.5 KiB
    /// and not 1.0.
    /// </summary>
    public static string FormatBytes(long bytes) => bytes switch
    {
        >= BytesPerGibibyte => Write((float)bytes / BytesPerGibibyte, "#.0 GiB"),
        >= BytesPerMebibyte => Write((float)bytes / BytesPerMebibyte, "#.0 MiB"),
        >= BytesPerKibibyte => Write((float)bytes / BytesPerKibibyte, "#.0 KiB"),
        _ => Write(bytes, "# B"),
    };

    public static string FormatMilliseconds(float value) => Write(value, "0.0 ms");

    /// <summary>All figures of a group, in the order in which they are written.</summary>
    public static IReadOnlyList<QXProfilerDataReference> GetAllProfilerData(QXProfilerGroup group) => [.. group.LayoutList.SelectMany(static layout => layout.DataList)];

    private static string Write(float value, string format) => value.ToString(format, CultureInfo.CurrentCulture);
}
