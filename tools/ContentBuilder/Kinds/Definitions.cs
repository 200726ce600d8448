using ClientDataApi;
using ContentBuilder.Records;
using Corvane.Data;

namespace ContentBuilder.Kinds;

/// <summary>What designers tune: one JSON file for each subject, with the tables and field names of the schema.</summary>
internal sealed class Definitions : IContentKind
{
    /// <summary>The definitions for other kinds of content, which leave complaints about them to this one.</summary>
    public static GameDefinitions Read(string source) => Read(source, new RecordReader([]));

    public IEnumerable<string> Build(string source, string output)
    {
        var mistakes = new List<string>();
        try
        {
            var reader = new RecordReader(mistakes);
            GameDefinitions definitions = Read(source, reader);
            mistakes.AddRange(new DefinitionChecks(definitions, reader.Places, source).Run());
            string target = Path.Combine(output, ShippedData.GameDefinitions);
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.WriteAllBytes(target, definitions.encode());
        }
        catch (SourceException mistake)
        {
            mistakes.Add(mistake.Message);
        }
        return mistakes;
    }

    /// <summary>All tables as they are written.</summary>
    public static OrderedDictionary<string, SourceNode> ReadTables(string source)
    {
        var tables = new OrderedDictionary<string, SourceNode>();
        foreach (string file in Directory.GetFiles(Path.Combine(source, "definitions"), "*.json").Order(StringComparer.Ordinal))
        {
            SourceNode root = SourceNode.Parse(file);
            foreach ((string table, SourceNode content) in root.Members ?? throw root.Mistake("a file holds tables by their names"))
            {
                if (!tables.TryAdd(table, table == "RaceActions" ? RaceActionLayouts.Expand(content) : content))
                {
                    throw content.Mistake($"the table {table} stands in {tables[table]} already");
                }
            }
        }
        return tables;
    }

    private static GameDefinitions Read(string source, RecordReader reader)
    {
        OrderedDictionary<string, SourceNode> tables = ReadTables(source);
        var families = new Families(tables);
        SourceNode root = tables.GetAt(0).Value.With(new OrderedDictionary<string, SourceNode>(tables.Select(table => KeyValuePair.Create(table.Key, families.Expand(table.Value)))));
        GameDefinitions definitions = reader.Read<GameDefinitions>(root);
        Array.ForEach(definitions.CharacterCards ?? [], driver => SynergyGains.AddOwnHandling(driver!));
        Array.ForEach(definitions.CharacterCards ?? [], driver => DriverFigures.Fill(driver!));
        foreach (CharacterDefinition? driver in definitions.CharacterCards ?? [])
        {
            driver!.Variants = [.. from other in definitions.CharacterCards where other.VariantBase == driver.Character select other.Character];
        }
        Array.ForEach(definitions.ChestType ?? [], box => BoxMinimums.Fill(box!));
        PlainCards.AddTo(definitions);
        return definitions;
    }
}
