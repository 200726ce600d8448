namespace Corvane.Ui.Binding;

public sealed class GlueNodeDivide<T>() : GlueNodeMathsBase<T, T>(GenericMaths<T>.Divide!);
