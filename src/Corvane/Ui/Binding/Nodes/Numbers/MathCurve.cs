namespace Corvane.Ui.Binding;

/// <summary>What a curve has at a time.</summary>
public sealed class MathCurve : OutputNode<float>
{
    private readonly AnimationCurve m_animationCurve = new();

    public BindReference<float> Time { get; } = new();

    protected override float Calculate() => m_animationCurve.Evaluate(Time.Value);
}
