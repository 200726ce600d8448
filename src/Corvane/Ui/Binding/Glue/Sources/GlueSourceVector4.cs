namespace Corvane.Ui.Binding;

/// <summary>A vector of four parts that stands in the document.</summary>
public sealed class GlueSourceVector4(Vector4 value) : GlueSourceConstant<Vector4>(value)
{
    public static GlueSourceVector4 ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs) => new(Read<JSONCtorArgs>(jsonCtorArgs).Vector4);

    public sealed class JSONCtorArgs
    {
        public Vector4 Vector4;
    }
}
