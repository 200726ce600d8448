namespace Quillon;

/// <summary>Turns names into the numbers that stand for them in files, on the wire and in enumerations.</summary>
public static class QXCRC32
{
    private const uint Polynomial = 0xEDB88320;
    private const uint CRCSeed = 0xFFFFFFFF;

    private static readonly uint[] s_table = MakeTable();

    /// <summary>How the letters of a name are changed before it is hashed.</summary>
    public enum Case { Upper, Lower, AsIs }

    /// <summary>The number of a name; 0 for no text. Only the low byte of each character counts.</summary>
    public static uint Generate(string? crcSource, Case stringCase = Case.Upper)
    {
        if (string.IsNullOrEmpty(crcSource))
        {
            return 0;
        }
        uint crc = CRCSeed;
        foreach (char letter in GetStringForCase(crcSource, stringCase))
        {
            crc = Add(crc, (byte)letter);
        }
        return crc;
    }

    public static uint Generate(ReadOnlySpan<byte> crcSource)
    {
        uint crc = crcSource.IsEmpty ? 0 : CRCSeed;
        foreach (byte value in crcSource)
        {
            crc = Add(crc, value);
        }
        return crc;
    }

    /// <summary>The same number with a sign, as enumerations hold it.</summary>
    public static int GenerateInt(string? crcSource, Case stringCase = Case.Upper) => (int)Generate(crcSource, stringCase);

    public static string GetStringForCase(string crcSource, Case stringCase) => stringCase switch
    {
        Case.Upper => crcSource.ToUpperInvariant(),
        Case.Lower => crcSource.ToLowerInvariant(),
        _ => crcSource,
    };

    private static uint Add(uint crc, byte value) => s_table[(byte)(crc ^ value)] ^ (crc >> 8);

    private static uint[] MakeTable()
    {
        var table = new uint[256];
        for (uint i = 0; i < table.Length; i++)
        {
            uint entry = i;
            for (int bit = 0; bit < 8; bit++)
            {
                entry = (entry >> 1) ^ ((entry & 1) != 0 ? Polynomial : 0);
            }
            table[i] = entry;
        }
        return table;
    }
}
