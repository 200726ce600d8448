using System.Xml.Linq;
using ClientDataApi;
using Engine;
using CharacterProfile = Tarvo.Enums.CharacterProfile;

namespace ContentBuilder.Kinds;

/// <summary>Builds the meshes of all models from their recipes, each in several levels of detail, and a kart with its driver for every driver.</summary>
internal sealed class Models : IContentKind
{
    /// <summary>The farthest grade of a kart, which also throws its shadow, has no smaller solids.</summary>
    private const float SmallestOnFarKarts = 0.7f;

    /// <summary>How far surfaces may move in each grade: as much as a pixel shows where the grade begins to serve.</summary>
    private static readonly float[] s_tolerances = [0, 0.01f, 0.02f, 0.05f, 0.15f];

    /// <summary>What the recipes of a content folder are called.</summary>
    public static HashSet<string> NamesIn(string source)
    {
        var recipes = new ModelRecipes();
        Array.ForEach(Directory.GetFiles(Path.Combine(source, "models"), "*.xml"), recipes.Load);
        return [.. recipes.Names];
    }

    public IEnumerable<string> Build(string source, string output)
    {
        string[] files = Directory.GetFiles(Path.Combine(source, "models"), "*.xml");
        string folder = Path.Combine(output, "meshes"), stamp = Path.Combine(folder, ".stamp");
        DateTime newest = files.Append(typeof(ModelRecipes).Assembly.Location).Max(File.GetLastWriteTimeUtc);
        if (File.Exists(stamp) && File.GetLastWriteTimeUtc(stamp) >= newest)
        {
            return [];
        }
        Directory.CreateDirectory(folder);
        var recipes = new ModelRecipes();
        foreach (string file in files)
        {
            recipes.Load(file);
        }
        var mistakes = new System.Collections.Concurrent.ConcurrentBag<string>();
        IEnumerable<(string Name, string Recipe, ModelOptions Options)> jobs = recipes.Names.Where(name => !IsPart(name)).Select(name => (name, name, new ModelOptions()))
            .Concat(Definitions.Read(source).CharacterCards!.Select(driver => ("racer_" + driver!.Tag, "kart", OptionsOf(driver, files))));
        Parallel.ForEach(jobs.SelectMany(job => Model.Details.Select((detail, level) => (job, detail, level))), build =>
        {
            ((string name, string recipe, ModelOptions options), float detail, int level) = build;
            try
            {
                using var writer = new BinaryWriter(File.Create(Path.Combine(folder, $"{name}.{level}.mesh")));
                bool isKart = recipe == "kart";
                recipes.Build(recipe, options with
                {
                    Detail = detail, Smallest = isKart && level >= 3 ? SmallestOnFarKarts : 0, Tolerance = isKart && level < 3 ? 0 : s_tolerances[level],
                }).Write(writer);
            }
            catch (ContentException mistake)
            {
                mistakes.Add(mistake.Message);
            }
        });
        if (mistakes.IsEmpty)
        {
            File.WriteAllText(stamp, "");
        }
        return mistakes.Distinct();
    }

    /// <summary>Parts only make sense within other models.</summary>
    private static bool IsPart(string name) => name is "kart" || name.StartsWith("kart_", StringComparison.Ordinal) || name.StartsWith("wheel_", StringComparison.Ordinal) || name.StartsWith("crest_", StringComparison.Ordinal);

    /// <summary>A driver's two colours, which everything around it wears.</summary>
    public static Dictionary<string, string> ColoursOf(CharacterDefinition driver, string[] files)
    {
        string colours = (string)files.SelectMany(file => XDocument.Load(file).Root!.Elements("Model"))
            .First(model => (string?)model.Attribute("name") == driver.Tag).Attribute("colours")!;
        return colours.Split(' ').Select(colour => colour.Split(':')).Where(colour => colour[0] is "main" or "second").ToDictionary(colour => colour[0], colour => colour[1]);
    }

    /// <summary>The kart is of the family that fits the driver's way of driving, as its engine sounds.</summary>
    private static ModelOptions OptionsOf(CharacterDefinition driver, string[] files)
    {
        string family = driver.CharacterProfile switch
        {
            CharacterProfile.Aggressive => "power",
            CharacterProfile.Competitive => "speed",
            CharacterProfile.Defensive => "technique",
            _ => "neutral",
        };
        return new ModelOptions
        {
            Colours = ColoursOf(driver, files),
            Parts = new Dictionary<string, string>
            {
                ["front"] = "kart_front_" + family, ["rear"] = "kart_rear_" + family, ["wheel"] = "wheel_" + family, ["crest"] = "crest_" + driver.Tag, ["driver"] = driver.Tag!,
            },
        };
    }
}
