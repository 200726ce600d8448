using Corvane.App;
using Engine;

namespace ContentBuilder.Kinds;

/// <summary>Holds scenes, templates and assets against the built game: their classes, fields, references and calls must exist.</summary>
internal sealed class SceneFiles : IContentKind
{
    public IEnumerable<string> Build(string source, string output)
    {
        using var host = new GameHost();
        ProjectFile.Load(Path.Combine(source, "project.xml"));
        Paths.Shipped = output;
        Game.OpenContent();
        AssetFolder.Register(Path.Combine(source, "assets"));
        return new SceneFolder(source).FindMistakes().Concat(AssetFolder.FindMistakes(Path.Combine(source, "assets"))).Distinct().ToList();
    }
}
