namespace Corvane.Ui.Framework;

/// <summary>Lets a scene use the one controller of all selections, which stands in another scene.</summary>
public sealed class UISelectableController : Component
{
    /// <summary>Comes when a control is selected, by keys or by a pointer.</summary>
    public EngineEvent<Selectable> OnSelect { get; } = new();

    public EngineEvent<Selectable> OnDeselect { get; } = new();

    public void FindAndSelectNewSelectable() => QXSelectableController.Instance?.FindAndSelectNewSelectable();

    public void DeselectCurrentSelection() => QXSelectableController.Instance?.DeselectCurrentSelection();

    /// <summary>Lets keys lead through the controls again.</summary>
    public void ActivateSystem() => QXSelectableController.Instance?.ActivateSystem();

    /// <summary>Selects and frames nothing, whatever the player uses.</summary>
    public void DeactivateSystem() => QXSelectableController.Instance?.DeactivateSystem();

    /// <summary>From now on keys that are in this scene stay in it.</summary>
    public void RegisterExclusiveScene() => QXSelectableController.Instance?.RegisterExclusiveScene(SceneObject.Scene.Name);

    public void DeregisterExclusiveScene() => QXSelectableController.Instance?.DeregisterExclusiveScene(SceneObject.Scene.Name);

    protected override void OnEnable()
    {
        if (QXSelectableController.Instance is { } controller)
        {
            controller.OnSelect += OnSelect.Invoke;
            controller.OnDeselect += OnDeselect.Invoke;
        }
    }

    protected override void OnDisable()
    {
        if (QXSelectableController.Instance is { } controller)
        {
            controller.OnSelect -= OnSelect.Invoke;
            controller.OnDeselect -= OnDeselect.Invoke;
        }
    }
}
