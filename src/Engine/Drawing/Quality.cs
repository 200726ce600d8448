namespace Engine;

/// <summary>How much work goes into the picture. Nothing is spared unless somebody asks for it.</summary>
public static class Quality
{
    private const float LowestScale = 0.1f;

    public static List<QualityPreset> Presets { get; } = [new("Low", 0.5f), new("Medium", 0.75f), new("High", 1)];

    /// <summary>The preset in force.</summary>
    public static QualityPreset Preset { get; private set; } = Presets[^1];

    /// <summary>The most pictures a second, or 0 for as many as the display shows.</summary>
    public static int TargetFrameRate { get; set; }

    /// <summary>Whether a picture waits for the display, so that none is torn. A machine that is a little too slow shows half as many for it.</summary>
    public static bool WaitsForDisplay { get; set; } = true;

    /// <summary>Width and height in which the world is drawn, as a share of the window's. The interface keeps its sharpness.</summary>
    public static float ResolutionScale
    {
        get;
        set => field = Math.Clamp(value, LowestScale, 1);
    } = 1;

    /// <summary>The shadows in force. A map of another size is drawn before the next picture, which takes its time.</summary>
    public static ShadowQuality Shadows
    {
        get;
        set
        {
            int before = field.MapSize;
            field = new ShadowQuality(Math.Clamp(value.MapSize, ShadowQuality.SmallestMap, ShadowQuality.LargestMap), Math.Max(0, value.FlatReach));
            if (field.MapSize != before)
            {
                SceneRenderer.Current?.ForgetShadows();
            }
        }
    } = ShadowQuality.Usual;

    /// <summary>Metres from the eye at which flat shadows begin to fade, and how many later they are gone.</summary>
    public static (float Distance, float Range) ShadowFade { get; set; } = (60, 30);

    /// <summary>Puts a preset into force; a place without one changes nothing.</summary>
    public static void Select(int place) => Preset = place >= 0 && place < Presets.Count ? Presets[place] : Preset;
}
