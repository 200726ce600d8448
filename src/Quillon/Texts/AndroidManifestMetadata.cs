using Quillon.Collections;

namespace Quillon.Texts;

/// <summary>A line of a manifest that tells the system something about the game.</summary>
public readonly record struct AndroidManifestMetadata(string Name, string Value, MetadataValueType ValueType = MetadataValueType.Value) : IValidatable
{
    public string GetValueTypeString() => ValueType == MetadataValueType.Resource ? "resource" : "value";

    public string FormatMetadataString(string indent) => $"{indent}<meta-data android:name=\"{Name}\" android:{GetValueTypeString()}=\"{Value}\" />";

    public void Validate()
    {
    }
}
