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
    public void UpdateProperties<TIn, TOut>(IEnumerable<TIn> payloadData, IPayloadReader<TIn, TOut> payloadReader, Action? onCompleted = null, bool clearCollectionTypes = false) =>
        Begin(payloadReader.GetPayloadType(), payloadData, payloadReader, onCompleted, clearCollectionTypes, clearProperty: false);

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
        object payload = target.Property.GetValue(m_parent)!;
        if (payload is IList list)
        {
            if (clearCollection)
            {
                list.Clear();
            }
            list.Add(payload = Activator.CreateInstance(target.PayloadType)!);
        }
        ((IPayload<T>)payload).UpdateData(value);
    }

    /// <summary>Empties the collections whose elements are of a class.</summary>
    public void ClearCollectionsOfType(Type payloadType)
    {
        foreach (Target target in m_propertyReferences.Values.Where(target => target.PayloadType.IsAssignableTo(payloadType)))
        {
            (target.Property.GetValue(m_parent) as IList)?.Clear();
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

    private static bool IsPayload(Type type) => type.GetInterfaces().Any(one => one.IsGenericType && one.GetGenericTypeDefinition() == typeof(IPayload<>));

    private void Find(PropertyInfo property)
    {
        Type type = property.PropertyType, payloadType = type.IsAssignableTo(typeof(IList)) && type.IsGenericType ? type.GetGenericArguments()[0] : type;
        if (!IsPayload(payloadType))
        {
            return;
        }
        if (property.GetValue(m_parent) is not { } value)
        {
            property.SetValue(m_parent, value = Activator.CreateInstance(type)!);
        }
        object sample = value is IList ? Activator.CreateInstance(payloadType)! : value;
        m_propertyReferences.TryAdd((string)payloadType.GetMethod(nameof(IPayload<>.GetIdentifier))!.Invoke(sample, null)!, new Target(property, payloadType));
    }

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

    private sealed record Target(PropertyInfo Property, Type PayloadType);
}
