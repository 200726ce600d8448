namespace Quillon;

/// <summary>Keeps a value of any enumeration in a file as two texts: its type and its name.</summary>
public sealed class SerialisableEnum(Enum? enumValue) : IAfterLoad
{
    private string? m_enumType;
    private string? m_enumValue;
    private Enum? m_value = enumValue;

    public SerialisableEnum() : this(null)
    {
    }

    public static implicit operator Enum?(SerialisableEnum holder) => holder.m_value;

    public void Assign(Enum? value) => m_value = value;

    /// <summary>Writes down the two texts, for whoever stores them.</summary>
    public void Serialize() => (m_enumType, m_enumValue) = (m_value?.GetType().AssemblyQualifiedName, m_value?.ToString());

    /// <summary>Finds the value of the two texts. One that no longer exists is reported, and nothing is held.</summary>
    public void Deserialize()
    {
        m_value = null;
        Type? type = string.IsNullOrEmpty(m_enumType) ? null : Type.GetType(m_enumType);
        if (type is { IsEnum: true } && Enum.TryParse(type, m_enumValue, out object? parsed))
        {
            m_value = (Enum)parsed;
        }
        else if (type is not null)
        {
            QXOutput.LogError($"Unable to parse Enum type ({m_enumType}) for ({m_enumValue}).");
        }
        else if (!string.IsNullOrEmpty(m_enumValue))
        {
            QXOutput.LogError($"Could not find enum type: {m_enumType}");
        }
    }

    void IAfterLoad.OnAfterLoad() => Deserialize();
}
