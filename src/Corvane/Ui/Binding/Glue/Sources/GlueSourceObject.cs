namespace Corvane.Ui.Binding;

/// <summary>An object of the scene that the graph's component refers to; none for an identifier of zeros.</summary>
public sealed class GlueSourceObject(EngineObject? value) : GlueSourceConstant<EngineObject?>(value)
{
    public static GlueSourceObject ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs) => new(glueRuntime.GetReference<EngineObject>(jsonCtorArgs));
}
