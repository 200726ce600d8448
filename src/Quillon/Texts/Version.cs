/*
 * Holds a version as a list of unsigned numbers and orders, compares and prints it. Both
 * constructors fill one array, and the other members read it through Numbers and At, which supply
 * zeros for what is missing. Equality and the operators rest on CompareTo, and the hash code has
 * to follow the same rule.
 */
using System.Globalization;

namespace Quillon.Texts;

/// <summary>Numbers with dots between them, as in 1.12.3. Missing numbers count as zero, and so does a text that is no version.</summary>
public readonly struct Version : IComparable<Version>, IEquatable<Version>
{
    public const uint Default = 0;
    public const string Separator = ".";

    /// <summary>
    /// Null in a default struct and after a text that failed the check.
    /// </summary>
    private readonly uint[]? m_numericIdentifiers;

    public Version(string version)
    {
        if (IsVersionStringValid(version, out string error))
        {
            // Parsing cannot fail here, since the check has already read each part as a uint.
            m_numericIdentifiers = Array.ConvertAll(version.Split(Separator), part => uint.Parse(part, CultureInfo.InvariantCulture));
        }
        else
        {
            QXOutput.LogError(error);
        }
    }

    /// <summary>
    /// Copies the array, so that later changes by the caller do not reach this version.
    /// </summary>
    public Version(uint[]? numericIdentifiers) => m_numericIdentifiers = numericIdentifiers?.ToArray();

    private uint[] Numbers => m_numericIdentifiers is { Length: > 0 } numbers ? numbers : [Default];

    public static bool operator ==(Version left, Version right) => left.Equals(right);

    public static bool operator !=(Version left, Version right) => !left.Equals(right);

    public static bool operator <(Version left, Version right) => left.CompareTo(right) < 0;

    public static bool operator >(Version left, Version right) => left.CompareTo(right) > 0;

    public static bool operator <=(Version left, Version right) => left.CompareTo(right) <= 0;

    public static bool operator >=(Version left, Version right) => left.CompareTo(right) >= 0;

    public static bool IsVersionStringValid(string version) => IsVersionStringValid(version, out _);

    /// <summary>Whether a text is a version; if not, the error names the place.</summary>
    public static bool IsVersionStringValid(string version, out string error)
    {
        error = string.IsNullOrEmpty(version) ? "The version is null or empty" : "";
        string[] parts = string.IsNullOrEmpty(version) ? [] : version.Split(Separator);
        // Stops at the first bad part, so the error names that one only.
        for (int i = 0; i < parts.Length && error.Length == 0; i++)
        {
            string place = $"The numeric identifier in location {i + 1} of version '{version}' split using '{Separator}' as separator";
            // NumberStyles.None refuses signs and spaces. A number above 4294967295 fails as well
            // and gets the same message.
            error = parts[i].Length == 0 ? $"{place} is null or empty."
                : !uint.TryParse(parts[i], NumberStyles.None, CultureInfo.InvariantCulture, out _) ? $"{place}, which is '{parts[i]}', is not an unsigned digit only number." : "";
        }
        return error.Length == 0;
    }

    /// <summary>
    /// Compares number by number, not as text: 1.10 is above 1.9, and 1.2 equals 1.2.0.
    /// </summary>
    public int CompareTo(Version other)
    {
        for (int i = 0; i < Math.Max(Numbers.Length, other.Numbers.Length); i++)
        {
            if (At(i) != other.At(i))
            {
                return At(i) > other.At(i) ? 1 : -1;
            }
        }
        return 0;
    }

    /// <summary>Whether another version is the same in the numbers before the given one, which is at least as large there; 0 compares all.</summary>
    public bool SubversionOf(Version other, uint ordinal)
    {
        for (int i = 0; i < Math.Max(Numbers.Length, other.Numbers.Length); i++)
        {
            // The ordinal counts from 1, and the first number has to be equal whatever it is. With
            // 3, 1.2.3 against 1.2.5 compares 1 and 2, then returns 5 >= 3; later numbers do not
            // matter.
            if (i > 0 && i == (int)ordinal - 1)
            {
                return other.At(i) >= At(i);
            }
            if ((i == 0 || ordinal == 0 || i < ordinal) && At(i) != other.At(i))
            {
                return false;
            }
        }
        return true;
    }

    public bool Equals(Version other) => CompareTo(other) == 0;

    public override bool Equals(object? obj) => obj is Version other && Equals(other);

    public override int GetHashCode()
    {
        var hash = new HashCode();
        // Zeros at the end are left out, because 1.2 and 1.2.0 are equal and must have the same
        // hash. If all are zero the index is -1 and nothing is added.
        for (int i = Array.FindLastIndex(Numbers, number => number != 0); i >= 0; i--)
        {
            hash.Add(Numbers[i]);
        }
        return hash.ToHashCode();
    }

    /// <summary>
    /// Keeps zeros at the end, so equal versions may print differently.
    /// </summary>
    public override string ToString() => string.Join(Separator, Numbers);

    private uint At(int i) => i < Numbers.Length ? Numbers[i] : 0;
}
