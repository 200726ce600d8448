using Corvane.Input;
using Corvane.Input.Glyphs;
using Corvane.Input.Mapping;
using Corvane.Input.Navigation;
using Tarvo.Enums;

namespace Corvane.Ui.Kit;

/// <summary>Shows which key or button does something; it is gone while the player uses mouse or fingers.</summary>
public sealed class InputPrompt : Component
{
    /// <summary>The picture of all keys that have no sign of their own; their name stands on it.</summary>
    private const string BlankKey = "input_key";

    private readonly GameInput m_gameInput;
    private readonly SceneObject m_shown = null!;
    private readonly Image m_glyph = null!;
    private readonly Text m_keyName = null!;
    private readonly bool m_alsoForMouse;

    protected override void OnEnable()
    {
        ControlMapping.OnUpdateLastInputType += Refresh;
        Refresh(ControlMapping.LastInputType);
    }

    protected override void OnDisable() => ControlMapping.OnUpdateLastInputType -= Refresh;

    private void Refresh(InputType type)
    {
        InputType device = type is InputType.Unsupported || (m_alsoForMouse && type is InputType.Mouse) ? InputType.Keyboard : type;
        Sprite? glyph = null;
        QXInputModule? input = QXInputModule.Current;
        bool isKnown = device is not (InputType.Mouse or InputType.Touch) && input.OrNull()?.GlyphLookupSystem.TryGetGlyphForGameInput(m_gameInput, device, out glyph) == true;
        m_shown.SetActive(isKnown);
        if (isKnown)
        {
            m_glyph.Sprite = glyph;
            m_keyName.Content = glyph!.Name == BlankKey ? KeyLabels.Of(input!.GetInputMonitor<InputMonitor>()!.CurrentBindings.FirstKeyFor(m_gameInput, device)) : "";
        }
    }
}
