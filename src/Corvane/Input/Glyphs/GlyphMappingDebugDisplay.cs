using Corvane.Input.Mapping;
using Corvane.Input.Navigation;
using Tarvo.Enums;

namespace Corvane.Input.Glyphs;

/// <summary>Shows developers a game input and the sprite that stands for it on the device at hand.</summary>
public sealed class GlyphMappingDebugDisplay : Component
{
    private readonly GameInput m_gameInput;
    private readonly Text text = null!;
    private readonly Image rawImage = null!;

    public void SetupDisplay(string gameInput, Sprite? glyph)
    {
        text.Content = gameInput;
        (rawImage.Sprite, rawImage.Enabled) = (glyph, glyph != null);
    }

    protected override void OnEnable()
    {
        ControlMapping.OnUpdateLastInputType += Refresh;
        Refresh(ControlMapping.LastInputType);
    }

    protected override void OnDisable() => ControlMapping.OnUpdateLastInputType -= Refresh;

    private void Refresh(InputType device) =>
        SetupDisplay(m_gameInput.GetString(), QXInputModule.Current.OrNull()?.GlyphLookupSystem.Debug_GetGlyphForGameInput(m_gameInput, device is InputType.Mouse ? InputType.Keyboard : device));
}
