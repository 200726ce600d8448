using System.Diagnostics;

namespace Quillon;

/// <summary>Arrows in the world for developers.</summary>
public static class DebugArrow
{
    public const float DefaultArrowHeadLength = 0.25f;
    public const float DefaultArrowHeadAngle = 35;

    /// <summary>Draws an arrow that stays for some seconds, or for one frame; none without a direction.</summary>
    [Conditional(QXDebug.DebugConditional)]
    public static void DrawDebugRay(Vector3 position, Vector3 direction, Colour colour, float headLength = DefaultArrowHeadLength, float headAngle = DefaultArrowHeadAngle, float duration = 0)
    {
        if (direction.LengthSquared() < 1e-10f)
        {
            return;
        }
        Vector3 tip = position + direction;
        DebugUtilities.DrawLine(position, tip, colour, duration);
        DebugUtilities.DrawRay(tip, GetArrowHeadDirection(direction, headAngle, headLength), colour, duration);
        DebugUtilities.DrawRay(tip, GetArrowHeadDirection(direction, -headAngle, headLength), colour, duration);
    }

    /// <summary>One of the two strokes of an arrow's head, from its tip on.</summary>
    public static Vector3 GetArrowHeadDirection(Vector3 direction, float headAngle, float headLength) =>
        Vector3.Transform(Vector3.UnitZ, Maths.LookRotation(direction) * Maths.AngleAxis(180 + headAngle, Vector3.UnitY)) * headLength;
}
