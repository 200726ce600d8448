using System.Text;

namespace Quillon;

/// <summary>A JSON object.</summary>
public sealed class JSONHashtable : JSONMap<JSONHashtable, string>
{
    private protected override bool EncodeKey(string key, StringBuilder text) => JSONSerializer.SerializeString(key, text);
}
