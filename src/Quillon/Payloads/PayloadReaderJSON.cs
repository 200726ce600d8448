using System.Diagnostics.CodeAnalysis;

namespace Quillon;

/// <summary>Hands the members of a JSON object to the payloads of their names.</summary>
public sealed class PayloadReaderJSON : IPayloadReader<KeyValuePair<string, IJsonObject?>, IJsonObject?>
{
    public Type GetPayloadType() => typeof(PayloadJSON);

    public bool GetKeyValueFromData(KeyValuePair<string, IJsonObject?> input, [NotNullWhen(true)] out string? identifier, out IJsonObject? output)
    {
        (identifier, output) = (input.Key, input.Value);
        return true;
    }
}
