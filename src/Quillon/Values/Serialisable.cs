namespace Quillon;

/// <summary>Keeps a value of any enumeration as two texts: its type and its name.</summary>
public sealed class SerialisableEnum(Enum? enumValue = null)
{
    private Enum? m_value = enumValue;

    /// <summary>Reads a value back; one that no longer exists is reported, and nothing is held.</summary>
    public SerialisableEnum(string? enumType, string? enumValue) : this()
    {
        Type? type = string.IsNullOrEmpty(enumType) ? null : Type.GetType(enumType);
        if (type is { IsEnum: true } && Enum.TryParse(type, enumValue, out object? parsed))
        {
            m_value = (Enum)parsed;
        }
        else if (type is not null)
        {
            QXOutput.LogError($"Unable to parse Enum type ({enumType}) for ({enumValue}).");
        }
        else if (!string.IsNullOrEmpty(enumValue))
        {
            QXOutput.LogError($"Could not find enum type: {enumType}");
        }
    }

    public string? EnumType => m_value?.GetType().AssemblyQualifiedName;

    public string? EnumValue => m_value?.ToString();

    public static implicit operator Enum?(SerialisableEnum holder) => holder.m_value;

    public void Assign(Enum? value) => m_value = value;
}

/// <summary>Keeps an identifier as its 16 bytes.</summary>
public readonly record struct SerialisableGuid(Guid Value)
{
    public SerialisableGuid(ReadOnlySpan<byte> bytes) : this(new Guid(bytes))
    {
    }

    public static SerialisableGuid Empty => default;

    public byte[] Bytes => Value.ToByteArray();

    public static implicit operator Guid(SerialisableGuid holder) => holder.Value;

    public static implicit operator SerialisableGuid(Guid guid) => new(guid);

    public static SerialisableGuid NewGuid() => new(Guid.NewGuid());

    public override string ToString() => Value.ToString();
}
