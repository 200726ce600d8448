namespace Corvane.Ui.Binding;

/// <summary>Whether all of up to six flags are set.</summary>
public sealed class LogicalAndMultiple : FlagsNode
{
    protected override bool Calculate() => !Has(false);
}
