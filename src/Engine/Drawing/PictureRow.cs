using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Has an earlier picture of the window lie beside the present one, as if both were a row that is moved across the window.</summary>
public sealed class PictureRow : IDisposable
{
    private readonly GL m_gl;
    private Shader? m_stretch;
    private uint m_triangle;
    private WindowPicture? m_kept;
    private WindowPicture? m_present;
    private bool m_keepsNext;

    /// <summary>The window shows both pictures, also when they are forgotten meanwhile.</summary>
    private bool m_isSeen;

    public PictureRow(GL gl) => (Current, m_gl) = (this, gl);

    public static PictureRow? Current { get; private set; }

    /// <summary>How far the present picture stands aside, in widths of the window: 1 is just beyond the right edge, -1 beyond the left one, 0 is its place.</summary>
    public float Shift { get; set; }

    /// <summary>Whether there is something to draw although nothing in the game has moved.</summary>
    public bool IsInUse => m_keepsNext || m_kept is not null || m_isSeen;

    /// <summary>Keeps the picture of this frame, and shows it from then on in place of the present one, as far as that stands aside.</summary>
    public void Keep() => m_keepsNext = true;

    /// <summary>Shows the present picture alone.</summary>
    public void Forget()
    {
        EngineObject.DestroyImmediate(m_kept);
        EngineObject.DestroyImmediate(m_present);
        (m_kept, m_present, m_keepsNext, Shift) = (null, null, false, 0);
    }

    public void Dispose() => Current = null;

    /// <summary>Comes when the whole picture is drawn.</summary>
    public void Draw(int width, int height)
    {
        if (m_keepsNext)
        {
            Take(ref m_kept, width, height);
            m_keepsNext = false;
        }
        int aside = (int)MathF.Round(Shift * width);
        m_isSeen = m_kept is not null && aside != 0;
        if (!m_isSeen)
        {
            return;
        }
        Take(ref m_present, width, height);
        if (m_stretch is null)
        {
            (m_stretch, m_triangle) = (new Shader(m_gl, "stretch.vert", "stretch.frag"), m_gl.GenVertexArray());
        }
        m_gl.Disable(EnableCap.DepthTest);
        m_gl.Disable(EnableCap.CullFace);
        m_gl.Disable(EnableCap.Blend);
        m_stretch.Use();
        m_gl.BindVertexArray(m_triangle);
        Show(m_present!, aside, width, height);
        Show(m_kept!, aside - (Math.Sign(aside) * width), width, height);
        m_gl.Viewport(0, 0, (uint)width, (uint)height);
        m_gl.BindVertexArray(0);
        m_gl.Enable(EnableCap.CullFace);
        m_gl.Enable(EnableCap.DepthTest);
    }

    private void Take(ref WindowPicture? picture, int width, int height)
    {
        if ((picture?.Width, picture?.Height) != (width, height))
        {
            EngineObject.DestroyImmediate(picture);
            picture = new WindowPicture(width, height);
        }
        picture!.Take(m_gl);
    }

    private void Show(WindowPicture picture, int left, int width, int height)
    {
        m_gl.Viewport(left, 0, (uint)width, (uint)height);
        picture.Bind(m_gl, TextureUnit.Texture0);
        m_gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    /// <summary>What the window shows at a moment.</summary>
    private sealed class WindowPicture(int width, int height) : Texture(width, height)
    {
        public void Take(GL gl)
        {
            Bind(gl, TextureUnit.Texture0);
            gl.CopyTexSubImage2D(TextureTarget.Texture2D, 0, 0, 0, 0, 0, (uint)Width, (uint)Height);
        }

        private protected override void Fill(GL gl) => SetPixels(gl, []);
    }
}
