namespace Quillon;

/// <summary>A data asset that is known by an identifier: two with the same one are equal.</summary>
public abstract class DataAssetWithGuid : DataAsset, IEquatable<DataAssetWithGuid>
{
    private readonly string m_guid = "";

    public string GetGUID() => m_guid;

    public bool Equals(DataAssetWithGuid? other) => other != null && other.m_guid == m_guid;

    public override bool Equals(object? obj) => Equals(obj as DataAssetWithGuid);

    public override int GetHashCode() => m_guid.GetHashCode(StringComparison.Ordinal);
}
