namespace Protocol.Generator;

/// <summary>The numbers that names stand for on the wire.</summary>
internal static class Hashes
{
    /// <summary>The id of a message class: h = 31 h + c over its short name.</summary>
    public static int OfMessage(string name)
    {
        int hash = 0;
        foreach (char c in name)
        {
            hash = unchecked((31 * hash) + c);
        }
        return hash;
    }

    /// <summary>The value of an enumeration's member: the CRC-32 of its name in capitals, without the final inversion.</summary>
    public static int OfMember(string name)
    {
        uint crc = 0xFFFFFFFF;
        foreach (char c in name.ToUpperInvariant())
        {
            crc ^= (byte)c;
            for (int bit = 0; bit < 8; bit++)
            {
                crc = (crc >> 1) ^ ((crc & 1) != 0 ? 0xEDB88320 : 0);
            }
        }
        return unchecked((int)crc);
    }
}
