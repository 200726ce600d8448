using Corvane.App;

namespace Corvane.Tests;

/// <summary>Folders of the game are layers: each uses only those before it.</summary>
public sealed class LayersTests
{
    private static readonly string[] s_layers =
    [
        "Corvane.Platform", "Corvane.Localisation", "Corvane.Data", "Corvane.Input", "Corvane.Ui.Framework", "Corvane.Backend",
        "Corvane.Meta", "Corvane.Ui", "Corvane.Race", "Corvane.Screens", "Corvane",
    ];

    [Fact]
    public void No_layer_knows_of_those_above_it()
    {
        var upward = new SortedSet<string>();
        foreach (Type user in typeof(Game).Assembly.GetTypes().Where(type => type.Namespace is not null))
        {
            upward.UnionWith(TypeUse.Of(user).Where(used => Layer(used) > Layer(user)).Select(used => $"{TypeUse.Outermost(user)} uses {TypeUse.Outermost(used)}"));
        }
        Assert.True(upward.Count == 0, string.Join('\n', upward));
    }

    private static int Layer(Type type) => type.Assembly == typeof(Game).Assembly && type.Namespace is { } name
        ? Array.FindIndex(s_layers, layer => name == layer || name.StartsWith(layer + ".", StringComparison.Ordinal))
        : -1;
}
