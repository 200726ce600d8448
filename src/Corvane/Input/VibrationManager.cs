using System.Collections;
using Corvane.Input.Mapping;
using Tarvo.Enums;

namespace Corvane.Input;

/// <summary>Shakes the gamepad that the player holds, unless the player does not want it.</summary>
public sealed class VibrationManager : ComponentSingleton<VibrationManager>
{
    private readonly VibrationEventData[] m_vibrationEventDefinitions = [];

    public bool VibrationEnabledInSettings { get; private set; } = true;

    /// <summary>Whether something is connected that can shake.</summary>
    public static bool IsAvailable => Enumerable.Range(0, Engine.Input.GamepadNames.Count).Any(Engine.Input.CanRumble);

    public void SetVibrationFromSettings(bool enabled) => VibrationEnabledInSettings = enabled;

    /// <summary>Plays all patterns of something that happened.</summary>
    public void TriggerEvent(VibrationEvent happened)
    {
        if (happened == VibrationEvent.None || !VibrationEnabledInSettings || !IsAvailable)
        {
            return;
        }
        foreach (VibrationEventData definition in m_vibrationEventDefinitions)
        {
            if (definition.VibrationEvent == happened)
            {
                StartRoutine(Play(definition));
            }
        }
    }

    /// <summary>Shakes the gamepad once; players with other devices, or who do not want it, feel nothing.</summary>
    public static void Vibrate(VibrationType type)
    {
        if (type == VibrationType.None || Instance is not { VibrationEnabledInSettings: true })
        {
            return;
        }
        (float heavy, float light, float seconds) = type switch
        {
            VibrationType.Selection => (0, 0.25f, 0.05f),
            VibrationType.ImpactLight => (0, 0.5f, 0.08f),
            VibrationType.ImpactMedium => (0.4f, 0.5f, 0.12f),
            VibrationType.ImpactHeavy => (0.9f, 0.7f, 0.2f),
            VibrationType.NotificationSuccess => (0, 0.7f, 0.15f),
            VibrationType.NotificationWarning => (0.5f, 0.3f, 0.25f),
            VibrationType.NotificationFailure => (0.8f, 0.3f, 0.35f),
            _ => (0f, 0f, 0f),
        };
        Engine.Input.Rumble(ControlMapping.LastJoystickIndex, heavy, light, seconds);
    }

    private static IEnumerator Play(VibrationEventData definition)
    {
        foreach (VibrationEventData.Vibrations step in definition.VibrationEvents)
        {
            for (int again = 0; again <= step.Repeat; again++)
            {
                if (step.Delay > 0)
                {
                    yield return new WaitForRealSeconds(step.Delay);
                }
                Vibrate(step.VibrationType);
            }
        }
    }
}
