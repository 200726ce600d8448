namespace ContentBuilder.Records;

/// <summary>A race action lists its arguments in their order; the records want the place of each, and -1 for all others.</summary>
internal static class RaceActionLayouts
{
    private static readonly string[] s_arguments =
        [.. typeof(ClientDataApi.RaceActionDefinition).GetProperties().Select(property => property.Name).Where(name => name.StartsWith("Arg", StringComparison.Ordinal))];

    public static SourceNode Expand(SourceNode table) => table.With(
    [
        .. from row in (table.Items ?? []).SelectMany(row => row.Members ?? [])
           select row.Value.With(Members(row.Key, row.Value)),
    ]);

    private static OrderedDictionary<string, SourceNode> Members(string action, SourceNode arguments)
    {
        var members = new OrderedDictionary<string, SourceNode> { ["RaceAction"] = arguments.With(action) };
        foreach (string argument in s_arguments)
        {
            members[argument] = arguments.With(-1.0);
        }
        foreach ((int place, SourceNode argument) in (arguments.Items ?? throw arguments.Mistake("a list of arguments is wanted")).Index())
        {
            members["Arg" + argument.Value] = argument.With((double)place);
        }
        return members;
    }
}
