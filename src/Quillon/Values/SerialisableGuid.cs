namespace Quillon;

/// <summary>Keeps an identifier in a file as its 16 bytes.</summary>
public struct SerialisableGuid : IEquatable<SerialisableGuid>, IEquatable<Guid>
{
    private readonly byte[] m_guidBytes;
    private Guid? m_guid;

    public SerialisableGuid(Guid guid) => (m_guidBytes, m_guid) = (guid.ToByteArray(), guid);

    public SerialisableGuid(byte[] guidBytes) => m_guidBytes = guidBytes;

    public static SerialisableGuid Empty => new(Guid.Empty);

    /// <summary>The identifier; bytes of another number than 16 are an error.</summary>
    public Guid Value => m_guid ??= new Guid(m_guidBytes);

    public static implicit operator Guid(SerialisableGuid holder) => holder.Value;

    public static implicit operator SerialisableGuid(Guid guid) => new(guid);

    public static bool operator ==(SerialisableGuid a, SerialisableGuid b) => a.Equals(b);

    public static bool operator !=(SerialisableGuid a, SerialisableGuid b) => !a.Equals(b);

    public static SerialisableGuid NewGuid() => new(Guid.NewGuid());

    public bool Equals(SerialisableGuid other) => Value == other.Value;

    public bool Equals(Guid other) => Value == other;

    public override bool Equals(object? obj) => obj is SerialisableGuid other && Equals(other);

    public override int GetHashCode() => Value.GetHashCode();

    public override string ToString() => Value.ToString();
}
