using System.Diagnostics;

namespace Quillon;

/// <summary>Says in development builds when something is not as it must be, as an error or, with <see cref="Warn(bool, string, EngineObject?)"/>, as a warning.</summary>
public static class QXAssert
{
    [Conditional(QXDebug.DebugConditional)]
    public static void True(bool test, string message, EngineObject? context = null)
    {
        if (!test)
        {
            QXOutput.LogError(context == null ? message : $"{message} - context: {context.Name}", context);
        }
    }

    [Conditional(QXDebug.DebugConditional)]
    public static void True(Func<bool> test, string message, EngineObject? context = null) => True(test(), message, context);

    [Conditional(QXDebug.DebugConditional)]
    public static void False(bool test, string message, EngineObject? context = null) => True(!test, message, context);

    [Conditional(QXDebug.DebugConditional)]
    public static void False(Func<bool> test, string message, EngineObject? context = null) => True(!test(), message, context);

    [Conditional(QXDebug.DebugConditional)]
    public static void Warn(bool test, string message, EngineObject? context = null) => QXOutput.LogWarning(!test, message, context);

    [Conditional(QXDebug.DebugConditional)]
    public static void Warn(Func<bool> test, string message, EngineObject? context = null) => Warn(test(), message, context);

    [Conditional(QXDebug.DebugConditional)]
    public static void Error(bool test, string message, EngineObject? context = null) => QXOutput.LogError(!test, message, context);

    [Conditional(QXDebug.DebugConditional)]
    public static void Error(Func<bool> test, string message, EngineObject? context = null) => Error(test(), message, context);

    [Conditional(QXDebug.DebugConditional)]
    public static void Fail(string message, EngineObject? context = null) => True(false, message, context);

    [Conditional(QXDebug.DebugConditional)]
    public static void NotInvalidFloat(float value, string message, EngineObject? context = null) => True(float.IsFinite(value), message, context);

    [Conditional(QXDebug.DebugConditional)]
    public static void NotInvalid(Vector3 value, string message, EngineObject? context = null) => NotInvalidFloat(value.X + value.Y + value.Z, message, context);

    [Conditional(QXDebug.DebugConditional)]
    public static void NotInvalid(Quaternion value, string message, EngineObject? context = null) => NotInvalidFloat(value.X + value.Y + value.Z + value.W, message, context);

    [Conditional(QXDebug.DebugConditional)]
    public static void NotInvalid(LightweightTransform value, string message, EngineObject? context = null)
    {
        NotInvalid(value.Location, message, context);
        NotInvalid(value.Orientation, message, context);
    }

    [Conditional(QXDebug.DebugConditional)]
    public static void NotInvalid(Transform value, string message, EngineObject? context = null)
    {
        NotInvalid(value.Position, message, context);
        NotInvalid(value.Rotation, message, context);
    }

    [Conditional(QXDebug.DebugConditional)]
    public static void Null<T>(T? value, string message, EngineObject? context = null) => True(!EngineObject.IsAlive(value), message, context);

    [Conditional(QXDebug.DebugConditional)]
    public static void NotNull<T>(T? value, string message, EngineObject? context = null) => True(EngineObject.IsAlive(value), message, context);

    [Conditional(QXDebug.DebugConditional)]
    public static void Equal<T>(T value, T expected, string message, EngineObject? context = null) =>
        True(EqualityComparer<T>.Default.Equals(value, expected), message, context);

    [Conditional(QXDebug.DebugConditional)]
    public static void NotEqual<T>(T value, T unexpected, string message, EngineObject? context = null) =>
        True(!EqualityComparer<T>.Default.Equals(value, unexpected), message, context);
}
