using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A large picture that many small ones share, kept in memory and sent to the graphics card where it has changed.</summary>
public sealed unsafe class Atlas(int width, int height, int channels)
{
    /// <summary>Glyphs as distance fields.</summary>
    public static Atlas Glyphs { get; } = new(2048, 2048, 1);

    /// <summary>Sprites, with colours multiplied by their opacity.</summary>
    public static Atlas Sprites { get; } = new(4096, 4096, 4);

    private GL? m_gl;
    private uint m_texture;
    private int m_usedRows;

    public int Width { get; } = width;

    public int Height { get; } = height;

    public int Channels { get; } = channels;

    /// <summary>Rows from the top, <see cref="Channels"/> bytes a pixel.</summary>
    public byte[] Pixels { get; } = new byte[width * height * channels];

    /// <summary>The rows that have changed since the graphics card got them: the first, and the one after the last.</summary>
    private (int First, int End) Changed { get; set; }

    private PixelFormat Format => Channels == 1 ? PixelFormat.Red : PixelFormat.Rgba;

    /// <summary>Notes that some rows were drawn anew.</summary>
    public void SetChanged(int firstRow, int rows)
    {
        Changed = Changed.End == 0 ? (firstRow, firstRow + rows) : (Math.Min(Changed.First, firstRow), Math.Max(Changed.End, firstRow + rows));
        m_usedRows = Math.Max(m_usedRows, Changed.End);
    }

    /// <summary>Lets shaders read the atlas from a unit, as it is now.</summary>
    internal void Bind(GL gl, TextureUnit unit)
    {
        gl.ActiveTexture(unit);
        if (!ReferenceEquals(m_gl, gl))
        {
            MakeTexture(gl);
        }
        gl.BindTexture(TextureTarget.Texture2D, m_texture);
        if (Changed.End > 0)
        {
            Send(gl);
        }
    }

    /// <summary>The texture goes with its window.</summary>
    private void MakeTexture(GL gl)
    {
        (m_gl, m_texture) = (gl, gl.GenTexture());
        gl.BindTexture(TextureTarget.Texture2D, m_texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, Channels == 1 ? InternalFormat.R8 : InternalFormat.Rgba8, (uint)Width, (uint)Height, 0, Format, PixelType.UnsignedByte, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
        SetChanged(0, m_usedRows);
    }

    private void Send(GL gl)
    {
        (int first, int end) = Changed;
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        fixed (byte* rows = &Pixels[first * Width * Channels])
        {
            gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, first, (uint)Width, (uint)(end - first), Format, PixelType.UnsignedByte, rows);
        }
        Changed = default;
    }
}
