namespace Corvane.Ui.Binding;

/// <summary>A vector of two parts that stands in the document.</summary>
public sealed class GlueSourceVector2(Vector2 value) : GlueSourceConstant<Vector2>(value)
{
    public static GlueSourceVector2 ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs) => new(Read<JSONCtorArgs>(jsonCtorArgs).Vector2);

    public sealed class JSONCtorArgs
    {
        public Vector2 Vector2;
    }
}
