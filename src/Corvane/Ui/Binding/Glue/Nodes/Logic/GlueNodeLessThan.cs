namespace Corvane.Ui.Binding;

public sealed class GlueNodeLessThan<T>() : GlueNodeMathsBase<T, bool>(GenericMaths<T>.LessThan!);
