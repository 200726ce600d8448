namespace Engine;

/// <summary>An object that prepares itself when a file has given it its values, references to other objects included.</summary>
public interface IAfterLoad
{
    void OnAfterLoad();
}
