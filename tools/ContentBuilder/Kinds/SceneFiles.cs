using Corvane.App;
using Engine;

namespace ContentBuilder.Kinds;

/// <summary>Holds scenes, templates and assets against the built game: their classes, fields, references and calls must exist.</summary>
internal sealed class SceneFiles : IContentKind
{
    public IEnumerable<string> Build(string source, string output)
    {
        using var host = new GameHost();
        Paths.Shipped = output;
        Game.OpenContent();
        return [.. new SceneFolder(source).FindMistakes(), .. AssetFolder.FindMistakes(Path.Combine(source, "assets"))];
    }
}
