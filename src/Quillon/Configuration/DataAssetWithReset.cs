namespace Quillon;

/// <summary>A data asset whose state an editor would set back between two plays.</summary>
public abstract class DataAssetWithReset : DataAssetWithGuid
{
    protected virtual void OnEnable() { }

    protected virtual void OnDisable() { }
}
