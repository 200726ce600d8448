namespace Corvane.Ui.Binding;

public sealed class GlueNodeLessThanOrEqual<T>() : GlueNodeMathsBase<T, bool>(GenericMaths<T>.LessThanOrEqual!);
