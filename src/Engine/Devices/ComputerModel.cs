using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

/// <summary>Asks the system for the model of the computer.</summary>
internal static partial class ComputerModel
{
    private const string LinuxFile = "/sys/class/dmi/id/product_name";
    private const string MacSetting = "hw.model";

    public static string Read()
    {
        if (OperatingSystem.IsMacOS())
        {
            byte[] name = new byte[64];
            nuint length = (nuint)name.Length;
            return sysctlbyname(MacSetting, name, ref length, 0, 0) == 0 ? Encoding.ASCII.GetString(name, 0, (int)length).TrimEnd('\0') : "";
        }
        try
        {
            return File.Exists(LinuxFile) ? File.ReadAllText(LinuxFile).Trim() : "";
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return "";
        }
    }

    [LibraryImport("libc", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int sysctlbyname(string name, byte[] value, ref nuint length, nint newValue, nuint newLength);
}
