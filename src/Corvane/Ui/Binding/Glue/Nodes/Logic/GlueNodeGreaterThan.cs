namespace Corvane.Ui.Binding;

public sealed class GlueNodeGreaterThan<T>() : GlueNodeMathsBase<T, bool>(GenericMaths<T>.GreaterThan!);
