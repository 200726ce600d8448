namespace Corvane.Ui.Kit;

/// <summary>Shows its object, or hides it, by turns.</summary>
public sealed class ToggleSceneObject : Component
{
    public void Toggle() => SceneObject.SetActive(!SceneObject.ActiveInHierarchy);
}
