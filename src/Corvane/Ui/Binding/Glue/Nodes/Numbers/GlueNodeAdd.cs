namespace Corvane.Ui.Binding;

public sealed class GlueNodeAdd<T>() : GlueNodeMathsBase<T, T>(GenericMaths<T>.Add!);
