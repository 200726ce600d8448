using Tarvo.Enums;

namespace Corvane.Input;

/// <summary>The sprites of game inputs for each kind of device, as the bindings in force give them.</summary>
public sealed class GeneratedGlyphMap
{
    private readonly Dictionary<(GameInput, InputType), List<Sprite?>> m_glyphs = [];

    public IEnumerable<KeyValuePair<(GameInput GameInput, InputType InputType), List<Sprite?>>> All => m_glyphs;

    public void Add(GameInput gameInput, InputType inputType, Sprite? glyph) => ListOf(gameInput, inputType).Add(glyph);

    /// <summary>Takes over what another map has, in front of what was known before: the controls that hold now are shown first.</summary>
    public void Merge(GeneratedGlyphMap other)
    {
        foreach (((GameInput gameInput, InputType inputType), List<Sprite?> glyphs) in other.All)
        {
            List<Sprite?> own = ListOf(gameInput, inputType);
            own.RemoveAll(glyphs.Contains);
            own.InsertRange(0, glyphs.Distinct());
        }
    }

    public IReadOnlyList<Sprite?> Get(GameInput gameInput, InputType inputType) => m_glyphs.GetValueOrDefault((gameInput, inputType)) ?? [];

    private List<Sprite?> ListOf(GameInput gameInput, InputType inputType)
    {
        if (!m_glyphs.TryGetValue((gameInput, inputType), out List<Sprite?>? list))
        {
            m_glyphs[(gameInput, inputType)] = list = [];
        }
        return list;
    }
}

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
