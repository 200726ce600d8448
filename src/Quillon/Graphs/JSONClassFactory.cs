using System.Reflection;

namespace Quillon.Graphs;

/// <summary>Makes objects of registered classes from the names in definitions. Only what was registered for the purpose can be made.</summary>
public static class JSONClassFactory
{
    private const string ConstructName = "ConstructInstance";

    /// <summary>Registers a class under its short name, if it can be made as a T: by its own "ConstructInstance", or without any arguments.</summary>
    public static bool TryCacheFactoryType<T>(Dictionary<string, JSONFactoryClass> lookup, Type assemblyType, ScopedStringBuilder scopedStringBuilder = default)
    {
        MethodInfo? construct = assemblyType.GetMethod(ConstructName, BindingFlags.Public | BindingFlags.Static);
        if (!assemblyType.IsAssignableTo(typeof(T)) || assemblyType.IsAbstract || (construct is null && assemblyType.GetConstructor([]) is null))
        {
            return false;
        }
        scopedStringBuilder.AppendLine($"Found {typeof(T).Name} class: {assemblyType.FullName}");
        lookup[assemblyType.Name] = new JSONFactoryClass(assemblyType, construct, GetJSONCtorArgs(assemblyType));
        return true;
    }

    /// <summary>Makes an object from what its factory passes on; the text of its arguments comes last. Null when it is no T.</summary>
    public static T? ConstructInstance<T>(Dictionary<string, JSONFactoryClass> lookup, string className, object?[] parameters, Type?[]? genericArguments = null) where T : class
    {
        if (!lookup.TryGetValue(className, out JSONFactoryClass? entry))
        {
            throw new InvalidOperationException($"Failed to construct with class name '{className}' as no class with that name is registered in the class-factory.");
        }
        entry = entry.ClassType.IsGenericTypeDefinition ? Close(lookup, className, entry, genericArguments) : entry;
        return (entry.ConstructInstanceMethod is { } construct ? construct.Invoke(null, parameters) : Activator.CreateInstance(entry.ClassType)) as T;
    }

    /// <summary>The record of a class's arguments, looked for up its chain of base classes.</summary>
    public static Type? GetJSONCtorArgs(Type type)
    {
        for (Type? owner = type; owner is not null; owner = owner.BaseType)
        {
            Type? found = Array.Find(owner.GetNestedTypes(BindingFlags.Public | BindingFlags.NonPublic), nested => nested.IsDefined(typeof(JSONCtorArgsAttribute)) || nested.Name == "JSONCtorArgs");
            if (found is not null)
            {
                return found.IsGenericTypeDefinition && owner.IsConstructedGenericType ? found.MakeGenericType(owner.GetGenericArguments()) : found;
            }
        }
        return null;
    }

    private static JSONFactoryClass Close(Dictionary<string, JSONFactoryClass> lookup, string className, JSONFactoryClass entry, Type?[]? genericArguments)
    {
        if (genericArguments is not { Length: > 0 })
        {
            throw new InvalidOperationException($"Failed to construct generic with class name '{className}' as no generic arguments have been provided.");
        }
        if (genericArguments.Contains(null))
        {
            throw new InvalidOperationException($"Failed to construct generic with class name '{className}' as one or more generic arguments are null.");
        }
        Type closed = entry.ClassType.MakeGenericType(genericArguments!);
        if (!lookup.TryGetValue(closed.ToString(), out JSONFactoryClass? known))
        {
            known = new JSONFactoryClass(closed, closed.GetMethod(ConstructName), entry.JSONCtorArgsType);
            lookup.Add(closed.ToString(), known);
        }
        return known;
    }
}
