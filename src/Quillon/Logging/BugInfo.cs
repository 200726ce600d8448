namespace Quillon;

/// <summary>A known bug; its id alone tells it from others.</summary>
public readonly struct BugInfo(string id, string name) : IEquatable<BugInfo>
{
    private readonly string m_id = id;

    public bool Equals(BugInfo other) => m_id == other.m_id;

    public override bool Equals(object? obj) => obj is BugInfo other && Equals(other);

    public override int GetHashCode() => m_id.GetHashCode(StringComparison.Ordinal);

    public override string ToString() => $"Bug Info: {m_id} - {name}";
}
