namespace Corvane.Ui.Binding;

/// <summary>Plays each clip that comes.</summary>
public sealed class GlueTargetAnimation(ClipPlayer animation) : GlueTargetAction<AnimationClip>(clip => Play(animation, clip))
{
    public static GlueTargetAnimation ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs) =>
        new(glueRuntime.GetReference<ClipPlayer>(jsonCtorArgs).OrNull() ?? throw new FormatException("There is nothing to play clips"));

    private static void Play(ClipPlayer animation, AnimationClip clip)
    {
        animation.Clip = clip;
        animation.Play();
    }
}
