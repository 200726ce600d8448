using ClientDataApi;
using Corvane.Race.Simulation;
using Engine;
using Protocol;

namespace ContentBuilder.Kinds;

/// <summary>Writes a template for each driver and each way to steer it, all from the one racer template.</summary>
internal sealed class RacerTemplates : IContentKind
{
    private static readonly (string Suffix, string Character, string Controller)[] s_forms =
        [("", "CharacterLocal", "ControllerPlayer"), ("_ai", "CharacterLocal", "ControllerAI"), ("_network", "CharacterNetwork", "ControllerNetworkSlave")];

    public IEnumerable<string> Build(string source, string output)
    {
        string folder = ContentBundles.FolderOf(output, CharacterLoader.CharactersAssetBundle, "templates");
        if (Directory.Exists(folder))
        {
            Directory.Delete(folder, recursive: true);                      // with the drivers and parts that are gone
        }
        Directory.CreateDirectory(folder);
        GameDefinitions definitions = Definitions.Read(source);
        CharacterDefinition[] drivers = [.. definitions.CharacterCards!.OfType<CharacterDefinition>()];
        foreach (CharacterDefinition driver in drivers)
        {
            Dictionary<string, string> colours = Models.ColoursOf(driver, Directory.GetFiles(Path.Combine(source, "models"), "*.xml"));
            CharacterDefinition like = driver.VariantBase == 0 ? driver : Array.Find(drivers, one => one.Character == driver.VariantBase)!;
            string clothes = definitions.KartOwnerOf(driver.Character) == driver.Character ? "" : driver.Tag!;
            string own = OwnEffects(Path.Combine(source, "racers", $"{like.Tag}.xml"));
            foreach ((string suffix, string character, string controller) in s_forms)
            {
                File.WriteAllText(Path.Combine(folder, $"s_character_{driver.Tag}{suffix}.xml"),
                    $"<Use template=\"racer\" name=\"{driver.Tag}\" driver=\"{driver.Tag}\" manner=\"{like.Tag}\" clothes=\"{clothes}\" primary=\"{colours["main"]}\" secondary=\"{colours["second"]}\">\n  <{character}>{own}</{character}>\n  <{controller}/>\n</Use>\n");
            }
        }
        return [];
    }

    /// <summary>Some drivers show a thing or two differently from all others.</summary>
    private static string OwnEffects(string file) => File.Exists(file) ? string.Concat(ContentFile.Load(file).Elements()) : "";
}
