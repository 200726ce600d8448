namespace Corvane.Ui.Binding;

/// <summary>A clip that the graph's component refers to; none for an identifier of zeros.</summary>
public sealed class GlueSourceAnimationClip(AnimationClip? value) : GlueSourceConstant<AnimationClip?>(value)
{
    public static GlueSourceAnimationClip ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs) => new(glueRuntime.GetReference<AnimationClip>(jsonCtorArgs));
}
