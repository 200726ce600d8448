/*
 * Reads the angle of a vector, sends it through a curve and builds a new vector from the result; a
 * single float has no direction and passes unchanged.
 */
namespace Corvane.Input.Modifiers;

/// <summary>Bends the direction of a stick, measured in degrees from straight up.</summary>
public sealed class ModifierAngleCurveNorthSouth : InputModifier
{
    private readonly AnimationCurve m_curve = new();

    public override float Modify(float value, float deltaTime) => value;

    public override Vector3 Modify(Vector3 value, float deltaTime)
    {
        // X comes first, so up is 0, right 90, left -90 and down 180 or -180 degrees; the curve
        // must cover that range.
        float angle = m_curve.Evaluate(float.RadiansToDegrees(MathF.Atan2(value.X, value.Y)));
        float squared = (value.X * value.X) + (value.Y * value.Y);
        (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(angle));
        return new Vector3(squared * sin, squared * cos, value.Z);
    }
}
