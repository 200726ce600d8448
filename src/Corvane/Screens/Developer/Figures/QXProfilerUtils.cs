using System.Globalization;

namespace Corvane.Screens.Developer;

/// <summary>Writes figures so that they stay short.</summary>
public static class QXProfilerUtils
{
    private const double Kibi = 1024;

    public static string FormatCount(double value) => value switch
    {
        >= 100_000_000 => Write(value / 1_000_000, "0.#M"),
        >= 1_000_000 => Write(value / 1_000_000, "0.##M"),
        >= 100_000 => Write(value / 1000, "0.#k"),
        >= 10_000 => Write(value / 1000, "0.##k"),
        _ => Write(value, "#,0"),
    };

    public static string FormatBytes(double bytes) => bytes switch
    {
        >= Kibi * Kibi * Kibi => Write(bytes / (Kibi * Kibi * Kibi), "0.0 GiB"),
        >= Kibi * Kibi => Write(bytes / (Kibi * Kibi), "0.0 MiB"),
        >= Kibi => Write(bytes / Kibi, "0.0 KiB"),
        _ => Write(bytes, "0 B"),
    };

    public static string FormatMilliseconds(double value) => Write(value, "0.0 ms");

    private static string Write(double value, string format) => value.ToString(format, CultureInfo.InvariantCulture);
}
