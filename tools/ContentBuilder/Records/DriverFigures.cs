using ClientDataApi;
using Tarvo.Enums;

namespace ContentBuilder.Records;

/// <summary>
/// The figures by which the garage compares drivers, made from their handling, so that they cannot differ from what races do. A point is
/// as much as a part of a kart adds for one.
/// </summary>
internal static class DriverFigures
{
    /// <summary>For the driver alone, and beside one of the same synergy team.</summary>
    public static void Fill(CharacterDefinition driver)
    {
        Fill(driver, upgrade => upgrade.Data?[0]);
        Fill(driver, upgrade => upgrade.BoostedData);
    }

    private static void Fill(CharacterDefinition driver, Func<CharacterUpgrades, CharacterUpgradeData?> handling)
    {
        CharacterUpgradeData speed = Data(GachaCardType.CharacterSpeed), power = Data(GachaCardType.CharacterPower), technique = Data(GachaCardType.CharacterTechnique);
        Set(speed, 35 + ((speed.MaxSpeed - 50) / 0.2f), 28 + (speed.StartAcceleration - 28) + ((speed.Acceleration - 20) * 2));
        Set(power, 24 + ((20 - power.ObstacleCollisionSmallSpeedReduction) / 3) + ((111.5f - power.GrindSpeedReduction) / 7), power.MaximumRings);
        Set(technique, 26 + ((technique.SteeringTrackingDelta - 170) / 12),
            25 + (technique.BoostAdditionalSpeed - 14) + ((1.5f - technique.BoostChargeTime) / 0.06f) + ((technique.BoostDuration - 0.95f) * 10));

        CharacterUpgradeData Data(GachaCardType type) => (Array.Find(driver.UpgradeData ?? [], upgrade => upgrade!.Type == type) is { } found ? handling(found) : null) ?? new CharacterUpgradeData();
    }

    /// <summary>Halves always go up: rounded to even numbers, a gain of one point could show as none.</summary>
    private static void Set(CharacterUpgradeData data, float first, float second) =>
        (data.DisplayedStat1, data.DisplayedStat2) = ((int)Math.Round(first, MidpointRounding.AwayFromZero), (int)Math.Round(second, MidpointRounding.AwayFromZero));
}
