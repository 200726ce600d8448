using Corvane.Platform;

namespace Corvane.Screens.Garage;

/// <summary>How finely living pictures are drawn at each quality that the player can choose.</summary>
public sealed class RenderTextureQualityConfig : DataAsset
{
    public RenderTextureQualityConfigData[] Config { get; set; } = [];

    /// <summary>A texture for so many points of the screen; null when nothing is said about the quality in force.</summary>
    public RenderTexture? Create(Vector2 resolution)
    {
        if (Array.Find(Config, one => one.Quality == SupportedFeatures.GetCurrentLocalSetting()) is not { } entry)
        {
            return null;
        }
        Vector2 size = Vector2.Max(resolution * entry.RenderResolutionScale, Vector2.One);
        return new RenderTexture((int)MathF.Round(size.X), (int)MathF.Round(size.Y), entry.AntiAliasingSamples);
    }

    public sealed class RenderTextureQualityConfigData
    {
        public SupportedFeatures.UserDefinedQualitySetting Quality { get; set; }

        /// <summary>Points of the texture for each one of the screen, in each direction.</summary>
        public float RenderResolutionScale { get; set; } = 1;

        /// <summary>1, 2, 4 or 8.</summary>
        public int AntiAliasingSamples { get; set; } = 1;
    }
}
