namespace Quillon;

/// <summary>Something that can be had in several qualities; features compare by their names.</summary>
public sealed class ScalableFeature : DataAsset
{
    public string ID { get; private set; } = "";
}
