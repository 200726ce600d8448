namespace Quillon.Editing;

/// <summary>The columns of a dictionary: which members of a pair they show, and the share of the key's one.</summary>
public sealed class SerializableDictionaryAttribute(float keyValueWidthRatio = SerializableDictionaryAttribute.KeyValueDefaultWidthRatio) : FieldAttribute
{
    public const float KeyValueDefaultWidthRatio = 0.4f;

    public SerializableDictionaryAttribute(string valueProperty, float keyValueWidthRatio = 0.3f) : this(keyValueWidthRatio) => ValueProperty = valueProperty;

    public float KeyValueWidthRatio { get; set; } = keyValueWidthRatio;
    public string KeyProperty { get; set; } = "m_key";
    public string ValueProperty { get; set; } = "m_value";
}
