using Corvane.Input.Mapping;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Shows which key or button does something; it is gone while nothing on the player's device does it, or something covers its page.</summary>
public sealed class InputPrompt : Component
{
    private readonly GameInput m_gameInput;
    private readonly SceneObject m_shown = null!;
    private readonly Image m_glyph = null!;
    private readonly Text m_keyName = null!;

    /// <summary>Whoever uses the mouse sees the key.</summary>
    private readonly bool m_alsoForMouse;

    /// <summary>Keys with which the player drives do nothing else in a race.</summary>
    private readonly bool m_inRace;

    private GuiPage? m_page;
    private bool m_isCovered;

    protected override void Awake()
    {
        m_page = GetComponentInParent<GuiPage>(includeInactive: true);
        ControlMapping.OnUpdateLastInputType += Refresh;
    }

    protected override void OnEnable() => Refresh(ControlMapping.LastInputType);

    protected override void Update()
    {
        if (m_page.OrNull() is { } page && page.IsCovered != m_isCovered)
        {
            m_isCovered = page.IsCovered;
            Refresh(ControlMapping.LastInputType);
        }
    }

    protected override void OnDestroy() => ControlMapping.OnUpdateLastInputType -= Refresh;

    private void Refresh(InputType type)
    {
        (Sprite? sign, string keyName) = InputGlyph.For(m_gameInput, m_alsoForMouse && type == InputType.Mouse ? InputType.Keyboard : type, m_inRace);
        m_shown.SetActive(sign != null && !m_isCovered);
        if (sign != null)
        {
            (m_glyph.Sprite, m_keyName.Content) = (sign, keyName);
        }
    }
}
