using ClientDataApi;
using Corvane.Race.Simulation;
using Protocol;
using Tarvo.Enums;
using CarPartDefinition = ClientDataApi.CarPartDefinition;
using CharacterDefinition = ClientDataApi.CharacterDefinition;

namespace ContentBuilder.Kinds;

/// <summary>Writes a template for each part of each driver's kart, and one more in the colours of each other driver who wears it.</summary>
internal sealed class KartParts : IContentKind
{
    /// <summary>What golden parts have in place of their driver's name: they are alike for all.</summary>
    public const string Gold = "gold";

    private static readonly Dictionary<CarPartType, string> s_places = new() { [CarPartType.Front] = "kart_front", [CarPartType.Rear] = "kart_rear", [CarPartType.Wheels] = "wheel" };

    private static readonly Dictionary<CarPartCategory, string> s_families = new()
    {
        [CarPartCategory.Neutral] = "neutral",
        [CarPartCategory.NeutralGold] = "neutral",
        [CarPartCategory.Speed] = "speed",
        [CarPartCategory.SpeedGold] = "speed",
        [CarPartCategory.Tech] = "technique",
        [CarPartCategory.TechGold] = "technique",
        [CarPartCategory.Power] = "power",
        [CarPartCategory.PowerGold] = "power",
    };

    /// <summary>The recipes of all parts.</summary>
    public static IEnumerable<string> Recipes => s_places.Values.SelectMany(_ => s_families.Values.Distinct(), (place, family) => $"{place}_{family}");

    public IEnumerable<string> Build(string source, string output)
    {
        string folder = ContentBundles.FolderOf(output, CharacterLoader.CharactersAssetBundle, "templates");
        GameDefinitions definitions = Definitions.Read(source);
        Dictionary<Characters, Characters> owners = definitions.CharacterCards!.ToDictionary(driver => driver!.Character, driver => definitions.KartOwnerOf(driver!.Character));
        foreach (CarPartDefinition part in definitions.CarParts!.OfType<CarPartDefinition>())
        {
            foreach (CharacterDefinition driver in definitions.CharacterCards!.Where(driver => owners[driver!.Character] == part.Character)!)
            {
                string name = part.CarPart.GetString(), file = driver.Character == part.Character ? name : $"{name}_{driver.Tag}";
                string model = $"{s_places[part.CarPartType]}_{s_families[part.CarPartCategory]}_{(part.IsGold ? Gold : driver.Tag)}";
                File.WriteAllText(Path.Combine(folder, file + ".xml"), $"<Use template=\"car_part\" name=\"{name}\" part=\"{name}\" model=\"{model}\"/>\n");
            }
        }
        return [];
    }
}
