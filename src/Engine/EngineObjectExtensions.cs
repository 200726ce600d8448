namespace Engine;

/// <summary>Null checks that know destroyed objects.</summary>
public static class EngineObjectExtensions
{
    /// <summary>The object, or a real null when it is destroyed, so that <c>?.</c> and <c>??</c> can follow.</summary>
    public static T? OrNull<T>(this T? o) where T : class => EngineObject.IsAlive(o) ? o : null;
}
