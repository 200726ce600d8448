namespace Engine;

/// <summary>Settings or tables that content files hold: like a component, but without a scene. Everyone who asks for it gets the same one.</summary>
public abstract class DataAsset : EngineObject
{
    /// <summary>Comes once, after the fields were read.</summary>
    protected internal virtual void OnLoaded() { }
}
