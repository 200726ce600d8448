namespace Engine;

/// <summary>Keeps a member as another one is. Scene files make them from "{#id.Member}", or "{!#id.Member}" for the opposite.</summary>
public interface ISceneBinding
{
    /// <summary>Knows the class of binding that can follow a member, or null if none can; the game sets it.</summary>
    public static Func<Type, string, Type?>? ClassFor { get; set; }

    /// <summary>Says what is to follow what, and throws if the two do not fit.</summary>
    void Bind(EngineObject source, string member, EngineObject target, string targetMember, bool isInverted);
}
