namespace Engine;

/// <summary>Values of a surface by the names that shaders and content use. Names that no surface knows are passed over.</summary>
public sealed class PropertyBlock
{
    private static readonly Dictionary<string, SurfaceValue> s_names = new()
    {
        ["_color"] = SurfaceValue.Colour,
        ["_Opacity"] = SurfaceValue.Opacity,
        ["_AlphaV"] = SurfaceValue.Opacity,
        ["_glowColor"] = SurfaceValue.GlowColour,
        ["_glowPower"] = SurfaceValue.GlowPower,
        ["_FresnelColor"] = SurfaceValue.FresnelColour,
        ["_highlightStrength"] = SurfaceValue.Highlight,
    };

    private readonly Vector4?[] m_values = new Vector4?[Enum.GetValues<SurfaceValue>().Length];

    public void SetFloat(string name, float value) => Set(name, new Vector4(value));

    public void SetColour(string name, Colour value) => Set(name, new Vector4(value.R, value.G, value.B, value.A));

    /// <summary>The value, or 0 when it was not set.</summary>
    public float GetFloat(string name) => Get(name).X;

    /// <summary>The colour, or clear black when it was not set.</summary>
    public Colour GetColour(string name) => ToColour(Get(name));

    public void Clear() => Array.Clear(m_values);

    internal Vector4? this[SurfaceValue place]
    {
        get => m_values[(int)place];
        set => m_values[(int)place] = value;
    }

    internal static Colour ToColour(Vector4 value) => new(value.X, value.Y, value.Z, value.W);

    internal void CopyTo(PropertyBlock other) => m_values.CopyTo(other.m_values, 0);

    private Vector4 Get(string name) => s_names.TryGetValue(name, out SurfaceValue place) ? this[place] ?? default : default;

    private void Set(string name, Vector4 value)
    {
        if (s_names.TryGetValue(name, out SurfaceValue place))
        {
            this[place] = value;
        }
    }
}

/// <summary>What can be changed about a surface.</summary>
internal enum SurfaceValue { Colour, Opacity, GlowColour, GlowPower, FresnelColour, Highlight, TextureScale, TextureOffset }

/// <summary>How a surface is to look, all in all.</summary>
/// <param name="Colour">Times its own colours; the alpha is how solid it is.</param>
/// <param name="Glow">Light of its own.</param>
/// <param name="Fresnel">Light along its edges.</param>
/// <param name="TexturePlace">Scale and offset.</param>
internal readonly record struct SurfaceLook(Vector4 Colour, Vector3 Glow, Vector3 Fresnel, Vector4 TexturePlace)
{
    private const float HighlightGlow = 0.5f;

    public static readonly SurfaceLook Plain = new(Vector4.One, default, default, new Vector4(1, 1, 0, 0));

    /// <summary>Takes each value from the first that has it: block, material, or how plain surfaces are.</summary>
    public static SurfaceLook Of(PropertyBlock? block, Material? material)
    {
        if (block is null && material is null)
        {
            return Plain;
        }
        Vector4 colour = Value(SurfaceValue.Colour, Vector4.One), scale = Value(SurfaceValue.TextureScale, Vector4.One), offset = Value(SurfaceValue.TextureOffset, default);
        colour.W *= Value(SurfaceValue.Opacity, Vector4.One).X;
        Vector3 glow = (Value(SurfaceValue.GlowColour, Vector4.One) * Value(SurfaceValue.GlowPower, default).X).AsVector3() + new Vector3(Value(SurfaceValue.Highlight, default).X * HighlightGlow);
        return new SurfaceLook(colour, glow, Value(SurfaceValue.FresnelColour, default).AsVector3(), new Vector4(scale.X, scale.Y, offset.X, offset.Y));

        Vector4 Value(SurfaceValue value, Vector4 otherwise) => block?[value] ?? material?.Values[value] ?? otherwise;
    }
}
