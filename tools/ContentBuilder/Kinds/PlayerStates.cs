using ContentBuilder.Records;
using Corvane.Data;
using StateServerApi;
using Tarvo.Enums;

namespace ContentBuilder.Kinds;

/// <summary>What a new player owns who has never reached a server.</summary>
internal sealed class PlayerStates : IContentKind
{
    public IEnumerable<string> Build(string source, string output)
    {
        var mistakes = new List<string>();
        SourceNode node = SourceNode.Parse(Path.Combine(source, "player", "new_player.json"));
        PlayerState state = new RecordReader(mistakes).Read<PlayerState>(new Families(Definitions.ReadTables(source)).Expand(node));
        // a server counts anew whom the player has; without one the profile tells this
        state.Counters = [new() { Type = Counters.CharsUnlocked, Value = state.Characters!.Length }];
        string target = Path.Combine(output, ShippedData.DefaultPlayerState);
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        File.WriteAllBytes(target, state.encode());
        return mistakes;
    }
}
