namespace Quillon;

/// <summary>Names a pool: whoever has the asset finds the pool.</summary>
public sealed class TemplatePoolType : DataAssetWithGuid;
