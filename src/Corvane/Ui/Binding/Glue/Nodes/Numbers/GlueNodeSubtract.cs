namespace Corvane.Ui.Binding;

public sealed class GlueNodeSubtract<T>() : GlueNodeMathsBase<T, T>(GenericMaths<T>.Subtract!);
