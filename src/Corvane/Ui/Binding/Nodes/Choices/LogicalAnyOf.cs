namespace Corvane.Ui.Binding;

/// <summary>Whether one of up to six flags is set.</summary>
public sealed class LogicalAnyOf : FlagsNode
{
    protected override bool Calculate() => Has(true);
}
