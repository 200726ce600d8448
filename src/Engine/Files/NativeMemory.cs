using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Keeps what libraries free from staying with the program: Linux gives small pieces back only when it is asked to.</summary>
internal static partial class NativeMemory
{
    private const string Library = "libc";

    /// <summary>The number of the setting from which size on a piece has pages of its own, which go back at once.</summary>
    private const int OwnPagesFrom = -3;

    private const int OwnPagesBytes = 128 * 1024;

    /// <summary>To be called before much is loaded.</summary>
    public static void KeepLittle() => Ask(() => mallopt(OwnPagesFrom, OwnPagesBytes));

    /// <summary>Gives back what is free now.</summary>
    public static void GiveBack() => Ask(() => malloc_trim(0));

    /// <summary>Other C libraries than the usual one do not know the question, and need not.</summary>
    private static void Ask(Func<int> question)
    {
        if (OperatingSystem.IsLinux())
        {
            try
            {
                question();
            }
            catch (EntryPointNotFoundException)
            {
            }
        }
    }

    [LibraryImport(Library)]
    private static partial int mallopt(int setting, int value);

    [LibraryImport(Library)]
    private static partial int malloc_trim(nuint left);
}
