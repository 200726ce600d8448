using System.Collections;
using System.Collections.ObjectModel;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Copies scene objects: references into the original lead into the copy, plain nested objects are copied with them.</summary>
internal static class Copier
{
    private static readonly Dictionary<Type, FieldInfo[]> s_fields = [];

    /// <summary>Whether a class is marked as <see cref="SharedByCopiesAttribute"/>, and how one is made. Asking the platform for each value takes most of the time.</summary>
    private static readonly Dictionary<Type, (bool IsShared, ConstructorInfo? Constructor)> s_kinds = [];

    /// <summary>Collections of the platform that hold nothing but references to each other, so that they can be copied like our own.</summary>
    private static readonly Type[] s_plainCollections = [typeof(LinkedList<>), typeof(LinkedListNode<>), typeof(ReadOnlyCollection<>)];

    public static T Copy<T>(T template, Transform? parent, bool keepWorld) where T : EngineObject => Copy(template, parent, copy =>
    {
        if (keepWorld && parent is not null)
        {
            Transform original = SceneObjectOf(template)!.Transform;
            copy.SetPositionAndRotation(original.Position, original.Rotation);
            copy.LocalScale = Maths.DivideOrZero(original.LossyScale, parent.LossyScale);
        }
    });

    public static T Copy<T>(T template, Transform? parent, Vector3 position, Quaternion rotation) where T : EngineObject =>
        Copy(template, parent, copy => copy.SetPositionAndRotation(position, rotation));

    private static T Copy<T>(T template, Transform? parent, Action<Transform> place) where T : EngineObject
    {
        if (!EngineObject.IsAlive(template))
        {
            throw new ArgumentNullException(nameof(template), "A destroyed or missing template cannot be copied");
        }
        var copies = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        if (SceneObjectOf(template) is not { } original)
        {
            return (T)CopyAsset(template, copies);
        }
        SceneObject copy = CopyObjects(original, parent, held: true, copies);
        foreach ((object from, object to) in copies.ToArray())
        {
            if (from is Component component)
            {
                CopyFields(component, to, copies);
            }
        }
        place(copy.Transform);
        SceneObject.Release(copy);
        return (T)copies[template];
    }

    private static SceneObject? SceneObjectOf(EngineObject o) => o as SceneObject ?? (o as Component)?.SceneObject;

    private static object CopyAsset(EngineObject asset, Dictionary<object, object> copies)
    {
        object copy = Activator.CreateInstance(asset.GetType(), nonPublic: true)!;
        copies[asset] = copy;
        ((EngineObject)copy).Name = asset.Name;
        CopyFields(asset, copy, copies);
        return copy;
    }

    private static SceneObject CopyObjects(SceneObject original, Transform? parent, bool held, Dictionary<object, object> copies)
    {
        var copy = new SceneObject(original.Name, parent, new Transform(), held) { Layer = original.Layer, Tag = original.Tag };
        copies[original] = copy;
        foreach (Component component in original.Components)
        {
            Component made = component.GetType() == typeof(Transform) ? copy.Transform : copy.AddHeld(component.GetType());
            copies[component] = made;
            made.Enabled = component.Enabled;
        }
        (copy.Transform.LocalPosition, copy.Transform.LocalRotation, copy.Transform.LocalScale) =
            (original.Transform.LocalPosition, original.Transform.LocalRotation, original.Transform.LocalScale);
        foreach (Transform child in original.Transform.Children)
        {
            CopyObjects(child.SceneObject, copy.Transform, held: false, copies);
        }
        copy.SetActive(original.ActiveSelf);
        return copy;
    }

    private static void CopyFields(object from, object to, Dictionary<object, object> copies)
    {
        foreach (FieldInfo field in FieldsOf(from.GetType()))
        {
            if (TryCopyValue(field.GetValue(from), copies, out object? value))
            {
                field.SetValue(to, value);
            }
        }
    }

    /// <summary>False for what belongs to one object alone, such as listeners: the copy keeps what its own constructor made.</summary>
    private static bool TryCopyValue(object? value, Dictionary<object, object> copies, out object? copy)
    {
        copy = value;
        if (value is null or string or Type)
        {
            return true;
        }
        if (copies.TryGetValue(value, out copy))
        {
            return true;
        }
        Type type = value.GetType();
        if (value is EngineObject || type.IsPrimitive || type.IsEnum || Resources.IsAsset(type) || KindOf(type).IsShared)
        {
            copy = value;
            return true;
        }
        if (value is Delegate or Delegate[])
        {
            return false;
        }
        if (value is Array { Rank: 1 } array)
        {
            copy = CopyArray(array, copies);
            return true;
        }
        if (value is IList && type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
        {
            copy = CopyList((IList)value, copies);
            return true;
        }
        if (value is IDictionary dictionary && BasesOf(type).Any(IsTable))
        {
            copy = CopyDictionary(dictionary, copies);
            return copy is not null;
        }
        if (type.IsValueType)
        {
            copy = IsOurs(type) ? CopyPlain(value, copies) : value;
            return true;
        }
        copy = IsOurs(type) ? CopyPlain(value, copies) : null;
        return copy is not null;
    }

    private static Array CopyArray(Array array, Dictionary<object, object> copies)
    {
        var copy = (Array)array.Clone();
        copies[array] = copy;
        if (!array.GetType().GetElementType()!.IsPrimitive)
        {
            for (int i = 0; i < array.Length; i++)
            {
                copy.SetValue(TryCopyValue(array.GetValue(i), copies, out object? element) ? element : null, i);
            }
        }
        return copy;
    }

    /// <summary>The copy has the original's room, so that it need not grow in play where its class saw to that.</summary>
    private static IList CopyList(IList list, Dictionary<object, object> copies)
    {
        var copy = (IList)Activator.CreateInstance(list.GetType(), list.GetType().GetProperty(nameof(List<int>.Capacity))!.GetValue(list))!;
        copies[list] = copy;
        foreach (object? element in list)
        {
            copy.Add(TryCopyValue(element, copies, out object? copied) ? copied : null);
        }
        return copy;
    }

    /// <summary>
    /// Null when it, or something in it, cannot be copied. Entries are added anew, since the copies of keys have other hashes;
    /// what a derived class keeps beside them is copied too.
    /// </summary>
    private static IDictionary? CopyDictionary(IDictionary dictionary, Dictionary<object, object> copies)
    {
        if (MakeEmpty(dictionary) is not { } copy)
        {
            return null;
        }
        copies[dictionary] = copy;
        foreach (DictionaryEntry entry in dictionary)
        {
            if (!TryCopyValue(entry.Key, copies, out object? key) || !TryCopyValue(entry.Value, copies, out object? value))
            {
                copies.Remove(dictionary);
                return null;
            }
            copy[key!] = value;
        }
        CopyFields(dictionary, copy, copies);
        return copy;
    }

    /// <summary>A dictionary of the same class that compares keys in the same way; null when only its owner can make one.</summary>
    private static IDictionary? MakeEmpty(IDictionary dictionary)
    {
        Type type = dictionary.GetType();
        PropertyInfo comparer = type.GetProperty(nameof(Dictionary<int, int>.Comparer))!;
        return (IDictionary?)(type.GetConstructor([comparer.PropertyType])?.Invoke([comparer.GetValue(dictionary)])
            ?? type.GetConstructor(Type.EmptyTypes)?.Invoke(null));
    }

    private static object CopyPlain(object value, Dictionary<object, object> copies)
    {
        object copy = KindOf(value.GetType()).Constructor?.Invoke(null)
            ?? RuntimeHelpers.GetUninitializedObject(value.GetType());
        if (!value.GetType().IsValueType)
        {
            copies[value] = copy;
        }
        CopyFields(value, copy, copies);
        return copy;
    }

    /// <summary>Only classes of the game and its engine are taken apart; the platform's own keep their secrets.</summary>
    private static bool IsOurs(Type type) =>
        (type.Assembly != typeof(object).Assembly && type.Namespace?.StartsWith("System", StringComparison.Ordinal) != true)
        || (type.IsGenericType && s_plainCollections.Contains(type.GetGenericTypeDefinition()));

    private static bool IsTable(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>);

    private static (bool IsShared, ConstructorInfo? Constructor) KindOf(Type type)
    {
        if (!s_kinds.TryGetValue(type, out (bool, ConstructorInfo?) kind))
        {
            s_kinds[type] = kind = (type.IsDefined(typeof(SharedByCopiesAttribute), inherit: true), type.GetConstructor(Type.EmptyTypes));
        }
        return kind;
    }

    private static IEnumerable<Type> BasesOf(Type type)
    {
        for (Type? t = type; t is not null; t = t.BaseType)
        {
            yield return t;
        }
    }

    private static FieldInfo[] FieldsOf(Type type)
    {
        if (!s_fields.TryGetValue(type, out FieldInfo[]? fields))
        {
            s_fields[type] = fields = [.. BasesOf(type)
                .TakeWhile(t => t != typeof(Component) && t != typeof(EngineObject) && t != typeof(Transform) && t != typeof(object) && !IsTable(t))
                .SelectMany(t => t.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))];
        }
        return fields;
    }
}
