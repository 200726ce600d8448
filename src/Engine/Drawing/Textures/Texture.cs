using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>A picture for surfaces. It goes to the graphics card when it is first drawn.</summary>
public unsafe class Texture : EngineObject
{
    private readonly byte[] m_pixels;
    private GL? m_gl;
    private uint m_handle;

    /// <param name="width">In pixels.</param>
    /// <param name="height">In pixels.</param>
    /// <param name="pixels">Red, green, blue and alpha from the top; colours are multiplied by alpha.</param>
    public Texture(int width, int height, byte[] pixels)
        : this(width, height)
    {
        if (pixels.Length != width * height * 4)
        {
            throw new ArgumentException($"{pixels.Length} bytes are no picture of {width} x {height}", nameof(pixels));
        }
        m_pixels = pixels;
    }

    protected Texture(int width, int height)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(width);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(height);
        (Width, Height, m_pixels) = (width, height, []);
    }

    public int Width { get; }

    public int Height { get; }

    /// <summary>Unpacks a PNG or JPEG file, or gives null when it is none.</summary>
    public static Texture? Decode(ReadOnlySpan<byte> file)
    {
        using SKData data = SKData.CreateCopy(file);
        using SKCodec? codec = SKCodec.Create(data);
        if (codec is null)
        {
            return null;
        }
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var pixels = new byte[info.BytesSize];
        fixed (byte* start = pixels)
        {
            return codec.GetPixels(info, (nint)start) == SKCodecResult.Success ? new Texture(info.Width, info.Height, pixels) : null;
        }
    }

    /// <summary>Makes the texture the one that shaders read from a unit.</summary>
    internal void Bind(GL gl, TextureUnit unit)
    {
        if (!ReferenceEquals(m_gl, gl))
        {
            (m_gl, m_handle) = (gl, gl.GenTexture());
            gl.ActiveTexture(unit);
            gl.BindTexture(TextureTarget.Texture2D, m_handle);
            Fill(gl);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        }
        gl.ActiveTexture(unit);
        gl.BindTexture(TextureTarget.Texture2D, m_handle);
        Renew(gl);
    }

    internal override void DestroyNow()
    {
        if (m_gl is not null && ReferenceEquals(m_gl, SceneRenderer.Current?.Gl))
        {
            Delete(m_gl);
        }
        m_gl = null;
        base.DestroyNow();
    }

    /// <summary>Gives the new texture, which is bound, its size and pixels.</summary>
    private protected virtual void Fill(GL gl) => SetPixels(gl, Flipped());

    /// <summary>Comes each time that something is drawn with the texture, which is bound and may get other pixels.</summary>
    private protected virtual void Renew(GL gl) { }

    private protected virtual void Delete(GL gl) => gl.DeleteTexture(m_handle);

    /// <summary>The card's number for the texture once it is there.</summary>
    private protected uint Handle => m_handle;

    private protected void SetPixels(GL gl, ReadOnlySpan<byte> pixels)
    {
        fixed (byte* start = pixels)
        {
            gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)Width, (uint)Height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, start);
        }
    }

    /// <summary>The card counts rows from below.</summary>
    private byte[] Flipped()
    {
        var flipped = new byte[m_pixels.Length];
        int row = Width * 4;
        for (int y = 0; y < Height; y++)
        {
            m_pixels.AsSpan(y * row, row).CopyTo(flipped.AsSpan((Height - 1 - y) * row));
        }
        return flipped;
    }
}
