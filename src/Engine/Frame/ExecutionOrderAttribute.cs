namespace Engine;

/// <summary>Where a component's calls stand within each step of a frame: lower numbers run first, 0 is usual.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ExecutionOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
