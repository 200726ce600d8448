namespace Corvane.Ui.Binding;

/// <summary>A number that stands in the document.</summary>
public sealed class GlueSourceFloat(float value) : GlueSourceConstant<float>(value)
{
    public static GlueSourceFloat ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs) => new(Read<JSONCtorArgs>(jsonCtorArgs).Float);

    public sealed class JSONCtorArgs
    {
        public float Float;
    }
}
