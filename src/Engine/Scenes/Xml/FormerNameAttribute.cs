namespace Engine;

/// <summary>Lets a renamed field take what files give to its old name.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class FormerNameAttribute(string name) : Attribute
{
    public string Name => name;
}
