namespace Quillon.Objects;

/// <summary>Says which other components one cannot do without, so that it goes before them.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class RequiresComponentAttribute(Type type, Type? type2 = null, Type? type3 = null) : Attribute
{
    public IEnumerable<Type> Types => new[] { type, type2, type3 }.OfType<Type>();
}
