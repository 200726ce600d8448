namespace Corvane.Ui.Binding;

/// <summary>A sprite that the graph's component refers to; none for an identifier of zeros.</summary>
public sealed class GlueSourceSprite(Sprite? value) : GlueSourceConstant<Sprite?>(value)
{
    public static GlueSourceSprite ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs) => new(glueRuntime.GetReference<Sprite>(jsonCtorArgs));
}
