using Corvane.Input.Mapping;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Shows which key or button does something; it is gone while the player uses mouse or fingers.</summary>
public sealed class InputPrompt : Component
{
    private readonly GameInput m_gameInput;
    private readonly SceneObject m_shown = null!;
    private readonly Image m_glyph = null!;
    private readonly Text m_keyName = null!;
    private readonly bool m_alsoForMouse;

    protected override void Awake() => ControlMapping.OnUpdateLastInputType += Refresh;

    protected override void OnEnable() => Refresh(ControlMapping.LastInputType);

    protected override void OnDestroy() => ControlMapping.OnUpdateLastInputType -= Refresh;

    private void Refresh(InputType type)
    {
        (Sprite? sign, string keyName) = InputGlyph.For(m_gameInput, m_alsoForMouse && type == InputType.Mouse ? InputType.Keyboard : type);
        m_shown.SetActive(sign != null);
        if (sign != null)
        {
            (m_glyph.Sprite, m_keyName.Content) = (sign, keyName);
        }
    }
}
