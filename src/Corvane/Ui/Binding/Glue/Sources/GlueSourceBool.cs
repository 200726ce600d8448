namespace Corvane.Ui.Binding;

/// <summary>A truth value that stands in the document.</summary>
public sealed class GlueSourceBool(bool value) : GlueSourceConstant<bool>(value)
{
    public static GlueSourceBool ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs) => new(Read<JSONCtorArgs>(jsonCtorArgs).Bool);

    public sealed class JSONCtorArgs
    {
        public bool Bool;
    }
}
