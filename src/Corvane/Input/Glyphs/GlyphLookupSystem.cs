using Corvane.Input.Mapping;
using Tarvo.Enums;

namespace Corvane.Input.Glyphs;

/// <summary>Answers which sprite shows the player how to do something with the device at hand.</summary>
public sealed class GlyphLookupSystem
{
    private readonly GeneratedGlyphMap m_gameInputDictionary = new();

    /// <summary>Adds the glyphs of newly set up bindings; those of earlier ones stay.</summary>
    public void SetGameInputGlyphMap(GeneratedGlyphMap map) => m_gameInputDictionary.Merge(map);

    /// <summary>The first sprite of a game input; false when it has none.</summary>
    public bool TryGetGlyphForGameInput(GameInput gameInput, InputType inputType, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Sprite? glyph)
    {
        glyph = m_gameInputDictionary.Get(gameInput, inputType).FirstOrDefault();
        return glyph != null;
    }

    /// <summary>The same for displays that also show what is missing.</summary>
    public Sprite? Debug_GetGlyphForGameInput(GameInput gameInput, InputType inputType) => m_gameInputDictionary.Get(gameInput, inputType).FirstOrDefault();

    public IReadOnlyList<Sprite?> GetGlyphListForGameInput(GameInput gameInput, InputType inputType) => m_gameInputDictionary.Get(gameInput, inputType);
}
