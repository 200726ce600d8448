namespace Corvane.Platform;

/// <summary>Shakes what the player holds, unless the player does not want it.</summary>
public sealed class VibrationManager : ComponentSingleton<VibrationManager>
{
    public bool VibrationEnabledInSettings { get; private set; } = true;

    public void SetVibrationFromSettings(bool enabled) => VibrationEnabledInSettings = enabled;
}
