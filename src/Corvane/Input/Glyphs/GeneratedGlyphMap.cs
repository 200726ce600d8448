using Corvane.Input.Mapping;
using Tarvo.Enums;

namespace Corvane.Input.Glyphs;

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
