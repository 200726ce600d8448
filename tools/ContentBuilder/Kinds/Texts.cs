using System.Text.RegularExpressions;
using ClientDataApi;
using ContentBuilder.Records;
using Tarvo.Enums;

namespace ContentBuilder.Kinds;

/// <summary>
/// Writes the file of each language. The English one must have every text that the game names itself. The others must fit it in
/// the places for numbers; where one has no text, the English text stands in.
/// </summary>
internal sealed partial class Texts : IContentKind
{
    public IEnumerable<string> Build(string source, string output)
    {
        var mistakes = new List<string>();
        SupportedLanguage?[] languages = new RecordReader(mistakes).Read<LocalisationDefinitions>(SourceNode.Parse(Path.Combine(source, "languages.json"))).SupportedLanguages!;
        if (mistakes.Count > 0)
        {
            return mistakes;
        }
        OrderedDictionary<string, SourceNode> english = Read(source, Languages.EnglishUS);
        mistakes.AddRange(from name in Enum.GetNames<Strings>()
                          where !english.ContainsKey(name)
                          select $"{Path.Combine(source, "texts", "EnglishUS.json")}: the text {name} is missing, which the game names");
        foreach (Languages language in languages.Select(supported => supported!.Language))
        {
            OrderedDictionary<string, SourceNode> texts = Read(source, language);
            if (english.Count(text => !texts.ContainsKey(text.Key)) is > 0 and var missing)
            {
                Console.WriteLine($"{missing} texts are not there in {language} yet: English stands in");
            }
            mistakes.AddRange(from text in texts
                              where !english.TryGetValue(text.Key, out SourceNode? first) || CountPlaces(first) != CountPlaces(text.Value)
                              select $"{text.Value}: {text.Key} does not fit the English texts");
            string target = Path.Combine(output, Corvane.Localisation.StringTable.ShippedFile(language.GetString()));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            File.WriteAllBytes(target, new LocalisationDefinitions
            {
                SupportedLanguages = languages,
                StringTable = new StringTable
                {
                    Language = language,
                    Strings = [.. english.Select(text => MakeText(text.Key, texts.GetValueOrDefault(text.Key, text.Value)))],
                },
            }.encode());
        }
        return mistakes;
    }

    /// <summary>The texts of a language by their ids.</summary>
    internal static OrderedDictionary<string, SourceNode> Read(string source, Languages language)
    {
        SourceNode root = SourceNode.Parse(Path.Combine(source, "texts", language.GetString() + ".json"));
        return root.Members ?? throw root.Mistake("texts stand by their ids");
    }

    private static LocalisedString MakeText(string id, SourceNode text) => new() { Id = id, Content = text.Value as string, NumArgs = CountPlaces(text) };

    private static int CountPlaces(SourceNode text) => Place().Matches(text.Value as string ?? "").Select(match => match.Value).Distinct().Count();

    [GeneratedRegex(@"\{\d")]
    private static partial Regex Place();
}
