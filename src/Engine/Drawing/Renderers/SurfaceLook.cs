namespace Engine;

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
