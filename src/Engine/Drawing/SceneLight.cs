namespace Engine;

/// <summary>The light, fog and sky of a place. Colours are given as they are seen and squared on their way to the shaders.</summary>
public sealed record SceneLight
{
    /// <summary>Towards the sun.</summary>
    public Vector3 ToSun { get; init; } = Vector3.Normalize(new Vector3(-0.4f, 0.7f, -0.5f));

    public Vector3 Sun { get; init; } = Vector3.One;

    public Vector3 Sky { get; init; } = new(0.6f);

    public Vector3 Equator { get; init; } = new(0.55f);

    public Vector3 Ground { get; init; } = new(0.4f);

    public Vector3 MirrorSky { get; init; } = new(0.7f);

    public Vector3 MirrorGround { get; init; } = new(0.4f);

    public Vector3 Fog { get; init; } = new(0.8f);

    public Vector3 FogTowardsSun { get; init; } = new(0.9f);

    /// <summary>Density a metre, first metre, greatest share.</summary>
    public Vector3 FogShape { get; init; } = new(0.003f, 60, 0.85f);

    public Vector3 Rim { get; init; }

    public float Exposure { get; init; } = 1.15f;

    public Vector3 Zenith { get; init; } = new(0.1f, 0.2f, 0.7f);

    public Vector3 Middle { get; init; } = new(0.3f, 0.5f, 0.9f);

    public Vector3 Horizon { get; init; } = new(0.9f);

    public Vector3 Disc { get; init; } = Vector3.One;

    /// <summary>Glow round the sun, size of its disc as a cosine, stars.</summary>
    public Vector3 SkyShape { get; init; } = new(0.3f, 0.999f, 0);

    /// <summary>The second set of lights, for racers and what can be taken or hit: they keep their colours at night.</summary>
    public SceneLight ForRacers()
    {
        var grey = new Vector3(Math.Max(0.62f, (Sky.X + Sky.Y + Sky.Z) / 3));
        var white = new Vector3(Math.Max(0.9f, (Sun.X + Sun.Y + Sun.Z) / 3));
        return this with
        {
            Sky = Vector3.Lerp(Sky, grey, 0.65f),
            Equator = Vector3.Lerp(Equator, grey, 0.65f),
            Ground = Vector3.Lerp(Ground, grey * 0.8f, 0.65f),
            Sun = Vector3.Lerp(Sun, white, 0.5f),
        };
    }

    /// <summary>Tells a shader all about the light, as seen from a place.</summary>
    internal void SetOn(Shader shader, Vector3 eye)
    {
        shader.Set("uCamera", eye);
        shader.Set("uToSun", ToSun);
        shader.Set("uFog", Fog * Fog);
        shader.Set("uFogSun", FogTowardsSun * FogTowardsSun);
        shader.Set("uFogShape", FogShape);
        shader.Set("uExposure", Exposure);
        shader.Set("uSun", Sun);
        shader.Set("uSky", Sky);
        shader.Set("uEquator", Equator);
        shader.Set("uGround", Ground);
        shader.Set("uMirrorSky", MirrorSky * MirrorSky);
        shader.Set("uMirrorGround", MirrorGround * MirrorGround);
    }
}
