using System.Collections;
using System.Reflection;

namespace Quillon;

public static partial class JSONSerializer
{
    private const string TypeKey = "typeOf";

    private static readonly Dictionary<Type, List<Type>> s_derivedTypes = [];

    public static object? PopulateObject(Type type, IJsonObject? obj, BindingFlags bindingFlags = PublicInstance) => PopulateObject(type, obj, null, bindingFlags);

    /// <summary>Fills a record, map or list from a node, or makes one. A member "typeOf" may name a subclass of the wanted type to be made in its place.</summary>
    public static object? PopulateObject(Type type, IJsonObject? obj, object? instance, BindingFlags bindingFlags = PublicInstance)
    {
        switch (obj)
        {
            case null:
                return null;
            case var _ when type.IsInstanceOfType(obj):
                return obj;
            case JSONHashtable table:
                return PopulateRecord(type, table, instance, bindingFlags);
            case JSONDictionary dictionary:
                return PopulateMap(type, dictionary, instance, bindingFlags);
            case JSONArray array:
                return type.IsArray ? PopulateArray(type.GetElementType()!, array, (Array?)instance, bindingFlags) : PopulateList(type, array, instance, bindingFlags);
        }
        object? value = JSONHelper.GetBasicTypeFromJsonObject(obj, type);
        if (value is null)
        {
            QXOutput.LogError("Couldn't read JSON");
        }
        return value ?? instance;
    }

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

    private static object? PopulateRecord(Type type, JSONHashtable table, object? instance, BindingFlags bindingFlags)
    {
        type = table.ContainsKey(TypeKey) ? GetTypeFromName(table.GetString(TypeKey), type) ?? type : type;
        instance ??= Activator.CreateInstance(type);
        foreach (FieldInfo field in type.GetFields(bindingFlags))
        {
            if (table.ContainsKey(field.Name))
            {
                field.SetValue(instance, PopulateObject(field.FieldType, table.Get(field.Name), bindingFlags));
            }
        }
        return instance;
    }

    private static object? PopulateMap(Type type, JSONDictionary dictionary, object? instance, BindingFlags bindingFlags)
    {
        instance ??= Activator.CreateInstance(type);
        var map = (IDictionary)instance!;
        Type[] arguments = type.GetGenericArguments();
        foreach ((IJsonObject keyNode, IJsonObject? value) in dictionary)
        {
            if (JSONHelper.GetBasicTypeFromJsonObject(keyNode, arguments[0]) is { } key)
            {
                map[key] = PopulateObject(arguments[1], value, bindingFlags);
            }
        }
        return instance;
    }

    private static Array PopulateArray(Type elementType, JSONArray array, Array? instance, BindingFlags bindingFlags)
    {
        instance ??= Array.CreateInstance(elementType, array.Count);
        for (int i = 0; i < array.Count && i < instance.Length; i++)
        {
            instance.SetValue(PopulateObject(elementType, array[i], bindingFlags), i);
        }
        return instance;
    }

    private static object? PopulateList(Type type, JSONArray array, object? instance, BindingFlags bindingFlags)
    {
        instance ??= Activator.CreateInstance(type);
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
            list.Add(PopulateObject(elementType, element, bindingFlags));
        }
        return instance;
    }
}
