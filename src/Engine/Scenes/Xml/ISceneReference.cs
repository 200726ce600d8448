namespace Engine;

/// <summary>A member of such a type is not written at each change: it remembers where "{#id.Member}" points, and reads that itself.</summary>
public interface ISceneReference
{
    /// <summary>Throws if the member holds nothing that can be read here.</summary>
    void PointTo(EngineObject source, string member);
}
