using System.Diagnostics;

namespace Quillon;

/// <summary>Marks stretches of the program in development builds, one within the other, with the times at which they began.</summary>
public static class QXProfile
{
    private static readonly Stack<float> m_profileTimeStack = [];

    [Conditional(QXDebug.DebugConditional)]
    public static void Begin(string message) => m_profileTimeStack.Push((float)Engine.Time.RealSinceStart);

    [Conditional(QXDebug.DebugConditional)]
    public static void End(string message) => m_profileTimeStack.TryPop(out _);
}
