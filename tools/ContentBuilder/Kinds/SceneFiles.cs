using System.Text.RegularExpressions;
using System.Xml.Linq;
using ContentBuilder.Records;
using Corvane.App;
using Engine;
using Tarvo.Enums;

namespace ContentBuilder.Kinds;

/// <summary>Holds scenes, templates and assets against the built game: their classes, fields, references and calls must exist.</summary>
internal sealed partial class SceneFiles : IContentKind
{
    private static readonly (string Prefix, string[] Names)[] s_pages =
    [
        ("s_menu_", Enum.GetNames<MenuPageIdentifier>()),
        ("s_dialog_", Enum.GetNames<DialogPageIdentifier>()),
        ("s_overlay_", Enum.GetNames<OverlayPageIdentifier>()),
        ("s_subpage_", Enum.GetNames<SubPageIdentifier>()),
    ];

    public IEnumerable<string> Build(string source, string output)
    {
        using var host = new GameHost();
        ProjectFile.Load(Path.Combine(source, "project.xml"));
        Paths.Shipped = output;
        Game.OpenContent();
        AssetFolder.Register(Path.Combine(source, "assets"));
        return new SceneFolder(source).FindMistakes().Concat(AssetFolder.FindMistakes(Path.Combine(source, "assets"))).Concat(FindMistakesInBundles(source, output))
            .Concat(FindUnknownPages(source)).Concat(FindUnknownTexts(source)).Distinct().ToList();
    }

    /// <summary>Nothing but texts is named like TITLE_SETTINGS.</summary>
    internal static IEnumerable<string> FindUnknownTexts(string source)
    {
        OrderedDictionary<string, SourceNode> texts = Texts.Read(source, Languages.EnglishUS);
        return from folder in new[] { "scenes", "templates" }
               from file in Directory.GetFiles(Path.Combine(source, folder), "*.xml")
               from attribute in ContentFile.Load(file).DescendantsAndSelf().Attributes()
               from word in attribute.Value.Split(' ', '|')
               where TextId().IsMatch(word) && !texts.ContainsKey(word)
               select new ContentException(file, attribute, $"there is no text '{word}'").Message;
    }

    [GeneratedRegex("^[A-Z][A-Z0-9]*(_[A-Z0-9]+)+$")]
    private static partial Regex TextId();

    private static IEnumerable<string> FindMistakesInBundles(string source, string output) =>
        from bundle in Directory.GetDirectories(Path.Combine(source, "bundles"))
        let built = ContentBundles.FolderOf(output, Path.GetFileName(bundle))
        from mistake in Bundle.FindMistakes(built)
        select mistake.Replace(built, bundle, StringComparison.Ordinal);

    /// <summary>A page whose scene has a name that the code does not know could never be opened.</summary>
    private static IEnumerable<string> FindUnknownPages(string source) =>
        from file in Directory.GetFiles(Path.Combine(source, "scenes"), "*.xml")
        let scene = Path.GetFileNameWithoutExtension(file)
        from kind in s_pages
        where scene.StartsWith(kind.Prefix, StringComparison.Ordinal) && !kind.Names.Contains(scene[kind.Prefix.Length..])
        select $"{file}(1): there is no page identifier '{scene[kind.Prefix.Length..]}'";
}
