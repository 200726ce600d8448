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

    /// <summary>The method as one that takes the event's values, or nothing.</summary>
    private Delegate? m_bound;

    /// <summary>Finds a method that an event can call: without parameters, or with one. Where there are both, a stored argument decides.</summary>
    public static MethodInfo? FindMethod(Type type, string name, bool hasArgument = false)
    {
        for (Type? t = type; t is not null; t = t.BaseType)
        {
            MethodInfo? found = t.GetMethods(Any | BindingFlags.DeclaredOnly)
                .Where(method => method.Name == name && method.GetParameters().Length <= 1)
                .MinBy(method => method.GetParameters().Length == (hasArgument ? 1 : 0) ? 0 : 1);
            if (found is not null)
            {
                return found;
            }
        }
        return null;
    }

    /// <summary>Calls the method with the stored argument, or with the event's own value when it takes one and none is stored.</summary>
    public void Invoke<T>(T value)
    {
        if (!EngineObject.IsAlive(m_target))
        {
            return;
        }
        try
        {
            m_found ??= FindMethod(m_target.GetType(), m_method, m_argument is not null) ?? throw new MissingMethodException(m_target.GetType().Name, m_method);
            m_bound ??= Bind<T>(m_found);
            switch (m_bound)
            {
                case Action call: call(); break;
                case Action<T> call: call(value); break;
                default: m_found.Invoke(m_target, BindingFlags.DoNotWrapExceptions, null, [value], null); break;
            }
        }
        catch (Exception failure)
        {
            Log.Exception(failure, m_target, m_method);
        }
    }

    private Delegate Bind<T>(MethodInfo found)
    {
        bool isPlain = found.ReturnType == typeof(void) && m_argument is null;
        if (found.GetParameters() is not [{ ParameterType: var taken }])
        {
            return isPlain ? found.CreateDelegate<Action>(m_target) : (Action)(() => found.Invoke(m_target, BindingFlags.DoNotWrapExceptions, null, null, null));
        }
        if (m_argument is not null)
        {
            object[] arguments = [m_argument];
            return (Action)(() => found.Invoke(m_target, BindingFlags.DoNotWrapExceptions, null, arguments, null));
        }
        return isPlain && taken == typeof(T) ? found.CreateDelegate<Action<T>>(m_target) : (Action<T>)(value => found.Invoke(m_target, BindingFlags.DoNotWrapExceptions, null, [value], null));
    }
}
