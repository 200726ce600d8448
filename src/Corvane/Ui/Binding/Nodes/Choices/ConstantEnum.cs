namespace Corvane.Ui.Binding;

/// <summary>A value of an enumeration: <c>type="Rarities" value="Rare"</c>.</summary>
public sealed class ConstantEnum : OutputNode<Enum?>
{
    private readonly SerialisableEnum m_value = new();

    protected override Enum? Calculate() => m_value;
}
