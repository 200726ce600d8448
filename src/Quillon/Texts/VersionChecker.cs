using System.Globalization;

namespace Quillon.Texts;

/// <summary>Compares versions of up to three numbers.</summary>
public static class VersionChecker
{
    public enum VersionComponent { None, Major, Minor, Point }

    /// <summary>Whether a version is at least the expected one, and if not, which number is too small.</summary>
    public static bool IsVersionUpToDate(string currentVersion, string expectedVersion, out VersionComponent outdatedComponent)
    {
        int[] current = Read(currentVersion), expected = Read(expectedVersion);
        int first = Enumerable.Range(0, 3).FirstOrDefault(i => current[i] != expected[i]);
        outdatedComponent = current[first] < expected[first] ? (VersionComponent)(first + 1) : VersionComponent.None;
        return outdatedComponent == VersionComponent.None;
    }

    private static int[] Read(string version)
    {
        ArgumentNullException.ThrowIfNull(version);
        int[] numbers = [.. version.Split('.').Take(3).Select(part => int.Parse(part, CultureInfo.InvariantCulture))];
        Array.Resize(ref numbers, 3);
        return numbers;
    }
}
