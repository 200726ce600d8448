namespace Corvane.Ui.Framework;

/// <summary>A colour by how bright, how red or green, and how yellow or blue it seems: between two of them lie the colours that the eye expects.</summary>
public readonly record struct LABColor(float L, float A, float B)
{
    /// <summary>White in daylight, as parts of the three basic stimuli.</summary>
    private static readonly Vector3 s_white = new(0.9505f, 1, 1.089f);

    /// <summary>The colour without its alpha.</summary>
    public static LABColor FromColor(Colour colour)
    {
        (float r, float g, float b) = (ToLinear(colour.R), ToLinear(colour.G), ToLinear(colour.B));
        Vector3 stimuli = new Vector3((0.4124f * r) + (0.3576f * g) + (0.1805f * b), (0.2126f * r) + (0.7152f * g) + (0.0722f * b), (0.0193f * r) + (0.1192f * g) + (0.9505f * b)) / s_white;
        (float x, float y, float z) = (ToResponse(stimuli.X), ToResponse(stimuli.Y), ToResponse(stimuli.Z));
        return new LABColor((116 * y) - 16, 500 * (x - y), 200 * (y - z));
    }

    public static LABColor Lerp(LABColor a, LABColor b, float t)
    {
        t = Maths.Clamp01(t);
        return new LABColor(float.Lerp(a.L, b.L, t), float.Lerp(a.A, b.A, t), float.Lerp(a.B, b.B, t));
    }

    /// <summary>The same between two usual colours; the answer is opaque.</summary>
    public static Colour Lerp(Colour a, Colour b, float t) => Lerp(FromColor(a), FromColor(b), t).ToColor();

    /// <summary>How different two colours seem.</summary>
    public static float Distance(LABColor a, LABColor b) => Vector3.Distance(new Vector3(a.L, a.A, a.B), new Vector3(b.L, b.A, b.B));

    public Colour ToColor()
    {
        float y = (L + 16) / 116;
        Vector3 stimuli = new Vector3(FromResponse(y + (A / 500)), FromResponse(y), FromResponse(y - (B / 200))) * s_white;
        return new Colour(
            FromLinear((3.241f * stimuli.X) - (1.5374f * stimuli.Y) - (0.4986f * stimuli.Z)),
            FromLinear((-0.9692f * stimuli.X) + (1.876f * stimuli.Y) + (0.0416f * stimuli.Z)),
            FromLinear((0.0556f * stimuli.X) - (0.204f * stimuli.Y) + (1.057f * stimuli.Z)));
    }

    private static float ToLinear(float part) => part > 0.04045f ? MathF.Pow((part + 0.055f) / 1.055f, 2.4f) : part / 12.92f;

    private static float FromLinear(float part) => Math.Max(0, part > 0.0031308f ? (1.055f * MathF.Pow(part, 1 / 2.4f)) - 0.055f : part * 12.92f);

    private static float ToResponse(float stimulus) => stimulus > 0.008856f ? MathF.Cbrt(stimulus) : (7.787f * stimulus) + (16 / 116f);

    private static float FromResponse(float response) => response > 6 / 29f ? response * response * response : 3 * (6 / 29f) * (6 / 29f) * (response - (16 / 116f));
}
