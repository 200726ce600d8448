namespace Engine;

/// <summary>A number that is fixed, follows a curve, or lies between two numbers or two curves. A single number or curve is the greater one.</summary>
public sealed record MinMaxCurve
{
    public MinMaxCurveMode Mode { get; init; }

    /// <summary>Multiplies what curves give.</summary>
    public float CurveMultiplier { get; init; } = 1;

    public AnimationCurve CurveMin { get; init; } = new();

    public AnimationCurve CurveMax { get; init; } = new();

    public float ConstantMin { get; init; }

    public float ConstantMax { get; init; }

    /// <param name="time">A time of the curves.</param>
    /// <param name="share">From 0 to 1, chooses between the lesser and the greater value.</param>
    public float Evaluate(float time, float share = 1) => Mode switch
    {
        MinMaxCurveMode.Constant => ConstantMax,
        MinMaxCurveMode.Curve => CurveMax.Evaluate(time) * CurveMultiplier,
        MinMaxCurveMode.TwoCurves => Maths.Lerp(CurveMin.Evaluate(time), CurveMax.Evaluate(time), share) * CurveMultiplier,
        MinMaxCurveMode.TwoConstants => Maths.Lerp(ConstantMin, ConstantMax, share),
        _ => throw new ArgumentOutOfRangeException(nameof(Mode)),
    };
}
