namespace Engine;

/// <summary>How all surfaces and pictures that share it look, beyond their own colours. Pictures of the interface take its colour, its opacity, its grey, and which part of them is seen.</summary>
public sealed class Material : DataAsset
{
    public Material()
    {
    }

    /// <summary>Makes a material that begins like another one.</summary>
    public Material(Material other)
    {
        (Name, Texture, Greyscale, Brightness) = (other.Name, other.Texture, other.Greyscale, other.Brightness);
        other.Values.CopyTo(Values);
    }

    /// <summary>What lines, trails and sprites show; their own picture without it.</summary>
    public Texture? Texture { get; set; }

    /// <summary>Multiplies the colours of the surface.</summary>
    public Colour Colour
    {
        get => PropertyBlock.ToColour(Values[SurfaceValue.Colour] ?? Vector4.One);
        set => Values.SetColour("_color", value);
    }

    /// <summary>1 for solid surfaces; less lets through what is behind.</summary>
    public float Opacity
    {
        get => Values[SurfaceValue.Opacity]?.X ?? 1;
        set => Values[SurfaceValue.Opacity] = new Vector4(value);
    }

    /// <summary>How far pictures of the interface turn to grey.</summary>
    public float Greyscale { get; set; }

    /// <summary>How bright that grey is.</summary>
    public float Brightness { get; set; } = 1;

    public Colour GlowColour
    {
        get => PropertyBlock.ToColour(Values[SurfaceValue.GlowColour] ?? Vector4.One);
        set => Values.SetColour("_glowColor", value);
    }

    /// <summary>How strongly the glow's colour shines.</summary>
    public float GlowPower
    {
        get => GetFloat("_glowPower");
        set => SetFloat("_glowPower", value);
    }

    /// <summary>Light along the edges.</summary>
    public Colour FresnelColour
    {
        get => PropertyBlock.ToColour(Values[SurfaceValue.FresnelColour] ?? default);
        set => Values.SetColour("_FresnelColor", value);
    }

    /// <summary>How many times the texture is repeated.</summary>
    public Vector2 TextureScale
    {
        get => (Values[SurfaceValue.TextureScale] ?? Vector4.One).AsVector2();
        set => Values[SurfaceValue.TextureScale] = new Vector4(value, 0, 0);
    }

    /// <summary>How far the texture is moved, as a share of its size.</summary>
    public Vector2 TextureOffset
    {
        get => (Values[SurfaceValue.TextureOffset] ?? default).AsVector2();
        set => Values[SurfaceValue.TextureOffset] = new Vector4(value, 0, 0);
    }

    internal PropertyBlock Values { get; } = new();

    public void SetFloat(string name, float value) => Values.SetFloat(name, value);

    public void SetColour(string name, Colour value) => Values.SetColour(name, value);

    public float GetFloat(string name) => Values.GetFloat(name);

    public Colour GetColour(string name) => Values.GetColour(name);
}
