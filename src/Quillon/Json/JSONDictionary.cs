using System.Text;

namespace Quillon;

/// <summary>A map whose keys may be any JSON value. In text a first member of its own tells it from an object.</summary>
public sealed class JSONDictionary : JSONMap<JSONDictionary, IJsonObject>
{
    public const string TokenDictionaryKey = "TokenDictionaryKey";
    public const string TokenDictionaryValue = "TokenDictionaryValue";
    internal const string MarkerText = $"\"{TokenDictionaryKey}\":\"{TokenDictionaryValue}\"";

    private protected override string Marker => MarkerText;

    private protected override IJsonObject CloneKey(IJsonObject key) => key.Clone();

    private protected override void ReleaseKey(IJsonObject key) => key.Release();

    private protected override bool EncodeKey(IJsonObject key, StringBuilder text) => key.Encode(text);
}
