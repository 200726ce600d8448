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
