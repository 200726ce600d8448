using Tarvo.Enums;

namespace Quillon;

/// <summary>Goes from one value to another in a while, by an easing.</summary>
public sealed class EaseCurve(float duration, float startVal, float endVal, Easing easeType = Easing.NoEasing)
{
    public float Duration => duration;

    public float OneOverDuration { get; } = 1 / duration;

    public Easing Easing => easeType;

    public float StartValue => startVal;

    public float EndValue => endVal;

    /// <summary>The value at a time; easings that overshoot are cut at both ends.</summary>
    public float Evaluate(float time) => time < 0 ? startVal : time >= duration ? endVal
        : startVal + ((endVal - startVal) * Engine.Maths.Clamp01(EaseUtilities.Ease(easeType, time * OneOverDuration)));
}
