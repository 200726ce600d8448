namespace Corvane.Ui.Binding;

/// <summary>A vector of three parts that stands in the document.</summary>
public sealed class GlueSourceVector3(Vector3 value) : GlueSourceConstant<Vector3>(value)
{
    public static GlueSourceVector3 ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs) => new(Read<JSONCtorArgs>(jsonCtorArgs).Vector3);

    public sealed class JSONCtorArgs
    {
        public Vector3 Vector3;
    }
}
