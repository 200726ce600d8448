using System.Text.Json;
using System.Text.RegularExpressions;
using ClientDataApi;
using Tarvo.Enums;

namespace ContentBuilder.Kinds;

/// <summary>Writes the file of each language. A text that lacks one of the places for numbers that the first language has is refused.</summary>
internal sealed partial class Texts : IContentKind
{
    public IEnumerable<string> Build(string source, string output)
    {
        var mistakes = new List<string>();
        Dictionary<string, string> model = Read(Path.Combine(source, "texts", "EnglishUS.json"));
        foreach (string file in Directory.GetFiles(Path.Combine(source, "texts"), "*.json"))
        {
            Dictionary<string, string> texts = Read(file);
            foreach ((string id, string text) in texts)
            {
                if (!model.TryGetValue(id, out string? first) || CountPlaces(first) != CountPlaces(text))
                {
                    mistakes.Add($"{file}: {id} does not fit EnglishUS.json");
                }
            }
            string language = Path.GetFileNameWithoutExtension(file), target = Path.Combine(output, Corvane.Data.ShippedData.LanguageStrings(language));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.WriteAllBytes(target, new LocalisationDefinitions
            {
                StringTable = new StringTable
                {
                    Language = Enum.Parse<Languages>(language),
                    Strings = [.. texts.Select(text => new LocalisedString { Id = text.Key, Content = text.Value, NumArgs = CountPlaces(text.Value) })],
                },
            }.encode());
        }
        return mistakes;
    }

    private static Dictionary<string, string> Read(string file) => JsonSerializer.Deserialize<Dictionary<string, string>>(File.ReadAllText(file))!;

    private static int CountPlaces(string text) => Place().Matches(text).Select(match => match.Value).Distinct().Count();

    [GeneratedRegex(@"\{\d")]
    private static partial Regex Place();
}
