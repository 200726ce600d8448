using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Marks a template as a part of a kart.</summary>
public sealed class CarPartInstance : Component
{
    private readonly CarPart m_carPart;
    private readonly CarPartVisualConfigurer? m_carPartVisualConfigurer;
    private readonly string m_variant = "";
    private readonly CapsuleCollider? m_collider;

    public CarPart CarPart => m_carPart;

    public string Variant => m_variant;

    public CapsuleCollider? Collider => m_collider;

    public void Initialise(Character character)
    {
        if (m_carPartVisualConfigurer == null)
        {
            Log.Error($"Car Part is missing visual config - {m_carPart.GetString()}");
            return;
        }
        m_carPartVisualConfigurer.Initialise(character);
    }

    public void OverrideVariant(CarPartVisualConfigurer.Variant variant) => m_carPartVisualConfigurer.OrNull()?.SetVariant(variant);

    public void ResetVariant() => m_carPartVisualConfigurer.OrNull()?.ResetVariant();

    public void SetHighlightStrength(float strength) => m_carPartVisualConfigurer.OrNull()?.SetHighlightStrength(strength);
}
