/*
 * Sends the strength of an input through a curve and keeps its side, so the curve is only asked
 * for magnitudes.
 */
namespace Corvane.Input.Modifiers;

/// <summary>Shapes how strongly a stick answers.</summary>
public sealed class ModifierCurve : InputModifier
{
    private readonly AnimationCurve m_curve = new();

    public override float Modify(float value, float deltaTime)
    {
        float shaped = m_curve.Evaluate(Math.Abs(value));
        return value > 0 ? shaped : -shaped;
    }

    public override Vector3 Modify(Vector3 value, float deltaTime)
    {
        float squared = (value.X * value.X) + (value.Y * value.Y);
        // Keeps the division below away from a length of 0.
        if (squared < 0.0001f)
        {
            return default;
        }
        // Scaling both components alike keeps the direction. If the curve gives 0.25 at 0.5, the
        // factor is 0.5 and (0.3, 0.4) becomes (0.15, 0.2). Lengths above 1 are read as 1.
        float length = Math.Min(MathF.Sqrt(squared), 1), factor = m_curve.Evaluate(length) / length;
        return new Vector3(MathF.CopySign(value.X * factor, value.X), MathF.CopySign(value.Y * factor, value.Y), value.Z);
    }
}
