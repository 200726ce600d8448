using System.Buffers;
using System.Runtime.ExceptionServices;
using Quillon.Collections;

namespace Quillon;

/// <summary>The registry through which every service of the game finds every other, and the life-cycle actions that it broadcasts.</summary>
public static class ProcessManager
{
    private static readonly Dictionary<string, SystemInfo> s_systemDictionary = [];

    /// <summary>What systems do at each action. A dictionary gives new subscribers the place that was freed last, else the end.</summary>
    private static readonly Dictionary<SystemAction, Dictionary<ISystem, Action<object?>>> s_systemActionLookup = [];

    /// <summary>True while an action is being broadcast.</summary>
    public static bool SystemActionInProgress { get; private set; }

    /// <summary>Registers a system under a name, or under that of its class.</summary>
    public static SystemRef RegisterSystem(ISystem? system, string? systemName = null, bool canReplace = false, bool noException = false)
    {
        string name = systemName ?? GetDefaultName(system ?? throw new ArgumentNullException(nameof(system)));
        if (!s_systemDictionary.TryGetValue(name, out SystemInfo? info))
        {
            info = new SystemInfo(new SystemRef(name, system));
            s_systemDictionary.Add(name, info);
            return info.SystemRef;
        }
        ISystem? current = info.SystemRef.GetSafe();
        if (ReferenceEquals(current, system))
        {
            return info.SystemRef;
        }
        if (!canReplace && current is not null)
        {
            return noException ? info.SystemRef : throw new InvalidOperationException("Trying to register over a system with the same name");
        }
        info.Replace(system);
        return info.SystemRef;
    }

    public static SystemRef RegisterSystem<T>(string? systemName = null, bool canReplace = false, bool noException = false) where T : ISystem, new() =>
        RegisterSystem(new T(), systemName, canReplace, noException);

    /// <summary>Takes a system out of every name that it holds, and out of all actions.</summary>
    public static void UnregisterSystem(ISystem system)
    {
        foreach (SystemInfo info in s_systemDictionary.Values.ToArray())
        {
            if (ReferenceEquals(info.Current, system))
            {
                Empty(info);
            }
        }
    }

    public static void UnregisterSystem(string systemName)
    {
        if (s_systemDictionary.TryGetValue(systemName, out SystemInfo? info))
        {
            Empty(info);
        }
    }

    public static void UnregisterSystem<T>() => UnregisterSystem(GetDefaultName<T>());

    public static void UnregisterAllSystems()
    {
        foreach (SystemInfo info in s_systemDictionary.Values.ToArray())
        {
            Empty(info);
        }
    }

    /// <summary>Forgets all systems, names and subscriptions. Handles given out before stay empty.</summary>
    public static void ForceReset()
    {
        UnregisterAllSystems();
        s_systemDictionary.Clear();
        s_systemActionLookup.Clear();
        SystemActionInProgress = false;
    }

    /// <summary>The handle for a name; it exists before its system does.</summary>
    public static SystemRef GetSystemRef(string systemName, bool autoRegister = true) =>
        Find(systemName, autoRegister)?.SystemRef ?? new SystemRef(systemName, null);

    /// <summary>The typed handle for a name, or for the name of the class; always the same one.</summary>
    public static SystemRef<T> GetSystemRef<T>(string? systemName = null, bool autoRegister = true) where T : class
    {
        string name = systemName ?? GetDefaultName<T>();
        if (Find(name, autoRegister) is not { } info)
        {
            return new SystemRef<T>(name, null);
        }
        return info.SystemRefDictionary.TryGetValue(typeof(T), out ISystemRef? found) ? (SystemRef<T>)found : MakeSystemRef<T>(name, info);
    }

    /// <summary>The system; a missing one is reported.</summary>
    public static T? GetSystem<T>(string? systemName = null, bool autoRegister = true) where T : class =>
        GetSystemRef(systemName ?? GetDefaultName<T>(), autoRegister).Get<T>();

    /// <summary>The system, or null.</summary>
    public static T? GetSystemSafe<T>(string? systemName = null, bool autoRegister = true) where T : class =>
        GetSystemRef<T>(systemName, autoRegister).GetSafe();

    public static bool TryGetSystem<T>([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out T? system, string? systemName = null, bool autoRegister = true)
        where T : class => GetSystemRef<T>(systemName, autoRegister).TryGet(out system);

    /// <summary>The system of this name, made and registered now if there is none.</summary>
    public static T GetSystemOrCreate<T>(string? systemName = null) where T : class, ISystem, new()
    {
        string name = systemName ?? GetDefaultName<T>();
        if (IsSystemNull(name))
        {
            RegisterSystem(new T(), name);
        }
        return GetSystem<T>(name)!;
    }

    public static T GetSystemAutoCreate<T>(string? systemName = null) where T : class, ISystem, new() => GetSystemOrCreate<T>(systemName);

    public static bool IsSystemValid(string systemName) => s_systemDictionary.TryGetValue(systemName, out SystemInfo? info) && info.SystemRef.IsValid;

    public static bool IsSystemNull(string systemName) => !IsSystemValid(systemName);

    public static bool IsSystemValid<T>(string? systemName = null) => IsSystemValid(systemName ?? GetDefaultName<T>());

    public static bool IsSystemNull<T>(string? systemName = null) => !IsSystemValid<T>(systemName);

    public static string GetDefaultName(ISystem system) => system.GetType().FullName!;

    public static string GetDefaultName<T>() => typeof(T).FullName!;

    /// <summary>Calls back for every name with its system, which may be null.</summary>
    public static void ForEachSystem(Action<ISystem?, SystemRef> callback)
    {
        foreach (SystemInfo info in s_systemDictionary.Values.ToArray())
        {
            callback(info.SystemRef.GetSafe(), info.SystemRef);
        }
    }

    /// <summary>Calls back for every system that is there.</summary>
    public static void ForEachSystemSafe(Action<ISystem, SystemRef> callback) => ForEachSystem((system, handle) =>
    {
        if (system is not null)
        {
            callback(system, handle);
        }
    });

    /// <summary>The first handle that fits, in the order in which their names came up; its system may be null.</summary>
    public static SystemRef? FindSystemRef(Func<ISystem?, SystemRef, bool> predicate) =>
        s_systemDictionary.Values.Select(info => info.SystemRef).FirstOrDefault(handle => predicate(handle.GetSafe(), handle));

    /// <summary>The same among the systems that are there.</summary>
    public static SystemRef? FindSystemRefSafe(Func<ISystem, SystemRef, bool> predicate) =>
        FindSystemRef((system, handle) => system is not null && predicate(system, handle));

    /// <summary>All systems that are a <typeparamref name="T"/>, in the same order.</summary>
    public static List<T> GetSystemsOfType<T>() where T : class => [.. s_systemDictionary.Values.Select(info => info.SystemRef.GetSafe()).OfType<T>()];

    public static List<SystemRef> GetSystemRefsOfType<T>() where T : class => [.. s_systemDictionary.Values.Select(info => info.SystemRef).Where(handle => handle.GetSafe() is T)];

    public static T? GetSystemOfType<T>() where T : class => FindSystemRefSafe((system, _) => system is T)?.Get<T>();

    /// <summary>Sets what a system does at an action; a system has one callback for each, and keeps its place.</summary>
    public static void SubscribeToAction(ISystem system, SystemAction action, Action<object?> callback) => SubscribersOf(action)[system] = callback;

    public static bool UnsubscribeFromAction(ISystem system, SystemAction action) => SubscribersOf(action).Remove(system);

    public static void UnsubscribeFromAllActions(ISystem system)
    {
        foreach (Dictionary<ISystem, Action<object?>> subscribers in s_systemActionLookup.Values)
        {
            subscribers.Remove(system);
        }
    }

    /// <summary>Hands an action to one system alone.</summary>
    public static void ProcessSystemAction(ISystem system, SystemAction action, object? context = null) =>
        SubscribersOf(action).GetValueOrDefault(system)?.Invoke(context);

    /// <summary>
    /// Broadcasts an action in order of subscription. A system that fails is logged, and the next one is called. Afterwards the caller gets the first failure,
    /// since a game whose systems have only half started is not ready; an update comes again with the next frame, so its failures are only logged.
    /// </summary>
    public static void ProcessSystemAction(SystemAction action, object? context = null)
    {
        ICollection<KeyValuePair<ISystem, Action<object?>>> subscribers = SubscribersOf(action);
        int count = subscribers.Count;
        KeyValuePair<ISystem, Action<object?>>[] snapshot = ArrayPool<KeyValuePair<ISystem, Action<object?>>>.Shared.Rent(count);
        subscribers.CopyTo(snapshot, 0);
        bool outer = SystemActionInProgress;
        SystemActionInProgress = true;
        Exception? first = null;
        for (int i = 0; i < count; i++)
        {
            try
            {
                snapshot[i].Value(context);
            }
            catch (Exception failure)
            {
                QXOutput.LogException(failure, snapshot[i].Key, action.ToString());
                first ??= failure;
            }
        }
        SystemActionInProgress = outer;
        ArrayPool<KeyValuePair<ISystem, Action<object?>>>.Shared.Return(snapshot, clearArray: true);
        if (first is not null && action != SystemAction.Update)
        {
            ExceptionDispatchInfo.Throw(first);
        }
    }

    private static SystemInfo? Find(string name, bool autoRegister)
    {
        if (!s_systemDictionary.TryGetValue(name, out SystemInfo? info) && autoRegister)
        {
            info = new SystemInfo(new SystemRef(name, null));
            s_systemDictionary.Add(name, info);
        }
        return info;
    }

    private static SystemRef<T> MakeSystemRef<T>(string name, SystemInfo info) where T : class
    {
        var made = new SystemRef<T>(name, info.SystemRef.GetSafe() as T, () => info.Replace((ISystem)Activator.CreateInstance<T>()));
        info.SystemRefDictionary.Add(typeof(T), made);
        return made;
    }

    private static void Empty(SystemInfo info)
    {
        if (info.Current is { } system)
        {
            UnsubscribeFromAllActions(system);
        }
        info.Revoke();
    }

    private static Dictionary<ISystem, Action<object?>> SubscribersOf(SystemAction action) =>
        s_systemActionLookup.TryGetOrNew(action, static () => new Dictionary<ISystem, Action<object?>>(ReferenceEqualityComparer.Instance));

    /// <summary>A name of the registry with all handles that were given out for it.</summary>
    private sealed class SystemInfo(SystemRef systemRef)
    {
        public SystemRef SystemRef { get; } = systemRef;

        public Dictionary<Type, ISystemRef> SystemRefDictionary { get; } = [];

        /// <summary>What is registered, be it destroyed by now.</summary>
        public ISystem? Current { get; private set; } = systemRef.GetSafe();

        public void Replace(ISystem? system)
        {
            Current = system;
            SystemRef.InternalReplaceSystem(system);
            foreach (ISystemRef typed in SystemRefDictionary.Values.ToArray())
            {
                typed.InternalReplaceSystem(system);
            }
        }

        public void Revoke()
        {
            Current = null;
            SystemRef.InternalRevokeSystem();
            foreach (ISystemRef typed in SystemRefDictionary.Values.ToArray())
            {
                typed.InternalRevokeSystem();
            }
        }
    }
}
