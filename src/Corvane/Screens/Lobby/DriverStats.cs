using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Tarvo.Enums;
using CharacterUpgradeData = ClientDataApi.CharacterUpgradeData;

namespace Corvane.Screens.Lobby;

/// <summary>Shows what a driver is good at, beside all others.</summary>
public sealed class DriverStats : Component
{
    private const float Weakest = 0.3f;

    private readonly Text m_name = null!;
    private readonly Text m_profile = null!;
    private readonly Transform m_speed = null!;
    private readonly Transform m_power = null!;
    private readonly Transform m_technique = null!;

    public void Show(Characters character)
    {
        CharacterDefinition driver = CharacterDefinition.Get(character)!;
        m_name.Content = driver.Name;
        m_profile.Content = driver.ProfileTypeName;
        Fill(m_speed, driver, one => Handling(one, GachaCardType.CharacterSpeed, data => data.MaxSpeed));
        Fill(m_power, driver, one => -Handling(one, GachaCardType.CharacterPower, data => data.ObstacleCollisionMediumSpeedReduction));
        Fill(m_technique, driver, one => Handling(one, GachaCardType.CharacterTechnique, data => data.SteeringTrackingDelta));
    }

    /// <summary>What the driver's cards and the parts of its kart bring together.</summary>
    private static float Handling(CharacterDefinition driver, GachaCardType type, Func<CharacterUpgradeData, float> value) =>
        value(driver.GetUpgradeData(type)!) + CharactersManager.GetCharacterState(driver.CharacterID).CarParts.Values.Sum(part => value(CarPartDefinition.Get(part)!.Handling));

    private static void Fill(Transform bar, CharacterDefinition driver, Func<CharacterDefinition, float> value)
    {
        float low = CharacterDefinition.GetAll().Min(value), high = CharacterDefinition.GetAll().Max(value);
        float share = Weakest + ((1 - Weakest) * Maths.InverseLerp(low, high, value(driver)));
        var fill = (RectTransform)bar.Find("track/fill")!;
        fill.AnchorMax = new Vector2(share, 1);
    }
}
