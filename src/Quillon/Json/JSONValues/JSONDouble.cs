using System.Text;

namespace Quillon;

/// <summary>A number with decimals; writing it rounds it to four of them.</summary>
public sealed class JSONDouble : JSONValue<JSONDouble, double>
{
    public override bool Encode(StringBuilder text)
    {
        Value = Math.Round(Value, 4);
        return JSONSerializer.SerializeNumber(Value, text);
    }
}
