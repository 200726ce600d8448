/*
 * Writes a pooled truth value as the bare word true or false.
 */
using System.Text;

namespace Quillon;

public sealed class JSONBool : JSONValue<JSONBool, bool>
{
    public override bool Encode(StringBuilder text) => JSONSerializer.Write(text, Value ? "true" : "false");
}
