namespace Corvane.Ui.Binding;

/// <summary>A value that stands in the document.</summary>
public abstract class GlueSourceConstant<T>(T value) : GlueElement<T>
{
    public sealed override T GetValue() => value;

    /// <summary>Reads the arguments of a source.</summary>
    protected static TRecord Read<TRecord>(string jsonCtorArgs) where TRecord : class =>
        JSONSerializer.Decode<TRecord>(jsonCtorArgs) ?? throw new FormatException($"'{jsonCtorArgs}' holds no arguments");
}
