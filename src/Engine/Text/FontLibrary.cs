using SkiaSharp;

namespace Engine;

/// <summary>Knows which font has a letter: Inter first, then what the system offers.</summary>
internal static class FontLibrary
{
    private const float MissingBold = 0.5f / 28;

    private static readonly Dictionary<FontWeight, FontFace> s_faces = [];
    private static readonly Dictionary<(FontWeight, int), FontFace> s_faceOfLetter = [];
    private static readonly Dictionary<string, FontFace> s_systemFaces = [];

    /// <summary>Letters of some scripts come from the family that suits Inter best.</summary>
    private static readonly (int First, int Last, string Family)[] s_preferred = [(0x600, 0x6FF, "Noto Sans Arabic"), (0x590, 0x5FF, "Noto Sans Hebrew")];

    public static FontFace Get(FontWeight weight)
    {
        if (!s_faces.TryGetValue(weight, out FontFace? face))
        {
            using Stream resource = typeof(FontLibrary).Assembly.GetManifestResourceStream($"Inter-{weight}.ttf")!;
            byte[] file = new byte[resource.Length];
            resource.ReadExactly(file);
            s_faces[weight] = face = new FontFace(SKTypeface.FromData(SKData.CreateCopy(file)), file, 0, 0);
        }
        return face;
    }

    /// <summary>A font that has the letter; the game's own one when none does.</summary>
    public static FontFace Find(FontWeight weight, int codePoint)
    {
        FontFace own = Get(weight);
        if (own.Has(codePoint))
        {
            return own;
        }
        if (!s_faceOfLetter.TryGetValue((weight, codePoint), out FontFace? face))
        {
            s_faceOfLetter[(weight, codePoint)] = face = FindInSystem(weight, codePoint) ?? own;
        }
        return face;
    }

    private static FontFace? FindInSystem(FontWeight weight, int codePoint)
    {
        SKFontStyle style = weight == FontWeight.Medium ? SKFontStyle.Normal : SKFontStyle.Bold;
        SKTypeface? found = null;
        foreach ((int first, int last, string family) in s_preferred)
        {
            if (codePoint >= first && codePoint <= last)
            {
                found = SKFontManager.Default.MatchFamily(family, style);
            }
        }
        found = found is not null && Has(found, codePoint) ? found : SKFontManager.Default.MatchCharacter(null, style, null, codePoint);
        if (found is null)
        {
            return null;
        }
        string key = $"{found.FamilyName} {found.FontWeight} {weight}";
        if (s_systemFaces.TryGetValue(key, out FontFace? known))
        {
            return known;
        }
        using SKStreamAsset stream = found.OpenStream(out int index);
        var file = new byte[stream.Length];
        stream.Read(file, file.Length);
        SKTypeface plain = SKFontManager.Default.CreateTypeface(found.OpenStream(out _), index) ?? found;          // as it was cut: thickened by the system, dense letters fill up
        bool lacksBold = weight != FontWeight.Medium && plain.FontWeight < 600;
        return s_systemFaces[key] = new FontFace(plain, file, index, lacksBold ? MissingBold : 0);
    }

    private static bool Has(SKTypeface typeface, int codePoint)
    {
        using var font = new SKFont(typeface);
        return font.ContainsGlyph(codePoint);
    }
}
