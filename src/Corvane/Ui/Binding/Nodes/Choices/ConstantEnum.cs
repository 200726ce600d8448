namespace Corvane.Ui.Binding;

/// <summary>A value of an enumeration: <c>type="Rarities" value="Rare"</c>.</summary>
public sealed class ConstantEnum : OutputNode<Enum?>
{
    private readonly SerialisableEnum m_value = new();
    private Type? m_type;

    /// <summary>What the enumeration is called.</summary>
    public string Type
    {
        set => m_type = GlueClassFactory.FindType(value) is { IsEnum: true } type ? type : throw new FormatException($"there is no enumeration {value}");
    }

    /// <summary>The name of the value; comes after the type.</summary>
    public string Value
    {
        set => m_value.Assign(m_type is not null && Enum.TryParse(m_type, value, out object? parsed) ? (Enum)parsed : throw new FormatException($"{m_type?.Name ?? "no type"} has no {value}"));
    }

    protected override Enum? Calculate() => m_value;
}
