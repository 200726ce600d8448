/*
 * Writes a pooled string quoted and escaped; null becomes the text "null".
 */
using System.Text;

namespace Quillon;

public sealed class JSONString : JSONValue<JSONString, string>
{
    public override bool Encode(StringBuilder text) => JSONSerializer.SerializeString(Value ?? "null", text);
}
