namespace Corvane.Ui.Binding;

/// <summary>A whole number that stands in the document.</summary>
public sealed class GlueSourceInt(int value) : GlueSourceConstant<int>(value)
{
    public static GlueSourceInt ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs) => new(Read<JSONCtorArgs>(jsonCtorArgs).Int);

    public sealed class JSONCtorArgs
    {
        public int Int;
    }
}
