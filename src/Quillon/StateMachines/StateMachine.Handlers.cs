/*
 * Finds the methods that handle each state by reflection and turns them into delegates.
 * Handlers.Of searches once for each owner class and keeps the result; StateInfo then binds Enter,
 * Exit, Update and LateUpdate to one owner object, while Export, Import and the extended handlers
 * stay unbound. A handler that is not found is null in both classes.
 */
using System.Reflection;

namespace Quillon;

/// <summary>Finding the handlers of the states.</summary>
public sealed partial class StateMachine<T>
{
    /// <summary>The handlers of one state, for all owners of a class.</summary>
    private sealed class Handlers(T state, Type owner)
    {
        /// <summary>
        /// Being nested in a generic class, this table exists once for each T, so the owner's class
        /// is enough as the key.
        /// </summary>
        private static readonly Dictionary<Type, Handlers[]> s_typeToStateHandlers = [];

        public T State => state;

        public MethodInfo? Enter { get; } = Find(owner, "Enter", state);

        public MethodInfo? Update { get; } = Find(owner, "Update", state);

        public MethodInfo? LateUpdate { get; } = Find(owner, "LateUpdate", state);

        public MethodInfo? Exit { get; } = Find(owner, "Exit", state);

        public MethodInfo? Export { get; } = Find(owner, "Export", state);

        public MethodInfo? Import { get; } = Find(owner, "Import", state);

        public Dictionary<string, MethodInfo?> Extended { get; } = [];

        public static Handlers[] Of(Type owner)
        {
            if (!s_typeToStateHandlers.TryGetValue(owner, out Handlers[]? all))
            {
                // The array follows the order of Enum.GetValues, not the numbers themselves:
                // states numbered 0 and 5 land at positions 0 and 1.
                s_typeToStateHandlers[owner] = all = [.. Enum.GetValues<T>().Select(state => new Handlers(state, owner))];
            }
            return all;
        }

        /// <summary>
        /// A name that is not found is stored as null, so it is searched for only once. The entry
        /// is shared by all owners of the class, and the first call for a name decides it.
        /// </summary>
        public void RegisterExtended(string name, Type owner)
        {
            if (!Extended.ContainsKey(name))
            {
                Extended.Add(name, Find(owner, name, state));
            }
        }

        /// <summary>Looks in the class first and then in those that it comes from. Two handlers of one name in a class are an error.</summary>
        private static MethodInfo? Find(Type owner, string name, T state)
        {
            // DeclaredOnly limits each lookup to one class. The walk up the base types thus
            // prefers the most derived handler and also reaches private ones in base classes.
            const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
            MethodInfo? found = null;
            for (Type? type = owner; type is not null && found is null; type = type.BaseType)
            {
                // For name "Enter" and a state called Idle this looks for "Enter_Idle", matching
                // case.
                found = type.GetMethod($"{name}_{state}", own);
            }
            return found;
        }
    }

    /// <summary>A state's handlers, those that come while one plays bound to the machine's owner.</summary>
    private sealed class StateInfo(Handlers handlers, object owner)
    {
        public Handlers Handlers => handlers;

        public Action<object?>? Enter { get; } = BindChange(handlers.Enter, owner);

        public Action<object?>? Exit { get; } = BindChange(handlers.Exit, owner);

        public Action<float>? Update { get; } = BindUpdate(handlers.Update, owner);

        /// <summary>
        /// Must be void and without parameters, or CreateDelegate throws while the StateInfo is
        /// being built.
        /// </summary>
        public Action? LateUpdate { get; } = handlers.LateUpdate?.CreateDelegate<Action>(owner);

        private static Action<object?>? BindChange(MethodInfo? method, object owner)
        {
            if (method is null)
            {
                return null;
            }
            // An Action can only hold a void method, so a handler that returns something goes
            // through Invoke below, and its result is dropped.
            if (method.GetParameters().Length == 0 && method.ReturnType == typeof(void))
            {
                Action plain = method.CreateDelegate<Action>(owner);
                return _ => plain();
            }
            // DoNotWrapExceptions lets an exception from the handler through as it is, not inside
            // a TargetInvocationException. A handler with more than one parameter fails here when
            // called, not when bound.
            return data => method.Invoke(owner, BindingFlags.DoNotWrapExceptions, null, method.GetParameters().Length == 0 ? null : [data], null);
        }

        private static Action<float>? BindUpdate(MethodInfo? method, object owner)
        {
            if (method is null)
            {
                return null;
            }
            if (method.GetParameters().Length == 0)
            {
                Action plain = method.CreateDelegate<Action>(owner);
                return _ => plain();
            }
            if (method.GetParameters()[0].ParameterType == typeof(float))
            {
                return method.CreateDelegate<Action<float>>(owner);
            }
            Action<FloatObject> boxed = method.CreateDelegate<Action<FloatObject>>(owner);
            // One FloatObject serves this handler for good; its Value is overwritten before each
            // call, so it holds only the latest seconds.
            var delta = new FloatObject();
            return seconds =>
            {
                delta.Value = seconds;
                boxed(delta);
            };
        }
    }
}
