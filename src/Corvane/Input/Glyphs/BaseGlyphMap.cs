using Corvane.Input.Mapping;

namespace Corvane.Input.Glyphs;

/// <summary>Knows the sprites that show keys, buttons or gestures, for each kind of device.</summary>
public abstract class BaseGlyphMap<T> : DataAsset where T : notnull
{
    private readonly Dictionary<(InputType, T), Sprite> m_glyphs = [];

    /// <summary>Shown for what has no sprite of its own.</summary>
    public Sprite? MissingGlyph { get; set; }

    public List<MappedGlyphs> InputGlyphs { get; set; } = [];

    public Sprite? GetGlyph(T key, InputType inputType) => m_glyphs.GetValueOrDefault((inputType, key), MissingGlyph!);

    public bool ContainsGlyphsForInput(InputType inputType) => InputGlyphs.Exists(mapped => mapped.InputType == inputType);

    protected override void OnLoaded()
    {
        foreach (MappedGlyphs mapped in InputGlyphs)
        {
            foreach (KeyGlyph glyph in mapped.Glyphs)
            {
                m_glyphs.Add((mapped.InputType, glyph.Key), glyph.Glyph);
            }
        }
    }

    /// <summary>The sprites of one kind of device.</summary>
    public sealed class MappedGlyphs
    {
        public InputType InputType { get; set; }

        public List<KeyGlyph> Glyphs { get; set; } = [];
    }

    /// <summary>A key and its sprite, in files "key:sprite".</summary>
    public sealed class KeyGlyph
    {
        public required T Key { get; init; }

        public required Sprite Glyph { get; init; }

        public static KeyGlyph Parse(string text)
        {
            int colon = text.LastIndexOf(':');
            object key = colon < 0 ? throw new FormatException($"'{text}' should be key:sprite")
                : typeof(T).IsEnum ? Enum.Parse(typeof(T), text[..colon]) : text[..colon].Replace('_', ' ');
            return new KeyGlyph { Key = (T)key, Glyph = Engine.Resources.Load<Sprite>(text[(colon + 1)..]) ?? throw new FormatException($"there is no sprite for '{text}'") };
        }
    }
}
