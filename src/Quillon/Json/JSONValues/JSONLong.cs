/*
 * Writes a pooled whole number as digits, independent of the culture.
 */
using System.Text;

namespace Quillon;

public sealed class JSONLong : JSONValue<JSONLong, long>
{
    public override bool Encode(StringBuilder text) => JSONSerializer.SerializeNumber(Value, text);
}
