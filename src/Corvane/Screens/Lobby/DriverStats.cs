using Corvane.Data;
using Tarvo.Enums;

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
        Fill(m_speed, driver, one => one.GetUpgradeData(GachaCardType.CharacterSpeed)!.MaxSpeed);
        Fill(m_power, driver, one => one.Mass);
        Fill(m_technique, driver, one => one.GetUpgradeData(GachaCardType.CharacterTechnique)!.SteeringTrackingDelta);
    }

    private static void Fill(Transform bar, CharacterDefinition driver, Func<CharacterDefinition, float> value)
    {
        float low = CharacterDefinition.GetAll().Min(value), high = CharacterDefinition.GetAll().Max(value);
        float share = Weakest + ((1 - Weakest) * Maths.InverseLerp(low, high, value(driver)));
        var fill = (RectTransform)bar.Find("track/fill")!;
        fill.AnchorMax = new Vector2(share, 1);
    }
}
