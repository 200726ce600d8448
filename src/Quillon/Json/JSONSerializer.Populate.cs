using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Quillon;

public static partial class JSONSerializer
{
    private const string TypeKey = "typeOf";

    private static readonly Dictionary<Type, List<Type>> s_derivedTypes = [];

    public static object? PopulateObject(Type type, IJsonObject? obj, BindingFlags bindingFlags = PublicInstance) => PopulateObject(type, obj, null, bindingFlags);

    /// <summary>
    /// Fills a record, map or list from a node, or makes one. A member "typeOf" may name a subclass of the wanted type to be made in its place.
    /// Fields that hold nodes get those of the document itself.
    /// </summary>
    public static object? PopulateObject(Type type, IJsonObject? obj, object? instance, BindingFlags bindingFlags = PublicInstance) =>
        new RecordFiller(bindingFlags, treeIsReleased: false).Fill(type, obj, instance);

    /// <summary>The class of this short name that derives from the base type, or null.</summary>
    public static Type? GetTypeFromName(string? typeName, Type baseType)
    {
        if (!s_derivedTypes.TryGetValue(baseType, out List<Type>? derived))
        {
            s_derivedTypes.Add(baseType, derived = GetDerivedTypes(baseType));
        }
        return derived.Find(type => type.Name == typeName);
    }

    /// <summary>All classes of the game that derive from one of its types. Text never names a class of the runtime.</summary>
    public static List<Type> GetDerivedTypes(Type baseType)
    {
        string? home = baseType.Assembly.GetName().Name;
        bool isOurs = home?.StartsWith("System", StringComparison.Ordinal) == false;
        return [.. AppDomain.CurrentDomain.GetAssemblies()
            .Where(assembly => isOurs && (assembly == baseType.Assembly || assembly.GetReferencedAssemblies().Any(name => name.Name == home)))
            .SelectMany(assembly => assembly.GetTypes()).Where(type => type.IsSubclassOf(baseType))];
    }

    /// <param name="bindingFlags">Which fields are filled.</param>
    /// <param name="treeIsReleased">Whether the document ends with the filling, so that fields need nodes of their own.</param>
    private readonly struct RecordFiller(BindingFlags bindingFlags, bool treeIsReleased)
    {
        public object? Fill(Type type, IJsonObject? node, object? instance)
        {
            if (node is null || type.IsInstanceOfType(node))
            {
                return treeIsReleased ? node?.Clone() : node;
            }
            type = Nullable.GetUnderlyingType(type) ?? type;
            object? value = node switch
            {
                JSONHashtable table => FillRecord(type, table, instance),
                JSONDictionary dictionary => FillMap(type, dictionary, instance),
                JSONArray array => type.IsArray ? FillArray(type.GetElementType()!, array, instance as Array) : FillList(type, array, instance),
                _ => JSONHelper.GetBasicTypeFromJsonObject(node, type),
            };
            if (value is null)
            {
                QXOutput.LogError("Couldn't read JSON");
            }
            return value ?? instance;
        }

        /// <summary>Null for what has no constructor without parameters; text from outside may ask for anything.</summary>
        private static object? Make(Type type) =>
            !type.IsAbstract && !type.ContainsGenericParameters && (type.IsValueType || type.GetConstructor([]) is not null) && !type.IsAssignableTo(typeof(IJsonObject))
                ? Activator.CreateInstance(type) : null;

        private object? FillRecord(Type type, JSONHashtable table, object? instance)
        {
            type = instance is null && table.ContainsKey(TypeKey) ? GetTypeFromName(table.GetString(TypeKey), type) ?? type : type;
            instance ??= Make(type);
            foreach (FieldInfo field in instance is null ? [] : type.GetFields(bindingFlags))
            {
                if (table.ContainsKey(field.Name))
                {
                    field.SetValue(instance, Fill(field.FieldType, table.Get(field.Name), null));
                }
            }

            // a value such as a rectangle or a colour has its parts as properties
            foreach (PropertyInfo part in instance is ValueType ? type.GetProperties(PublicInstance) : [])
            {
                if (part.SetMethod is { IsPublic: true } setter && setter.IsDefined(typeof(CompilerGeneratedAttribute)) && table.ContainsKey(part.Name))
                {
                    part.SetValue(instance, Fill(part.PropertyType, table.Get(part.Name), null));
                }
            }
            return instance;
        }

        private object? FillMap(Type type, JSONDictionary dictionary, object? instance)
        {
            if ((instance ?? Make(type)) is not IDictionary map || type.GetGenericArguments() is not [{ } keyType, { } valueType])
            {
                return null;
            }
            foreach ((IJsonObject keyNode, IJsonObject? value) in dictionary)
            {
                if (JSONHelper.GetBasicTypeFromJsonObject(keyNode, keyType) is { } key)
                {
                    map[key] = Fill(valueType, value, null) ?? Default(valueType);
                }
            }
            return map;
        }

        private Array FillArray(Type elementType, JSONArray array, Array? instance)
        {
            instance ??= Array.CreateInstance(elementType, array.Count);
            for (int i = 0; i < array.Count && i < instance.Length; i++)
            {
                instance.SetValue(Fill(elementType, array[i], null), i);
            }
            return instance;
        }

        private object? FillList(Type type, JSONArray array, object? instance)
        {
            instance ??= Make(type);
            if (instance is not IList list)
            {
                return instance;
            }
            Type[] arguments = type.GetGenericArguments();
            if (arguments.Length > 1)
            {
                return null;
            }
            Type elementType = arguments.Length == 1 ? arguments[0] : typeof(object);
            foreach (IJsonObject? element in array)
            {
                list.Add(Fill(elementType, element, null) ?? Default(elementType));
            }
            return instance;
        }

        /// <summary>What a collection holds in place of a value that could not be read.</summary>
        private static object? Default(Type type) => type.IsValueType ? Activator.CreateInstance(type) : null;
    }
}
