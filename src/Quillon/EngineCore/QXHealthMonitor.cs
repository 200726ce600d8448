using System.Globalization;

namespace Quillon;

/// <summary>What running the game costs the device; a desktop tells nothing of it.</summary>
public static class QXHealthMonitor
{
    public static void Start() { }

    public static void Stop() { }

    /// <summary>Battery level, bytes sent and bytes received, with commas between them.</summary>
    public static string GetDeviceHealthData() => "0,0,0";

    public static HealthData GetHealthData()
    {
        string[] parts = GetDeviceHealthData().Split(',');
        if (parts.Length != 3)
        {
            QXOutput.LogError($"Invalid health data received ({default(HealthData)})");
            return default;
        }
        int[] numbers = Array.ConvertAll(parts, part => int.TryParse(part, CultureInfo.InvariantCulture, out int number) ? number : 0);
        return new HealthData(numbers[0], numbers[1], numbers[2]);
    }

    public readonly record struct HealthData(int BatteryLevel, int NetworkSent, int NetworkReceived);
}
