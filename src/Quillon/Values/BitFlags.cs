namespace Quillon;

/// <summary>32 flags in one number.</summary>
public record struct BitFlags32(int Flags)
{
    public static implicit operator BitFlags32(int flags) => new(flags);

    /// <summary>Whether all flags of a mask are set.</summary>
    public readonly bool IsSet(int mask) => (Flags & mask) == mask;

    public readonly bool IsAnySet(int mask = -1) => (Flags & mask) != 0;

    /// <summary>Whether these flags are set, and no others.</summary>
    public readonly bool IsAllSet(int flags) => Flags == flags;

    public void Set(int mask, bool value) => Flags = value ? Flags | mask : Flags & ~mask;

    public readonly bool IsIndexSet(int index) => IsAnySet(1 << index);

    public void SetIndex(int index, bool value) => Set(1 << index, value);

    public void Clear() => Flags = 0;
}

/// <summary>Any number of flags.</summary>
public readonly struct BitFlags(int bitCount)
{
    private readonly BitFlags32[] m_bitFlags32 = new BitFlags32[(bitCount / 32) + 1];

    public bool IsIndexSet(int index) => m_bitFlags32[index / 32].IsIndexSet(index);

    public void SetIndex(int index, bool value) => m_bitFlags32[index / 32].SetIndex(index, value);

    public void Clear() => Array.Clear(m_bitFlags32);

    public void Copy(BitFlags other) => Array.Copy(other.m_bitFlags32, m_bitFlags32, m_bitFlags32.Length);
}
