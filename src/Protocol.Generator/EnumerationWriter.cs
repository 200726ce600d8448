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
}
