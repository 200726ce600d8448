/*
 * Keeps one value in a pooled node: Create spawns and fills it, Clone makes another through
 * Create, and Reset clears it.
 */
namespace Quillon;

/// <summary>A node that holds one plain value.</summary>
public abstract class JSONValue<TNode, T> : JSONObjectPooled<TNode> where TNode : JSONValue<TNode, T>, new()
{
    public T? Value { get; set; }

    public static TNode Create(T? value)
    {
        TNode node = Spawn();
        node.Value = value;
        return node;
    }

    public override IJsonObject Clone() => Create(Value);

    protected override void Reset() => Value = default;
}
