/*
 * Turns runtime types into the names that source code would use, and answers small questions about
 * them. ConvertToCode does the main work: it calls itself for array elements and generic
 * arguments, and builds on the helpers for bare name, argument count and namespace.
 * ConstructWithBaseTypes closes an open generic type, which ConvertToCode would otherwise refuse.
 */
using System.Globalization;

namespace Quillon.Texts;

/// <summary>Types as they are written in source code.</summary>
public static class TypeExtensions
{
    /// <summary>
    /// Delegate itself gives false, as a type is not its own subclass.
    /// </summary>
    public static bool IsDelegate(this Type? type) => type is not null && type.IsSubclassOf(typeof(Delegate));

    public static bool IsNullable(this Type type) => Nullable.GetUnderlyingType(type) is not null;

    public static string GetNameWithoutGenericArity(this Type type) => type.Name.Split('`')[0];

    /// <summary>
    /// Counts only what the type itself declares: "List`1[]" gives 1, while "Int32[]" leaves "]",
    /// which does not parse, and gives 0.
    /// </summary>
    public static int GetGenericArgumentCount(this Type type) => type.Name.Split('`', '[') is [_, var count, ..] && int.TryParse(count, CultureInfo.InvariantCulture, out int number) ? number : 0;

    public static string GetTypeNamespacePrefix(this Type type) => type.Namespace is null ? "" : type.Namespace + ".";

    /// <summary>The whole name, as in System.Collections.Generic.List&lt;System.String&gt;.</summary>
    public static string ConvertToCode(this Type type)
    {
        if (type.ContainsGenericParameters)
        {
            throw new InvalidOperationException($"Non-constructed generic types are not supported, please construct the Type: {type.Name}");
        }
        if (type.IsArray)
        {
            return type.GetElementType()!.ConvertToCode() + type.Name[type.Name.LastIndexOf('[')..];
        }
        Type[] arguments = type.GetGenericArguments();
        string code = "";
        int used = arguments.Length;
        // Walks from the nested type outwards and takes arguments from the end, because a nested
        // type lists those of its enclosing types first. Dictionary<string, int>.Enumerator takes
        // none for Enumerator, then both for Dictionary.
        for (Type? level = type; level is not null; level = level.DeclaringType)
        {
            int count = level.GetGenericArgumentCount();
            string own = count == 0 ? "" : $"<{string.Join(", ", arguments[(used - count)..used].Select(ConvertToCode))}>";
            code = level.GetNameWithoutGenericArity() + own + (code.Length == 0 ? "" : ".") + code;
            used -= count;
        }
        return type.GetTypeNamespacePrefix() + code;
    }

    /// <summary>A generic type with the least that each of its parameters may be.</summary>
    public static Type ConstructWithBaseTypes(this Type type) => type.MakeGenericType(Array.ConvertAll(type.GetGenericArguments(), parameter => parameter.BaseType ?? typeof(object)));
}
