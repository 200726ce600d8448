using System.Globalization;

namespace Engine;

/// <summary>A colour with parts from 0 to 1; its alpha is not multiplied in.</summary>
public record struct Colour(float R, float G, float B, float A = 1)
{
    public static readonly Colour White = new(1, 1, 1);
    public static readonly Colour Black = new(0, 0, 0);
    public static readonly Colour Clear = new(0, 0, 0, 0);

    /// <summary>Reads "#RRGGBB" or "#RRGGBBAA".</summary>
    public static Colour Parse(string text)
    {
        ReadOnlySpan<char> hex = text.AsSpan().TrimStart('#');
        if (hex.Length is not (6 or 8) || !uint.TryParse(hex, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out uint value))
        {
            throw new FormatException($"'{text}' is not a colour such as #FF7D1F");
        }
        if (hex.Length == 6)
        {
            value = (value << 8) | 0xFF;
        }
        return new Colour(Part(24), Part(16), Part(8), Part(0));

        float Part(int shift) => ((value >> shift) & 0xFF) / 255f;
    }

    public static Colour Lerp(Colour a, Colour b, float t)
    {
        t = Maths.Clamp01(t);
        return new Colour(a.R + ((b.R - a.R) * t), a.G + ((b.G - a.G) * t), a.B + ((b.B - a.B) * t), a.A + ((b.A - a.A) * t));
    }

    public static Colour operator *(Colour a, Colour b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public readonly Colour WithAlpha(float alpha) => this with { A = alpha };

    /// <summary>The four parts as bytes, red lowest.</summary>
    public readonly uint ToRgba() => Byte(R) | (Byte(G) << 8) | (Byte(B) << 16) | (Byte(A) << 24);

    private static uint Byte(float part) => (uint)MathF.Round(Maths.Clamp01(part) * 255);
}
