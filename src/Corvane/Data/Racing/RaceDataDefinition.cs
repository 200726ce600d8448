using Tarvo.Enums;
using RaceData = ClientDataApi.RaceData;
using SteeringInputSettingsData = ClientDataApi.SteeringInputSettingsData;

namespace Corvane.Data.Racing;

/// <summary>The tuning of the race simulation.</summary>
public sealed partial class RaceDataDefinition(RaceData raceSettings, SteeringInputSettingsData[] steeringSettings)
{
    /// <summary>The values as designers wrote them; what they left out reads 0.</summary>
    public RaceData Settings { get; } = raceSettings;

    /// <summary>In how many steps the values of race snapshots travel.</summary>
    public QuantiseSettings Quantise { get; } = new(
        new(raceSettings.QuantiseSteeringMin, raceSettings.QuantiseSteeringMax, raceSettings.QuantiseSteeringPrecision),
        new(raceSettings.QuantiseRotationMin, raceSettings.QuantiseRotationMax, raceSettings.QuantiseRotationPrecision),
        new(raceSettings.QuantiseSplineDistanceMin, raceSettings.QuantiseSplineDistanceMax, raceSettings.QuantiseSplineDistancePrecision),
        new(raceSettings.QuantiseRibbonOffsetMin, raceSettings.QuantiseRibbonOffsetMax, raceSettings.QuantiseRibbonOffsetPrecision),
        new(raceSettings.QuantiseSpeedMin, raceSettings.QuantiseSpeedMax, raceSettings.QuantiseSpeedPrecision));

    /// <summary>How steering on the screen is measured for a sensitivity: the record for this screen's shape, else the one for all shapes.</summary>
    public SteeringInputSettingsData? GetSteeringInputData(SteeringSensitivity sensitivity)
    {
        const float tolerance = 0.005f;
        SteeringInputSettingsData? fallback = null;
        foreach (SteeringInputSettingsData settings in steeringSettings.Where(settings => settings.Sensitivity == sensitivity))
        {
            if (settings.AspectRatioWidth == 0 && settings.AspectRatioHeight == 0)
            {
                fallback = settings;
            }
            else if (Math.Abs(((float)settings.AspectRatioWidth / settings.AspectRatioHeight) - ((float)Screen.Width / Screen.Height)) <= tolerance)
            {
                return settings;
            }
        }
        return fallback ?? steeringSettings.FirstOrDefault();
    }
}
