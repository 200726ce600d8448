using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Puts the parts that a player chose on the body of a kart.</summary>
public sealed class CarPartsPlacer : Component
{
    private readonly CarPartPlacement[] m_carPartPlacements = [];

    public IReadOnlyList<CarPartPlacement> CarPartPlacements => m_carPartPlacements;

    /// <summary>Makes the racer's parts, each in its place; those that were not loaded are left out.</summary>
    public List<CarPartInstance> Initialise(CharacterBase character)
    {
        var parts = new List<CarPartInstance>();
        foreach (CarPartPlacement placement in m_carPartPlacements)
        {
            SceneObject? template = character.GetCarPartTemplate(placement.CarPartType, placement.Variant);
            if (template != null && Instantiate(template, placement.Parent) is var made && made.GetComponent<CarPartInstance>().OrNull() is { } part)
            {
                (made.Transform.LocalPosition, made.Transform.LocalRotation, made.Transform.LocalScale) = (default, Quaternion.Identity, Vector3.One);
                parts.Add(part);
            }
        }
        return parts;
    }

    /// <summary>Where on the kart a kind of part sits; a variant tells equal places apart.</summary>
    public sealed class CarPartPlacement
    {
        public CarPartType CarPartType { get; set; }

        public Transform? Parent { get; set; }

        public string Variant { get; set; } = "";
    }
}
