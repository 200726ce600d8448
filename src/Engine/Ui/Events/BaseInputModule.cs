namespace Engine;

/// <summary>Makes events of what devices do. The event system runs the first one on its object that is supported.</summary>
public abstract class BaseInputModule : Component
{
    public EventSystem? EventSystem => GetComponent<EventSystem>();

    /// <summary>Comes each frame while the module is in use.</summary>
    public abstract void Process();

    public virtual bool IsModuleSupported() => true;

    public virtual void ActivateModule() { }

    public virtual void DeactivateModule() { }
}
