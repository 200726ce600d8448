using System.Collections;
using System.Reflection;

namespace Quillon;

/// <summary>Hands received data to the properties of an object that wait for them. Each item for a collection becomes a new element.</summary>
public sealed class PayloadPropertyBuilder
{
    private readonly Dictionary<string, Target> m_propertyReferences = [];
    private readonly Dictionary<Type, Routine?> m_pendingUpdates = [];
    private readonly object m_parent;
    private readonly Func<bool> m_isAllowedToUpdate;

    public PayloadPropertyBuilder(object parent, Func<bool> isAllowedToUpdate)
    {
        (m_parent, m_isAllowedToUpdate) = (parent, isAllowedToUpdate);
        foreach (PropertyInfo property in parent.GetType().GetProperties())
        {
            Find(property);
        }
    }

    /// <summary>Applies data as soon as that is allowed, in place of any that still wait for it.</summary>
    public void UpdateProperties<TIn, TOut>(IEnumerable<TIn>? payloadData, IPayloadReader<TIn, TOut> payloadReader, Action? onCompleted = null, bool clearCollectionTypes = false) =>
        Begin(payloadReader.GetPayloadType(), payloadData ?? [], payloadReader, onCompleted, clearCollectionTypes, clearProperty: false);

    /// <summary>The same for one item. It may empty the collection that it is for, and no other.</summary>
    public void UpdateProperty<TIn, TOut>(TIn payloadData, IPayloadReader<TIn, TOut> payloadReader, Action? onCompleted = null, bool clearIfPropertyIsCollection = false) =>
        Begin(payloadReader.GetPayloadType(), [payloadData], payloadReader, onCompleted, clearTypes: false, clearIfPropertyIsCollection);

    /// <summary>Applies one value now; one that nobody waits for is dropped.</summary>
    public void UpdateProperty<T>(string identifier, T value, bool clearCollection)
    {
        if (!m_propertyReferences.TryGetValue(identifier, out Target? target))
        {
            return;
        }
        if (target.Collection is null)
        {
            ((IPayload<T>)target.Property.GetValue(m_parent)!).UpdateData(value);
            return;
        }
        if (clearCollection)
        {
            Call(target, nameof(ICollection<>.Clear));
        }

        // a set may tell its elements apart by their data
        var element = (IPayload<T>)Activator.CreateInstance(target.PayloadType)!;
        element.UpdateData(value);
        Call(target, nameof(ICollection<>.Add), element);
    }

    /// <summary>Empties the collections whose elements are of a class; a generic one counts with whatever arguments.</summary>
    public void ClearCollectionsOfType(Type payloadType)
    {
        foreach (Target target in m_propertyReferences.Values.Where(target => target.Collection is not null && IsA(target.PayloadType, payloadType)))
        {
            Call(target, nameof(ICollection<>.Clear));
        }
    }

    /// <summary>Forgets data that still wait.</summary>
    public void CleanupPendingUpdates()
    {
        foreach (Type type in m_pendingUpdates.Keys.ToArray())
        {
            CleanupPendingUpdate(type);
        }
    }

    private static bool IsMadeFrom(Type type, Type generic) => type.IsGenericType && type.GetGenericTypeDefinition() == generic;

    private static bool IsA(Type? type, Type wanted) => type is not null && (type.IsAssignableTo(wanted) || IsMadeFrom(type, wanted) || IsA(type.BaseType, wanted));

    private static Type? FindInterface(Type type, Type generic) => type.GetInterfaces().Prepend(type).FirstOrDefault(one => IsMadeFrom(one, generic));

    private void Find(PropertyInfo property)
    {
        Type type = property.PropertyType;
        Type? collection = type.IsArray ? null : FindInterface(type, typeof(ICollection<>));
        Type payloadType = collection?.GetGenericArguments()[0] ?? type;
        if (FindInterface(payloadType, typeof(IPayload<>)) is null)
        {
            return;
        }
        if (property.GetValue(m_parent) is not { } value)
        {
            property.SetValue(m_parent, value = Activator.CreateInstance(type)!);
        }
        object sample = collection is null ? value : Activator.CreateInstance(payloadType)!;
        m_propertyReferences.TryAdd((string)payloadType.GetMethod(nameof(IPayload<>.GetIdentifier))!.Invoke(sample, null)!, new Target(property, payloadType, collection));
    }

    private void Call(Target target, string method, params object[] arguments) => target.Collection!.GetMethod(method)!.Invoke(target.Property.GetValue(m_parent), arguments);

    private void Begin<TIn, TOut>(Type type, IEnumerable<TIn> data, IPayloadReader<TIn, TOut> reader, Action? onCompleted, bool clearTypes, bool clearProperty)
    {
        CleanupPendingUpdate(type);
        Routine? routine = RoutineUtils.RunRoutine(WhenAllowed(() =>
        {
            if (clearTypes)
            {
                ClearCollectionsOfType(type);
            }
            foreach (TIn item in data)
            {
                if (reader.GetKeyValueFromData(item, out string? identifier, out TOut value))
                {
                    UpdateProperty(identifier, value, clearProperty);
                }
            }
            onCompleted?.Invoke();
        }));
        m_pendingUpdates[type] = routine;
    }

    private void CleanupPendingUpdate(Type type)
    {
        if (m_pendingUpdates.Remove(type, out Routine? pending))
        {
            RoutineUtils.StopUtilRoutine(ref pending);
        }
    }

    private IEnumerator WhenAllowed(Action apply)
    {
        while (!m_isAllowedToUpdate())
        {
            yield return null;
        }
        apply();
    }

    /// <summary>A property that waits for data, with the interface by which it is a collection, if it is one.</summary>
    private sealed record Target(PropertyInfo Property, Type PayloadType, Type? Collection);
}
