using System.Text.Json;

namespace Corvane.Race.Presentation;

/// <summary>How a zone looks, from "zones.json".</summary>
public sealed class ZoneLook
{
    private ZoneLook(JsonElement zone)
    {
        Road = ReadRoad(zone.GetProperty("road"));
        Light = ReadLight(zone);
        Vector3[] soil = [.. zone.GetProperty("soil").EnumerateArray().Select(ColourOf)];
        Soil = (soil[0], soil[1]);
        Steep = zone.TryGetProperty("steep", out JsonElement steep) ? steep.GetSingle() : 0;
        Landmark = zone.GetProperty("landmark").GetString()!;
        Air = zone.TryGetProperty("air", out JsonElement air) ? air.GetString() : null;
        if (zone.TryGetProperty("water", out JsonElement water))
        {
            Water = new WaterLook(water.GetProperty("level").GetSingle(), ColourOf(water.GetProperty("shallow")), ColourOf(water.GetProperty("deep")));
        }
        foreach (JsonProperty plant in zone.GetProperty("plants").EnumerateObject().Where(plant => plant.Value.ValueKind == JsonValueKind.Array))
        {
            float[] numbers = [.. plant.Value.EnumerateArray().Select(number => number.GetSingle())];
            Plants.Add(new Planting(plant.Name, numbers[0], numbers[1], numbers[2], numbers.ElementAtOrDefault(3), numbers.ElementAtOrDefault(4)));
        }
        FloatsInClouds = zone.GetProperty("plants").TryGetProperty("cloud", out _);
    }

    public SceneLight Light { get; }

    public RoadLook Road { get; }

    /// <summary>The ground's two colours.</summary>
    public (Vector3 First, Vector3 Second) Soil { get; }

    /// <summary>How readily the second colour shows on slopes; 0 lets it lie in patches.</summary>
    public float Steep { get; }

    public WaterLook? Water { get; }

    public string Landmark { get; }

    /// <summary>The template of what fills the air, or null.</summary>
    public string? Air { get; }

    public List<Planting> Plants { get; } = [];

    /// <summary>Whether there is no land, only a sea of clouds far below.</summary>
    public bool FloatsInClouds { get; }

    public static ZoneLook Load(string zone)
    {
        using JsonDocument zones = Open();
        return new ZoneLook(zones.RootElement.GetProperty(zone));
    }

    /// <summary>Fails unless the file can be read and has all these zones.</summary>
    public static void Check(IEnumerable<string> names)
    {
        using JsonDocument zones = Open();
        if (names.FirstOrDefault(zone => !zones.RootElement.TryGetProperty(zone, out _)) is { } unknown)
        {
            throw new InvalidDataException($"there is no zone '{unknown}'");
        }
    }

    private static JsonDocument Open() => JsonDocument.Parse(File.ReadAllBytes(Path.Combine(Paths.Shipped, "zones.json")));

    private static RoadLook ReadRoad(JsonElement road) => new(
        ColourOf(road.GetProperty("surface")), ColourOf(road.GetProperty("band")), ColourOf(road.GetProperty("line")), ColourOf(road.GetProperty("kerb")),
        ColourOf(road.GetProperty("kerbAlternate")), ColourOf(road.GetProperty("verge")), ColourOf(road.GetProperty("vergeInner")), ColourOf(road.GetProperty("wood")),
        road.GetProperty("luminous").GetBoolean());

    private static SceneLight ReadLight(JsonElement zone)
    {
        JsonElement sky = zone.GetProperty("sky"), sun = zone.GetProperty("sun"), ambient = zone.GetProperty("ambient"), fog = zone.GetProperty("fog"), rim = zone.GetProperty("rim");
        float ambientPower = Number(ambient, "power");
        (float azimuth, float elevation) = (Number(sun, "azimuth") * Maths.DegreesToRadians, Number(sun, "elevation") * Maths.DegreesToRadians);
        return new SceneLight
        {
            ToSun = new Vector3(MathF.Sin(azimuth) * MathF.Cos(elevation), MathF.Sin(elevation), MathF.Cos(azimuth) * MathF.Cos(elevation)),
            Sun = LightOf(sun, "colour", Number(sun, "power")),
            Sky = LightOf(ambient, "sky", ambientPower),
            Equator = LightOf(ambient, "equator", ambientPower),
            Ground = LightOf(ambient, "ground", ambientPower),
            MirrorSky = ColourOf(zone.GetProperty("mirror").GetProperty("sky")),
            MirrorGround = ColourOf(zone.GetProperty("mirror").GetProperty("ground")),
            Fog = ColourOf(fog.GetProperty("colour")),
            FogTowardsSun = ColourOf(fog.GetProperty("towardsSun")),
            FogShape = new Vector3(Number(fog, "density"), Number(fog, "start"), Number(fog, "most")),
            Rim = LightOf(rim, "colour", Number(rim, "power")),
            Exposure = Number(zone, "exposure"),
            Zenith = ColourOf(sky.GetProperty("zenith")),
            Middle = ColourOf(sky.GetProperty("middle")),
            Horizon = ColourOf(sky.GetProperty("horizon")),
            Disc = ColourOf(sky.GetProperty("disc")),
            SkyShape = new Vector3(Number(sky, "glow"), Number(sky, "discSize"), Number(sky, "stars")),
        };
    }

    private static float Number(JsonElement parent, string name) => parent.GetProperty(name).GetSingle();

    private static Vector3 LightOf(JsonElement parent, string name, float power) => ColourOf(parent.GetProperty(name)) is var colour ? colour * colour * power : default;

    private static Vector3 ColourOf(JsonElement text) => Colour.Parse(text.GetString()!) is var colour ? new Vector3(colour.R, colour.G, colour.B) : default;
}
