namespace Quillon.Texts;

/// <summary>Reads lines such as "key=value". A key without a value has none; the last value of a key counts.</summary>
public sealed class KeyValueParser
{
    public const char DefaultEntrySeparator = '\n';
    public const char DefaultKeyValueSeparator = '=';

    private bool m_trimWhiteSpace = true;
    private bool m_trimNullValues;
    private char m_entrySeparator = DefaultEntrySeparator;
    private char m_keyValueSeparator = DefaultKeyValueSeparator;

    public KeyValueParser TrimWhiteSpace(bool shouldTrim)
    {
        m_trimWhiteSpace = shouldTrim;
        return this;
    }

    /// <summary>Leaves out keys without a value.</summary>
    public KeyValueParser TrimNullValues(bool shouldTrim)
    {
        m_trimNullValues = shouldTrim;
        return this;
    }

    public KeyValueParser SetEntrySeparator(char separator)
    {
        m_entrySeparator = separator;
        return this;
    }

    public KeyValueParser SetKeyValueSeparator(char separator)
    {
        m_keyValueSeparator = separator;
        return this;
    }

    public Dictionary<string, string?> Parse(string? text) => Parse(text?.Split(m_entrySeparator));

    public Dictionary<string, string?> Parse(string[]? textLines)
    {
        var entries = new Dictionary<string, string?>();
        foreach (string line in textLines ?? [])
        {
            string[] parts = string.IsNullOrWhiteSpace(line) ? [] : line.Split(m_keyValueSeparator, 2);
            string[] entry = m_trimWhiteSpace ? Array.ConvertAll(parts, part => part.Trim()) : parts;
            if (entry.Length == 2 || (entry.Length == 1 && !m_trimNullValues))
            {
                entries[entry[0]] = entry.ElementAtOrDefault(1);
            }
        }
        return entries;
    }
}
