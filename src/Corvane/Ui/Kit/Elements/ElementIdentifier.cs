namespace Corvane.Ui.Kit;

/// <summary>Gives its object a name by which <see cref="ElementRepository"/> finds it while it is shown.</summary>
public sealed class ElementIdentifier : Component
{
    public string ID { get; private set; } = "";

    /// <summary>Gives the object another name; an empty one changes nothing.</summary>
    public void SetID(string identifier)
    {
        if (!string.IsNullOrEmpty(identifier))
        {
            Unregister();
            ID = identifier;
            Register();
        }
    }

    protected override void OnEnable() => Register();

    protected override void OnDisable() => Unregister();

    private void Register()
    {
        if (ID.Length > 0 && IsActiveAndEnabled)
        {
            ElementRepository.Instance.OrNull()?.AddElement(ID, SceneObject);
        }
    }

    private void Unregister()
    {
        if (ID.Length > 0)
        {
            ElementRepository.Instance.OrNull()?.RemoveElement(ID, SceneObject);
        }
    }
}
