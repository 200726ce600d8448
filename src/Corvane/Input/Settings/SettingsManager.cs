using Tarvo.Enums;

namespace Corvane.Input;

/// <summary>What the player has set on this device: sound, vibration and how to steer.</summary>
public sealed class SettingsManager : ComponentSingleton<SettingsManager>
{
    public SteeringScheme SteeringScheme { get; set; } = SteeringScheme.BigWheel;

    public SteeringSensitivity SteeringSensitivity { get; set; } = SteeringSensitivity.Medium;
}
