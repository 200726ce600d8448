using System.Xml.Linq;
using ClientDataApi;
using Engine;
using RaceServerAPI;

namespace ContentBuilder.Records;

/// <summary>Finds what definitions need in other files and do not have there: a driver its voice, a power-up its weapon, a track its course.</summary>
internal sealed class CompanionChecks(GameDefinitions definitions, string source)
{
    /// <summary>What each driver has of its own, named after its tag.</summary>
    private static readonly (string File, string Element, string Attribute, string Prefix, bool AlsoOfVariants)[] s_ofDrivers =
    [
        ("models/drivers.xml", "Model", "name", "", true),
        ("models/drivers.xml", "Model", "name", "crest_", true),
        ("assets/driver_manners.xml", "DriverManner", "driver", "", false),
        ("sounds/voices.xml", "Voice", "name", "", false),
    ];

    /// <summary>The records that lack something, and what it is.</summary>
    public IEnumerable<(object Record, string Lack)> Run() => [.. OfDrivers(), .. OfPowerups(), .. OfTracks()];

    private IEnumerable<(object Record, string Lack)> OfDrivers() =>
        from needed in s_ofDrivers
        let names = ContentFile.Load(Path.Combine(source, needed.File)).Descendants(needed.Element).Select(one => (string?)one.Attribute(needed.Attribute)).ToHashSet()
        from driver in definitions.CharacterCards ?? []
        where (needed.AlsoOfVariants || driver.VariantBase == 0) && !names.Contains(needed.Prefix + driver.Tag)
        select ((object)driver, $"{driver.Character} needs a <{needed.Element} {needed.Attribute}=\"{needed.Prefix}{driver.Tag}\"> in {needed.File}");

    private IEnumerable<(object Record, string Lack)> OfPowerups()
    {
        foreach (GlimletDefinition powerup in definitions.Glimlets?.OfType<GlimletDefinition>() ?? [])
        {
            string template = Path.Combine(source, "templates", powerup.PowerupTemplate + ".xml");
            if (File.Exists(template) && !ContentFile.Load(template).Descendants().Attributes("m_type").Any(type => type.Value == powerup.Glimlet.ToString()))
            {
                yield return (powerup, $"templates/{powerup.PowerupTemplate}.xml needs m_type=\"{powerup.Glimlet}\"");
            }
            if (!Enum.IsDefined(typeof(PowerupServerMapping), powerup.Glimlet.ToString()))
            {
                yield return (powerup, $"{powerup.Glimlet} needs a number in PowerupServerMapping, in src/Protocol/schema/race-server.schema");
            }
        }
    }

    private IEnumerable<(object Record, string Lack)> OfTracks()
    {
        string[] courses = [.. Directory.GetFiles(Path.Combine(source, "tracks"), "*.xml").Select(File.ReadAllText)];
        return from track in definitions.Tracks ?? []
               let count = courses.Count(course => course.Contains($"scene=\"{track.SceneName}\"", StringComparison.Ordinal))
               where count != 1
               select ((object)track, $"{(count == 0 ? "no course has" : "several courses have")} the scene '{track.SceneName}'");
    }
}
