namespace Quillon.Editing;

/// <summary>A class that a component or asset names in its file.</summary>
public sealed class InspectableType(Type? type) : IAfterLoad
{
    private readonly string m_serializedType = GetAssemblyName(type);

    private InspectableType()
        : this(null)
    {
    }

    /// <summary>The class, or null when none is named or the named one no longer exists.</summary>
    public Type? Type { get; private set; } = type;

    /// <summary>The class as files name it: "Namespace.Name, Assembly".</summary>
    public static string GetAssemblyName(Type? type) => type is null ? "" : $"{type.FullName}, {type.Assembly.GetName().Name}";

    public override string ToString() => Type?.FullName ?? "(None)";

    void IAfterLoad.OnAfterLoad() => Type = m_serializedType.Length == 0 ? null : Type.GetType(m_serializedType, throwOnError: false);
}
