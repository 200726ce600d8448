namespace Corvane.Ui.Binding;

/// <summary>A curve that stands in the document, as points of time and value: <c>{"AnimationCurve": [{"X": 0, "Y": 0}, {"X": 1, "Y": 1}]}</c>.</summary>
public sealed class GlueSourceAnimationCurve(AnimationCurve value) : GlueSourceConstant<AnimationCurve>(value)
{
    public static GlueSourceAnimationCurve ConstructInstance(GlueRuntime glueRuntime, string jsonCtorArgs) =>
        new(new AnimationCurve([.. Read<JSONCtorArgs>(jsonCtorArgs).AnimationCurve.Select(point => new Keyframe(point.X, point.Y))]));

    public sealed class JSONCtorArgs
    {
        public Vector2[] AnimationCurve = [];
    }
}
