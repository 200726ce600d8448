using Tarvo.Enums;

namespace Corvane.Screens.Garage;

/// <summary>The templates of a driver's kart.</summary>
/// <param name="CharacterTemplate">The driver with the places for its parts, or null when there is none.</param>
/// <param name="CarPartTemplateLookup">For each place its parts, each by the variants in which it is there; null when the kart takes none.</param>
public readonly record struct CarPartPreviewLoadedData(
    SceneObject? CharacterTemplate, Dictionary<CarPartType, Dictionary<CarPart, Dictionary<string, SceneObject>>>? CarPartTemplateLookup);
