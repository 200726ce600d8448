using System.Collections;

namespace Quillon;

/// <summary>A handle to a system by its name. It may be taken before the system exists, and follows its replacement and removal.</summary>
[SharedByCopies]
public class SystemRef<T> : ISystemRef where T : class
{
    private readonly Action? m_createCallback;
    private T? m_system;
    private ISystem? m_isystem;
    private FastAction<T?>? m_actionOnSystemValid;

    public SystemRef(string systemName, T? system, Action? createCallback = null)
    {
        SystemName = systemName;
        m_system = system;
        m_isystem = system as ISystem;
        m_createCallback = createCallback;
    }

    /// <summary>Comes when a system takes the name.</summary>
    public event Action<T?>? OnSystemStartup;

    /// <summary>Comes when the system leaves the registry.</summary>
    public event Action<T?>? OnSystemShutdown;

    public string SystemName { get; }

    public bool IsValid => EngineObject.IsAlive(m_isystem);

    public bool IsNull => !IsValid;

    /// <summary>The system; a missing one is reported.</summary>
    public T? Get()
    {
        ReportIfMissing();
        return m_system;
    }

    public M? Get<M>() where M : class
    {
        ReportIfMissing();
        return m_isystem as M;
    }

    /// <summary>The system, or null.</summary>
    public T? GetSafe() => IsValid ? m_system : null;

    public M? GetSafe<M>() where M : class => IsValid ? m_isystem as M : null;

    public bool TryGet([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out T? system)
    {
        system = GetSafe();
        return system is not null;
    }

    public bool TryGet<M>([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out M? system) where M : class
    {
        system = GetSafe<M>();
        return system is not null;
    }

    /// <summary>The system, made now if it is missing.</summary>
    public T? GetOrCreate()
    {
        if (!IsValid)
        {
            (m_createCallback ?? throw new InvalidOperationException(
                "Attempting to GetOrCreate using a system ref with no type information, or it has not been registered with the process manager."))();
        }
        return m_system;
    }

    /// <summary>Calls the action with the system: now, or once it is there.</summary>
    public void InvokeOnValid(Action<T?> action)
    {
        if (IsValid)
        {
            action(m_system);
        }
        else
        {
            m_actionOnSystemValid += action;
        }
    }

    public void RemoveInvokeOnValid(Action<T?> action) => m_actionOnSystemValid -= action;

    /// <summary>Steps that end in the first frame in which the system is there.</summary>
    public IEnumerator WaitOnSystem()
    {
        while (!IsValid)
        {
            yield return null;
        }
    }

    public void InternalReplaceSystem(ISystem? newSystem)
    {
        m_system = newSystem as T;
        m_isystem = newSystem;
        OnSystemStartup?.Invoke(m_system);
        FastAction<T?>? waiting = m_actionOnSystemValid;
        m_actionOnSystemValid = null;
        waiting.Invoke(m_system);
    }

    public void InternalRevokeSystem()
    {
        if (m_isystem is not null)
        {
            OnSystemShutdown?.Invoke(m_system);
        }
        (m_system, m_isystem) = (null, null);
    }

    private void ReportIfMissing()
    {
        if (IsNull)
        {
            QXEngineCore.LogOrThrowException($"System '{SystemName}' is null");
        }
    }
}

/// <summary>The registry's own handle to a system of any kind.</summary>
public sealed class SystemRef(string systemName, ISystem? system) : SystemRef<ISystem>(systemName, system);
