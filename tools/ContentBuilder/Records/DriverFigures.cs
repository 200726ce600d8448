using ClientDataApi;
using Tarvo.Enums;

namespace ContentBuilder.Records;

/// <summary>
/// The figures by which the garage compares drivers, made from their handling, so that they cannot differ from what races do. A point is
/// as much as a part of a kart adds for one.
/// </summary>
internal static class DriverFigures
{
    public static void Fill(CharacterDefinition driver)
    {
        CharacterUpgradeData speed = Data(driver, GachaCardType.CharacterSpeed), power = Data(driver, GachaCardType.CharacterPower), technique = Data(driver, GachaCardType.CharacterTechnique);
        Set(speed, 35 + ((speed.MaxSpeed - 50) / 0.2f), 28 + (speed.StartAcceleration - 28) + ((speed.Acceleration - 20) * 2));
        Set(power, 24 + ((20 - power.ObstacleCollisionSmallSpeedReduction) / 3) + ((160 - power.GrindSpeedReduction) / 10) + ((driver.Mass - 1) * 20), power.MaximumRings);
        Set(technique, 26 + ((technique.SteeringTrackingDelta - 170) / 12),
            25 + (technique.BoostAdditionalSpeed - 14) + ((1.5f - technique.BoostChargeTime) / 0.06f) + ((technique.BoostDuration - 0.95f) * 10));
    }

    private static CharacterUpgradeData Data(CharacterDefinition driver, GachaCardType type) =>
        Array.Find(driver.UpgradeData ?? [], upgrade => upgrade!.Type == type)?.Data?[0] ?? new CharacterUpgradeData();

    private static void Set(CharacterUpgradeData data, float first, float second) =>
        (data.DisplayedStat1, data.DisplayedStat2) = ((int)Math.Round(first), (int)Math.Round(second));
}
