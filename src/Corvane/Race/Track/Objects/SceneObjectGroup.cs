namespace Corvane.Race.Track;

/// <summary>Objects that are shown together.</summary>
public sealed class SceneObjectGroup
{
    public SceneObject?[] m_sceneObjects = [];
}
