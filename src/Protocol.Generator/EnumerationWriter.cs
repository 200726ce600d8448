namespace Protocol.Generator;

/// <summary>Writes the enumerations of one namespace.</summary>
internal static class EnumerationWriter
{
    public static string Write(string nameSpace, IEnumerable<Enumeration> enumerations)
    {
        var code = new CodeWriter();
        code.Line($"namespace {nameSpace};");
        foreach (Enumeration enumeration in enumerations)
        {
            code.Line();
            code.Summary(enumeration.Summary);
            code.Block($"public enum {enumeration.Name}", () =>
            {
                foreach ((string name, int value, _) in enumeration.Members)
                {
                    code.Line(FormattableString.Invariant($"{name} = {value},"));
                }
            });
        }
        return code.ToString();
    }

    /// <summary>Writes how the values of each enumeration are named, counted and compared.</summary>
    public static string WriteNames(IReadOnlyCollection<Enumeration> enumerations)
    {
        var code = new CodeWriter();
        code.Line($"namespace {Schema.SharedEnumerations};").Line();
        code.Block("public static partial class EnumExtensions", () =>
        {
            foreach (Enumeration enumeration in enumerations)
            {
                (string name, string table) = (enumeration.Name, $"{enumeration.Name}EnumToString");
                code.Line($"private static Names<{name}> {table} => Names<{name}>.Table;");
                code.Line($"public static int {name}EnumCount => {table}.Count;");
                code.Line($"public static string GetString(this {name} value) => {table}.GetString(value);");
                code.Line($"public static System.Collections.Generic.Dictionary<{name}, string> GenerateDefault{name}EnumStrings() => Names<{name}>.GenerateDefault(EnumComparers.{name}Comparer);").Line();
            }
        });
        code.Line();
        code.Summary("One comparer for each enumeration: tables with such keys neither box nor mix them.");
        code.Block("public static class EnumComparers", () =>
        {
            foreach (Enumeration enumeration in enumerations)
            {
                code.Line($"public static readonly {enumeration.Name}EqualityComparer {enumeration.Name}Comparer = new();");
            }
        });
        foreach (Enumeration enumeration in enumerations)
        {
            code.Line();
            code.Block($"public sealed class {enumeration.Name}EqualityComparer : System.Collections.Generic.IEqualityComparer<{enumeration.Name}>", () =>
            {
                code.Line($"public bool Equals({enumeration.Name} a, {enumeration.Name} b) => a == b;");
                code.Line($"public int GetHashCode({enumeration.Name} value) => (int)value;");
            });
        }
        return code.ToString();
    }
}
