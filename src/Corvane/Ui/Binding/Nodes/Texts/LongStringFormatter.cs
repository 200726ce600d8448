namespace Corvane.Ui.Binding;

/// <summary>A large whole number as text.</summary>
public sealed class LongStringFormatter : NumberNode<long>
{
    protected override string Calculate() => Write(Number.Value);
}
