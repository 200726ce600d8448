namespace Corvane.Ui.Binding;

public sealed class GlueNodeGreaterThanOrEqual<T>() : GlueNodeMathsBase<T, bool>(GenericMaths<T>.GreaterThanOrEqual!);
