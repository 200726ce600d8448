using System.Reflection;

namespace Engine;

/// <summary>Finds the classes and members that content files name.</summary>
public static class ComponentTypes
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly HashSet<Assembly> s_assemblies = [];
    private static readonly Dictionary<string, Type> s_types = [];
    private static readonly Dictionary<string, Type> s_assets = [];
    private static readonly Dictionary<(Type, string), MemberInfo?> s_members = [];

    static ComponentTypes() => Register(typeof(Component).Assembly);

    /// <summary>Makes an assembly's components and data assets known to content files.</summary>
    public static void Register(Assembly assembly)
    {
        s_assemblies.Add(assembly);
        foreach (Type type in assembly.GetTypes())
        {
            if (type.IsAbstract || type.IsGenericTypeDefinition)
            {
                continue;
            }
            if (type.IsSubclassOf(typeof(Component)))
            {
                s_types[type.Name] = type;
            }
            else if (type.IsSubclassOf(typeof(DataAsset)))
            {
                s_assets[type.Name] = type;
            }
        }
    }

    /// <summary>Makes a component known under a name of its own, as closed generic classes need one.</summary>
    public static void Register(string name, Type type) => s_types[name] = type;

    /// <summary>All classes in the known assemblies that can be made and are of a kind, in the order in which the assemblies were registered.</summary>
    public static IEnumerable<Type> FindClasses(Type kind) =>
        s_assemblies.SelectMany(assembly => assembly.GetTypes()).Where(type => type.IsClass && !type.IsAbstract && type.IsAssignableTo(kind));

    public static Type? Find(string name) => s_types.GetValueOrDefault(name);

    public static Type? FindAsset(string name) => s_assets.GetValueOrDefault(name);

    /// <summary>The field of exactly this name, private and inherited ones included, or the property that it begins in lower case.</summary>
    public static MemberInfo? FindMember(Type type, string name)
    {
        if (!s_members.TryGetValue((type, name), out MemberInfo? member))
        {
            string property = char.ToUpperInvariant(name[0]) + name[1..];
            for (Type? t = type; t is not null && member is null; t = t.BaseType)
            {
                member = t.GetField(name, Own) ?? Array.Find(t.GetFields(Own), field => field.GetCustomAttribute<FormerNameAttribute>()?.Name == name) ?? (MemberInfo?)(t.GetProperty(property, Own) is { } found && (found.CanWrite || found.PropertyType.IsAssignableTo(typeof(IAuthoredEvent)) || found.PropertyType.IsAssignableTo(typeof(ISceneReference))) ? found : null);
            }
            s_members[(type, name)] = member;
        }
        return member;
    }
}
