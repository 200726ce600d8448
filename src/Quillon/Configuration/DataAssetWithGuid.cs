namespace Quillon;

/// <summary>A data asset that is known by an identifier: two with the same one are equal.</summary>
public abstract class DataAssetWithGuid : DataAsset, IEquatable<DataAssetWithGuid>
{
    private readonly string m_guid = "";

    public static bool operator ==(DataAssetWithGuid? lhs, DataAssetWithGuid? rhs) =>
        ReferenceEquals(lhs, rhs) || (IsAlive(lhs) ? lhs!.Equals(rhs) : !IsAlive(rhs));

    public static bool operator !=(DataAssetWithGuid? lhs, DataAssetWithGuid? rhs) => !(lhs == rhs);

    public string GetGUID() => m_guid;

    public bool Equals(DataAssetWithGuid? other) => IsAlive(other) && other!.m_guid == m_guid;

    public override bool Equals(object? obj) => Equals(obj as DataAssetWithGuid);

    public override int GetHashCode() => m_guid.GetHashCode(StringComparison.Ordinal);

    /// <summary>For an editor: sets the fields of a new asset.</summary>
    public virtual void Reset() { }

    /// <summary>For an editor: comes after a change of the fields.</summary>
    public virtual void EditorValidate() { }
}
