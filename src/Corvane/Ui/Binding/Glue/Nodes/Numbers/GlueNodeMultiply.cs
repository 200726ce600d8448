namespace Corvane.Ui.Binding;

public sealed class GlueNodeMultiply<T>() : GlueNodeMathsBase<T, T>(GenericMaths<T>.Multiply!);
