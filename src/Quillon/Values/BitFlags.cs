namespace Quillon;

/// <summary>Any number of flags.</summary>
public readonly struct BitFlags(int bitCount) : IEnumerable<BitFlags32>
{
    private readonly BitFlags32[] m_bitFlags32 = new BitFlags32[(bitCount / BitFlags32.MaxBitCount) + 1];

    /// <summary>Where a flag lies: in which word, and at which bit of it.</summary>
    public static void GetBitFlagsIndex(int index, out int wordIndex, out int bitIndex) => (wordIndex, bitIndex) = Math.DivRem(index, BitFlags32.MaxBitCount);

    public bool IsIndexSet(int index)
    {
        GetBitFlagsIndex(index, out int word, out int bit);
        return m_bitFlags32[word].IsIndexSet(bit);
    }

    public void SetIndex(int index, bool value)
    {
        GetBitFlagsIndex(index, out int word, out int bit);
        m_bitFlags32[word].SetIndex(bit, value);
    }

    public void Clear() => Array.Clear(m_bitFlags32);

    /// <summary>Takes over as many flags as this set has room for; the other one has at least as many.</summary>
    public void Copy(BitFlags other) => Array.Copy(other.m_bitFlags32, m_bitFlags32, m_bitFlags32.Length);

    public IEnumerator<BitFlags32> GetEnumerator() => m_bitFlags32.AsEnumerable().GetEnumerator();

    System.Collections.IEnumerator System.Collections.IEnumerable.GetEnumerator() => GetEnumerator();
}
