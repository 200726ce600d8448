/*
 * Reshapes input values through curves, limits, scaling, sign changes and a hold on the furthest
 * point. Each result depends on the value passed in and the modifier's settings, and deltaTime
 * plays no part. Only ModifierIgnoreReturn carries something from one call to the next, so its
 * calls must come in order.
 */
namespace Corvane.Input;

/// <summary>Shapes how strongly a stick answers.</summary>
public sealed class ModifierCurve : InputModifier
{
    private AnimationCurve m_curve = new();

    public override float Modify(float value, float deltaTime)
    {
        // The curve sees only the size of the value, so one curve serves both sides and the sign
        // is put back afterwards.
        float shaped = m_curve.Evaluate(Math.Abs(value));
        return value > 0 ? shaped : -shaped;
    }

    public override Vector3 Modify(Vector3 value, float deltaTime)
    {
        float squared = (value.X * value.X) + (value.Y * value.Y);
        // Below a length of 0.01 the stick counts as at rest, which also keeps the division by
        // length away from zero. Z becomes zero here too.
        if (squared < 0.0001f)
        {
            return default;
        }
        float length = Math.Min(MathF.Sqrt(squared), 1), factor = m_curve.Evaluate(length) / length;
        // X and Y share one factor, which keeps the direction; CopySign keeps each on its side
        // even if the curve goes below zero.
        return new Vector3(MathF.CopySign(value.X * factor, value.X), MathF.CopySign(value.Y * factor, value.Y), value.Z);
    }
}

/// <summary>Bends the direction of a stick, measured in degrees from straight up.</summary>
public sealed class ModifierAngleCurveNorthSouth : InputModifier
{
    private AnimationCurve m_curve = new();

    public override float Modify(float value, float deltaTime) => value;

    public override Vector3 Modify(Vector3 value, float deltaTime)
    {
        // X comes first in Atan2, so up is 0 degrees, right is 90 and left is -90.
        float angle = m_curve.Evaluate(float.RadiansToDegrees(MathF.Atan2(value.X, value.Y)));
        // The squared length becomes the new length: a stick at 0.5 comes out at 0.25.
        float squared = (value.X * value.X) + (value.Y * value.Y);
        (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(angle));
        return new Vector3(squared * sin, squared * cos, value.Z);
    }
}

public sealed class ModifierClampGreaterThan : InputModifier
{
    private float m_minimum;

    public override float Modify(float value, float deltaTime) => value > m_minimum ? value : m_minimum;
}

public sealed class ModifierClampLessThan : InputModifier
{
    private float m_maximum;

    public override float Modify(float value, float deltaTime) => value < m_maximum ? value : m_maximum;
}

public sealed class ModifierInvert : InputModifier
{
    public override float Modify(float value, float deltaTime) => -value;
}

public sealed class ModifierMultiplier : InputModifier
{
    private float m_multiplier = 1;

    public override float Modify(float value, float deltaTime) => m_multiplier * value;
}

/// <summary>Turns every value on one side of zero into the same one.</summary>
public sealed class ModifierSetDelta : InputModifier
{
    private float m_newDelta;

    /// <summary>
    /// The product is positive only if both signs agree: with 0.5 set, 0.2 becomes 0.5, while -0.2
    /// and 0 pass.
    /// </summary>
    public override float Modify(float value, float deltaTime) => value * m_newDelta > 0 ? m_newDelta : value;
}

/// <summary>Holds the furthest point of a stick while it returns, until it is back at rest or on the other side.</summary>
public sealed class ModifierIgnoreReturn : InputModifier
{
    private float m_valuePrevious;

    public override float Modify(float value, float deltaTime)
    {
        // After 0.8, a value of 0.5 still gives 0.8; 0 or -0.3 is stored and returned.
        bool returns = (value > 0 && value < m_valuePrevious) || (value < 0 && value > m_valuePrevious);
        return returns ? m_valuePrevious : m_valuePrevious = value;
    }

    public override void Reset() => m_valuePrevious = 0;
}
