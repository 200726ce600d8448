using System.Collections;
using System.Diagnostics;

namespace Quillon;

/// <summary>Lines in the world for developers. Builds for players leave the calls out.</summary>
public static class DebugUtilities
{
    private const float Width = 0.05f;

    [Conditional(QXDebug.DebugConditional)]
    public static void ConditionalAction(bool condition, Action action)
    {
        if (condition)
        {
            action();
        }
    }

    [Conditional(QXDebug.DebugConditional)]
    public static void DrawRay(Vector3 start, Vector3 direction, Colour colour, float duration = 0) => DrawLine(start, start + direction, colour, duration);

    /// <summary>Draws a line that stays for some seconds, or for one frame.</summary>
    [Conditional(QXDebug.DebugConditional)]
    public static void DrawLine(Vector3 start, Vector3 end, Colour colour, float duration = 0)
    {
        LineRenderer line = new SceneObject("debug line").AddComponent<LineRenderer>();
        (line.Width, line.Colour) = (Width, colour);
        line.SetPoints([start, end]);
        line.Transform.Position = start;
        RoutineUtils.RunRoutine(Remove(line.SceneObject, duration));
    }

    private static IEnumerator Remove(SceneObject line, float duration)
    {
        yield return duration > 0 ? new WaitForRealSeconds(duration) : null;
        EngineObject.Destroy(line);
    }
}
