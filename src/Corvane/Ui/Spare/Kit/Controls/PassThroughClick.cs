using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Hands a press on to the first button that is shown; it makes no sound of its own and waits for nothing.</summary>
public sealed class PassThroughClick : Component
{
    private readonly QXButton[] m_buttons = [];

    public void ClickOnActiveButton() => Array.Find(m_buttons, static button => button.OrNull() is { SceneObject.ActiveInHierarchy: true }).OrNull()?.OnClick.Invoke();
}
