namespace Corvane.Ui.Binding;

/// <summary>The usual value of a type: 0, false, nothing.</summary>
public sealed class GlueSourceDefault<T>() : GlueSourceConstant<T>(default!);
