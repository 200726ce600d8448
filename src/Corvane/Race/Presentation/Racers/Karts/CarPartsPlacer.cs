using Corvane.Race.Simulation;
using Quillon.Collections;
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
            if (character.GetCarPartTemplate(placement.CarPartType, placement.Variant).OrNull() is { } template && Place(template, placement) is { } part)
            {
                parts.Add(part);
            }
        }
        return parts;
    }

    /// <summary>Makes all parts that can be tried on, each in its place and hidden.</summary>
    public Dictionary<CarPart, List<CarPartInstance>> InitialisePreview(Dictionary<CarPartType, Dictionary<CarPart, Dictionary<string, SceneObject>>> templates)
    {
        var parts = new Dictionary<CarPart, List<CarPartInstance>>();
        foreach (CarPartPlacement placement in m_carPartPlacements)
        {
            if (!templates.TryGetValue(placement.CarPartType, out Dictionary<CarPart, Dictionary<string, SceneObject>>? ofType))
            {
                QXOutput.LogError($"Couldn't find CarPartType {placement.CarPartType} when initialising car part preview.");
                continue;
            }
            foreach ((CarPart carPart, Dictionary<string, SceneObject> variants) in ofType)
            {
                if (variants.GetValueOrDefault(placement.Variant) is not { } template)
                {
                    QXOutput.LogError($"Couldn't find CarPart {carPart.GetString()} (variant {placement.Variant}) when initialising car part preview.");
                }
                else if (Place(template, placement) is { } part)
                {
                    part.SceneObject.SetActive(false);
                    parts.TryGetOrNew(carPart).Add(part);
                }
            }
        }
        return parts;
    }

    private static CarPartInstance? Place(SceneObject template, CarPartPlacement placement)
    {
        SceneObject made = Instantiate(template, placement.Parent);
        (made.Transform.LocalPosition, made.Transform.LocalRotation, made.Transform.LocalScale) = (default, Quaternion.Identity, Vector3.One);
        return made.GetComponent<CarPartInstance>();
    }

    /// <summary>Where on the kart a kind of part sits; a variant tells equal places apart.</summary>
    public sealed class CarPartPlacement
    {
        public CarPartType CarPartType { get; set; }

        public Transform? Parent { get; set; }

        public string Variant { get; set; } = "";
    }
}
