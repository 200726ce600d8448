using ClientDataApi;
using Corvane.Race.Simulation;
using Engine;

namespace ContentBuilder.Kinds;

/// <summary>Builds the meshes of all models from their recipes, each in several levels of detail, and for every driver its seat and the parts of its kart.</summary>
internal sealed class Models : IContentKind
{
    /// <summary>The farthest grade of a kart, which also throws its shadow, has no smaller solids.</summary>
    private const float SmallestOnFarKarts = 0.7f;

    /// <summary>The grades in which racers are drawn: the player's own, others, and from afar.</summary>
    private static readonly int[] s_racerGrades = [0, 1, 3];

    private static readonly Dictionary<string, string> s_gold = new() { ["main"] = "#FFB700", ["second"] = "#FFE9A0" };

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
        string folder = Path.Combine(output, "meshes"), racers = ContentBundles.FolderOf(output, CharacterLoader.CharactersAssetBundle, "meshes"), stamp = Path.Combine(folder, ".stamp");
        // the code that builds them counts by what it is, not by when it was compiled
        string state = $"{typeof(ModelRecipes).Module.ModuleVersionId} {string.Join(' ', files.Order(StringComparer.Ordinal).Select(file => File.GetLastWriteTimeUtc(file).Ticks))}";
        CharacterDefinition[] drivers = [.. Definitions.Read(source).CharacterCards!.OfType<CharacterDefinition>()];
        if (File.Exists(stamp) && File.ReadAllText(stamp) == state && drivers.All(driver => Array.TrueForAll(s_racerGrades, grade => File.Exists(Path.Combine(racers, $"racer_{driver.Tag}.{grade}.mesh")))))
        {
            return [];
        }
        foreach (string old in new[] { folder, racers }.Where(Directory.Exists))
        {
            Directory.Delete(old, recursive: true);                         // with what was made of recipes that are gone
        }
        Directory.CreateDirectory(folder);
        Directory.CreateDirectory(racers);
        var recipes = new ModelRecipes();
        foreach (string file in files)
        {
            recipes.Load(file);
        }
        var mistakes = new System.Collections.Concurrent.ConcurrentBag<string>();
        IEnumerable<Job> jobs = recipes.Names.Where(name => !IsPart(name)).Select(name => new Job(name, name, new ModelOptions(), [.. Enumerable.Range(0, Model.Details.Length)], IsRacer: false))
            .Concat(RacerJobs(drivers, files));
        Parallel.ForEach(jobs.SelectMany(job => job.Grades.Select(grade => (job, grade))), build =>
        {
            ((string name, string recipe, ModelOptions options, _, bool isRacer), int grade) = build;
            try
            {
                using var writer = new BinaryWriter(File.Create(Path.Combine(isRacer ? racers : folder, $"{name}.{grade}.mesh")));
                recipes.Build(recipe, options with
                {
                    Detail = Model.Details[grade],
                    Smallest = isRacer && grade >= 3 ? SmallestOnFarKarts : 0,
                    Tolerance = isRacer && grade < 3 ? 0 : s_tolerances[grade],
                }).Write(writer);
            }
            catch (ContentException mistake)
            {
                mistakes.Add(mistake.Message);
            }
        });
        if (mistakes.IsEmpty)
        {
            File.WriteAllText(stamp, state);
        }
        return mistakes.Distinct();
    }

    /// <summary>Parts only make sense within other models.</summary>
    private static bool IsPart(string name) => name is "kart" || name.StartsWith("kart_", StringComparison.Ordinal) || name.StartsWith("wheel_", StringComparison.Ordinal) || name.StartsWith("crest_", StringComparison.Ordinal);

    /// <summary>A driver's two colours, which everything around it wears.</summary>
    public static Dictionary<string, string> ColoursOf(CharacterDefinition driver, string[] files)
    {
        string colours = (string)files.SelectMany(file => ContentFile.Load(file).Elements("Model"))
            .First(model => (string?)model.Attribute("name") == driver.Tag).Attribute("colours")!;
        return colours.Split(' ').Select(colour => colour.Split(':')).Where(colour => colour[0] is "main" or "second").ToDictionary(colour => colour[0], colour => colour[1]);
    }

    /// <summary>Drivers on their seats, and the parts of all karts: in the colours of each driver, and in gold.</summary>
    private static IEnumerable<Job> RacerJobs(CharacterDefinition[] drivers, string[] files)
    {
        foreach (CharacterDefinition driver in drivers)
        {
            var options = new ModelOptions { Colours = ColoursOf(driver, files), Parts = new Dictionary<string, string> { ["crest"] = "crest_" + driver.Tag, ["driver"] = driver.Tag! } };
            yield return new Job("racer_" + driver.Tag, "kart", options, s_racerGrades, IsRacer: true);
            yield return new Job("portrait_" + driver.Tag, "kart_with_driver", options, [0], IsRacer: true);
        }
        var gold = new ModelOptions { Colours = s_gold, Finish = "metal" };
        foreach ((string suffix, ModelOptions options) in drivers.Select(driver => (driver.Tag!, new ModelOptions { Colours = ColoursOf(driver, files) })).Append((KartParts.Gold, gold)))
        {
            foreach (string recipe in KartParts.Recipes)
            {
                yield return new Job($"{recipe}_{suffix}", recipe, options with { IsOnGround = !recipe.StartsWith("wheel", StringComparison.Ordinal) }, s_racerGrades, IsRacer: true);
            }
        }
    }

    /// <summary>A model to be built from a recipe.</summary>
    private sealed record Job(string Name, string Recipe, ModelOptions Options, int[] Grades, bool IsRacer);
}
