/*
 * Nodes for single values, which share one life cycle: Create takes a node from the pool through
 * Spawn and sets its Value, and Reset clears it before the next use. Each subclass adds only how
 * its value is written.
 */
using System.Text;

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

public sealed class JSONBool : JSONValue<JSONBool, bool>
{
    public override bool Encode(StringBuilder text) => JSONSerializer.Write(text, Value ? "true" : "false");
}

public sealed class JSONLong : JSONValue<JSONLong, long>
{
    public override bool Encode(StringBuilder text) => JSONSerializer.SerializeNumber(Value, text);
}

/// <summary>A number with decimals; writing it rounds it to four of them.</summary>
public sealed class JSONDouble : JSONValue<JSONDouble, double>
{
    public override bool Encode(StringBuilder text)
    {
        // The rounded number replaces the old one, so 2.34567 stays 2.3457 in the node after
        // writing.
        Value = Math.Round(Value, 4);
        return JSONSerializer.SerializeNumber(Value, text);
    }
}

public sealed class JSONString : JSONValue<JSONString, string>
{
    /// <summary>
    /// A missing string is written in quotes, so it reads back as text.
    /// </summary>
    public override bool Encode(StringBuilder text) => JSONSerializer.SerializeString(Value ?? "null", text);
}
