namespace Corvane.Ui.Binding;

/// <summary>A text that stands in the document.</summary>
public sealed class GlueSourceString(string value) : GlueSourceConstant<string>(value)
{
    public static GlueSourceString ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs) => new(Read<JSONCtorArgs>(jsonCtorArgs).String);

    public sealed class JSONCtorArgs
    {
        public string String = "";
    }
}
