/*
 * Holds a save's values in memory between the store's files and the code that uses them. Whatever
 * is added becomes culture-invariant text, and the typed readers parse that text again at each
 * call. Lookups by name first turn the name into its hash through QXPropertyStore.GetCRC, then
 * search the list from the front. The store fills the list with hashes and texts when it reads a
 * file, and writes the entries out in list order when it saves.
 */
using System.Globalization;
using Quillon.Collections;
using Quillon.Texts;

namespace Quillon;

/// <summary>Named values, all kept as text. Names count by their hash, so that their case does not matter; files hold the hash alone.</summary>
public sealed class QXPropertyList
{
    private const NumberStyles DecimalStyle = NumberStyles.Float | NumberStyles.AllowThousands;

    /// <summary>In the order in which they came.</summary>
    public List<Property> Properties { get; set; } = [];

    /// <summary>Sets a value, or adds it. Null and an empty name change nothing.</summary>
    public void AddProperty<T>(string? propertyName, T? property) => AddProperty(propertyName, QXPropertyStore.GetCRC(propertyName), property);

    /// <summary>
    /// Reading a file comes here with a null name and the stored hash, so such entries stay
    /// nameless until code uses them. If a hash comes twice, the later value wins but keeps the
    /// place of the first.
    /// </summary>
    public void AddProperty<T>(string? propertyName, uint propertyNameCRC, T? property)
    {
        // Hash 0 stands for no name, and GetProperty would never find an entry kept under it.
        if (propertyNameCRC == 0 || property is null)
        {
            return;
        }
        string value = Convert.ToString(property, CultureInfo.InvariantCulture) ?? "";
        // A file gives each value exactly one line, so a break inside a value would shift all
        // entries after it.
        if (value.AsSpan().ContainsAny('\r', '\n'))
        {
            QXOutput.LogWarning($"The value of '{propertyName}' had line breaks; they are kept as spaces");
            // The pair goes first, so that "a\r\nb" becomes "a b" with one space, not two.
            value = value.Replace("\r\n", " ", StringComparison.Ordinal).Replace('\r', ' ').Replace('\n', ' ');
        }
        if (GetProperty(propertyNameCRC) is { } known)
        {
            // A name that is already known stays; only a nameless entry takes the caller's.
            known.Name ??= propertyName;
            known.Value = value;
        }
        else
        {
            Properties.Add(new Property(propertyName, propertyNameCRC, value));
        }
    }

    /// <summary>The entry, or null.</summary>
    public Property? GetProperty(string? propertyName) => GetProperty(QXPropertyStore.GetCRC(propertyName));

    public Property? GetProperty(uint propertyNameCRC) => propertyNameCRC == 0 ? null : Properties.Find(property => property.NameCRC == propertyNameCRC);

    public bool TryGetProperty(string? propertyName, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Property? property) => (property = GetProperty(propertyName)) is not null;

    public bool PropertyValid(string? propertyName) => GetProperty(propertyName) is not null;

    /// <summary>Gives an entry that came from a file its name back.</summary>
    public bool AssociateNameWithProperty(string? propertyName)
    {
        if (!TryGetProperty(propertyName, out Property? property))
        {
            return false;
        }
        // The entry was found by this name's hash, so only the spelling can change, never the key.
        property.Name = propertyName;
        return true;
    }

    public bool RemoveProperty(string? propertyName) => RemoveProperty(QXPropertyStore.GetCRC(propertyName));

    public bool RemoveProperty(uint propertyNameCRC) => GetProperty(propertyNameCRC) is { } property && Properties.Remove(property);

    public string AsString(string propertyName, string defaultValue = "") => GetProperty(propertyName)?.Value ?? defaultValue;

    /// <summary>
    /// The default stands in for a missing entry only. Text that is there but is no number, or one
    /// out of range, throws, as in the other number readers.
    /// </summary>
    public int AsInt(string propertyName, int defaultValue = 0) => Parse(propertyName, defaultValue);

    public uint AsUInt(string propertyName, uint defaultValue = 0) => Parse(propertyName, defaultValue);

    public long AsLong(string propertyName, long defaultValue = 0) => Parse(propertyName, defaultValue);

    public ulong AsULong(string propertyName, ulong defaultValue = 0) => Parse(propertyName, defaultValue);

    /// <summary>
    /// Takes "True" or "true" but throws on "1".
    /// </summary>
    public bool AsBool(string propertyName, bool defaultValue = false) => TryGetProperty(propertyName, out Property? property) ? bool.Parse(property.Value) : defaultValue;

    public float AsFloat(string propertyName, float defaultValue = 0) => ParseDecimal(propertyName, defaultValue);

    public double AsDouble(string propertyName, double defaultValue = 0) => ParseDecimal(propertyName, defaultValue);

    /// <summary>The member of this name; an unknown name gives the default.</summary>
    public T AsEnum<T>(string propertyName, T defaultValue = default) where T : struct, Enum =>
        EnumUtilities.SafeParse(GetProperty(propertyName)?.Value, defaultValue);

    /// <summary>Repairs a decimal number that was once written with the separator of some language.</summary>
    public static string SafeParseDecimal(string propertyName, string propertyValue)
    {
        // A comma takes precedence, and a slash counts only where there is none: "1,5" and "1/5"
        // both become "1.5", while "1.5" passes without a log entry.
        char separator = propertyValue.Contains(',', StringComparison.Ordinal) ? ',' : '/';
        if (propertyValue.Contains(separator, StringComparison.Ordinal))
        {
            QXOutput.LogError($"Property Name: {propertyName} Value: {propertyValue} was not saved using the InvariantCulture, replacing ',' with '.'");
            propertyValue = propertyValue.Replace(separator, '.');
        }
        return string.IsNullOrWhiteSpace(propertyValue) ? propertyValue : propertyValue.MakeAlphanumeric('.', '+', '-');
    }

    private T ParseDecimal<T>(string propertyName, T defaultValue) where T : INumberBase<T> => TryGetProperty(propertyName, out Property? property)
        ? T.Parse(SafeParseDecimal(propertyName, property.Value), DecimalStyle, CultureInfo.InvariantCulture) : defaultValue;

    private T Parse<T>(string propertyName, T defaultValue) where T : ISpanParsable<T> =>
        TryGetProperty(propertyName, out Property? property) ? T.Parse(property.Value, CultureInfo.InvariantCulture) : defaultValue;

    /// <summary>A value; its name is null until code has used it.</summary>
    public sealed class Property(string? name, uint nameCRC, string value)
    {
        public string? Name { get; set; } = name;

        /// <summary>
        /// Fixed for the entry's life, since lookups and files know it by this number.
        /// </summary>
        public uint NameCRC { get; } = nameCRC;

        public string Value { get; set; } = value;
    }
}
