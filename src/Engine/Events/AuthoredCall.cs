using System.Reflection;

namespace Engine;

/// <summary>A method of a component that a scene binds to an event, with at most one stored argument.</summary>
public sealed class AuthoredCall(Component target, string method, object? argument = null)
{
    private const BindingFlags Any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    private readonly Component m_target = target;
    private readonly string m_method = method;
    private readonly object? m_argument = argument;
    private MethodInfo? m_found;

    /// <summary>Finds a method that an event can call: without parameters, or with one.</summary>
    public static MethodInfo? FindMethod(Type type, string name)
    {
        for (Type? t = type; t is not null; t = t.BaseType)
        {
            MethodInfo? found = t.GetMethods(Any | BindingFlags.DeclaredOnly)
                .Where(method => method.Name == name && method.GetParameters().Length <= 1)
                .MinBy(method => method.GetParameters().Length);
            if (found is not null)
            {
                return found;
            }
        }
        return null;
    }

    /// <summary>Calls the method with the stored argument, or with the event's own value when it takes one and none is stored.</summary>
    public void Invoke(object? value)
    {
        if (!EngineObject.IsAlive(m_target))
        {
            return;
        }
        try
        {
            m_found ??= FindMethod(m_target.GetType(), m_method) ?? throw new MissingMethodException(m_target.GetType().Name, m_method);
            object?[] arguments = m_found.GetParameters().Length == 0 ? [] : [m_argument ?? value];
            m_found.Invoke(m_target, BindingFlags.DoNotWrapExceptions, null, arguments, null);
        }
        catch (Exception failure)
        {
            Log.Exception(failure, m_target, m_method);
        }
    }

    internal static T[] Without<T>(T[] listeners, T listener) where T : Delegate
    {
        int place = Array.LastIndexOf(listeners, listener);
        return place < 0 ? listeners : [.. listeners[..place], .. listeners[(place + 1)..]];
    }
}
