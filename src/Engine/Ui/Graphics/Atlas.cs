using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A large picture that many small ones share. It begins small; one that is full begins anew, twice as high, and the owners of what was in
/// it draw that again when they need it. So it is kept nowhere but on the graphics card.
/// </summary>
public sealed unsafe class Atlas(int width, int height, int channels)
{
    /// <summary>No higher texture is sure to be possible.</summary>
    private const int Highest = 8192;

    /// <summary>Beyond this an atlas grows only for what is seen at once, not for what was seen before.</summary>
    private const int High = 4096;

    private readonly int m_firstHeight = height;
    private readonly List<(int X, int Y, AtlasPicture Picture)> m_unsent = [];
    private AtlasPacker m_packer = new(width, height);
    private GL? m_gl;
    private uint m_texture;
    private int m_textureMadeAfter = -1;
    private long m_restartedIn;

    /// <summary>Glyphs as distance fields.</summary>
    public static Atlas Glyphs { get; } = new(2048, 512, 1);

    /// <summary>Sprites, with colours multiplied by their opacity. The first page's fit in from the start: drawing them anew would cost a quarter of a second.</summary>
    public static Atlas Sprites { get; } = new(2048, 2048, 4);

    /// <summary>Counts up when any atlas has begun anew: what was built from it has to be built again.</summary>
    public static int AllRestarts { get; private set; }

    public int Width { get; private set; } = width;

    public int Height { get; private set; } = height;

    /// <summary>No picture needs more pixels than the window has; one of that size finds room when the atlas has grown.</summary>
    public (int Width, int Height) Largest => (Math.Clamp(Screen.Width, Width, Highest), Math.Clamp(Screen.Height, Height, Highest));

    public int Channels { get; } = channels;

    /// <summary>Counts up when this atlas has begun anew.</summary>
    public int Restarts { get; private set; }

    private PixelFormat Format => Channels == 1 ? PixelFormat.Red : PixelFormat.Rgba;

    /// <summary>
    /// Adds a picture of this size, with <see cref="Channels"/> bytes a pixel, and tells where it is in parts of the atlas, from its lower left
    /// corner. It may still be in the making: only who draws with the atlas waits for it.
    /// </summary>
    internal Rect Add(int w, int h, AtlasPicture picture)
    {
        (int X, int Y)? place;
        while ((place = m_packer.Place(w, h)) is null)
        {
            bool holdsMoreThanIsSeen = Height >= High && m_restartedIn != Time.FrameNumber;
            Restart(Largest.Width, holdsMoreThanIsSeen ? Height : Math.Min(Height * 2, Highest));
        }
        (int x, int y) = place.Value;
        m_unsent.Add((x, y, picture));
        return new Rect((float)x / Width, (float)(y + h) / Height, (float)w / Width, -(float)h / Height);
    }

    /// <summary>Begins anew with less room, for when large pictures were shown that have gone. What is seen now is drawn again in the next frame.</summary>
    public void Shrink(int height)
    {
        if (Height > height)
        {
            Restart(Width, height);
        }
    }

    /// <summary>Begins anew with the room of the beginning, before many pictures are shown: growing would draw them twice.</summary>
    public void Widen()
    {
        if (Height < m_firstHeight)
        {
            Restart(Width, m_firstHeight);
        }
    }

    /// <summary>Has all atlases begin anew when another window draws than before: it has none of their textures.</summary>
    internal static void FollowWindow(GL gl)
    {
        foreach (Atlas atlas in (ReadOnlySpan<Atlas>)[Glyphs, Sprites])
        {
            if (!ReferenceEquals(atlas.m_gl, gl))
            {
                (atlas.m_gl, atlas.m_texture) = (gl, 0);
                atlas.Restart(atlas.Width, atlas.Height);
            }
        }
    }

    /// <summary>Lets shaders read the atlas from a unit, as it is now.</summary>
    internal void Bind(GL gl, TextureUnit unit)
    {
        gl.ActiveTexture(unit);
        if (m_textureMadeAfter != Restarts)
        {
            MakeTexture(gl);
        }
        gl.BindTexture(TextureTarget.Texture2D, m_texture);
        if (m_unsent.Count > 0)
        {
            Send(gl);
        }
    }

    private void Restart(int width, int height)
    {
        (Width, Height, m_restartedIn) = (width, height, Time.FrameNumber);
        m_packer = new AtlasPacker(width, height);
        foreach ((_, _, AtlasPicture picture) in m_unsent)
        {
            picture.Abandon();
        }
        m_unsent.Clear();
        Restarts++;
        AllRestarts++;
    }

    private void MakeTexture(GL gl)
    {
        GraphicsMemory.DeleteTexture(gl, m_texture);
        (m_texture, m_textureMadeAfter) = (gl.GenTexture(), Restarts);
        gl.BindTexture(TextureTarget.Texture2D, m_texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, Channels == 1 ? InternalFormat.R8 : InternalFormat.Rgba8, (uint)Width, (uint)Height, 0, Format, PixelType.UnsignedByte, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
    }

    private void Send(GL gl)
    {
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        while (m_unsent.Count > 0)
        {
            (int x, int y, AtlasPicture made) = m_unsent[^1];
            m_unsent.RemoveAt(m_unsent.Count - 1);                          // also when it could not be made
            using SKBitmap picture = made.Take();
            gl.TexSubImage2D(TextureTarget.Texture2D, 0, x, y, (uint)picture.Width, (uint)picture.Height, Format, PixelType.UnsignedByte, (void*)picture.GetPixels());
        }
    }
}
