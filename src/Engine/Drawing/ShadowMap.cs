using Silk.NET.OpenGL;

namespace Engine;

/// <summary>What the sun does not reach of the static scenery, drawn once for the whole track.</summary>
internal sealed unsafe class ShadowMap
{
    private readonly GL m_gl;
    private readonly Shader m_flat;
    private readonly uint m_target;
    private uint m_texture;
    private int m_width;
    private int m_height;

    public ShadowMap(GL gl, Shader flat) => (m_gl, m_flat, m_target) = (gl, flat, gl.GenFramebuffer());

    /// <summary>World to the map, from -1 to 1.</summary>
    public Matrix4x4 ToShadow { get; private set; } = Matrix4x4.CreateScale(0);

    public void Bind()
    {
        m_gl.ActiveTexture(TextureUnit.Texture0);
        m_gl.BindTexture(TextureTarget.Texture2D, m_texture);
    }

    public void Draw(ListView<StaticScenery> all, Vector3 toSun, Portions portions)
    {
        (ToShadow, Vector2 size) = Fit(all, toSun);
        Resize(size * (Quality.Shadows.MapSize / Math.Max(1, Math.Max(size.X, size.Y))));
        m_gl.BindFramebuffer(FramebufferTarget.Framebuffer, m_target);
        m_gl.Viewport(0, 0, (uint)m_width, (uint)m_height);
        m_gl.DepthMask(true);
        m_gl.Enable(EnableCap.DepthTest);
        m_gl.Clear(ClearBufferMask.DepthBufferBit);
        m_gl.Disable(EnableCap.CullFace);
        m_flat.Use();
        m_flat.Set("uView", ToShadow);
        m_flat.Set("uModel", Matrix4x4.Identity);
        foreach (StaticScenery scenery in all)
        {
            foreach (StaticScenery.Cell cell in scenery.Cells)
            {
                if (cell.Casts)
                {
                    cell.Mesh.Draw(m_gl);
                    portions.Add(cell.Mesh.TriangleCount);
                }
            }
        }
        m_gl.Enable(EnableCap.CullFace);
        m_gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
    }

    /// <summary>Makes another texture when the course has another shape than the one before.</summary>
    private void Resize(Vector2 size)
    {
        (int width, int height) = (Math.Max(1, (int)size.X), Math.Max(1, (int)size.Y));
        if ((width, height) == (m_width, m_height))
        {
            return;
        }
        (m_width, m_height) = (width, height);
        GraphicsMemory.DeleteTexture(m_gl, m_texture);
        m_texture = m_gl.GenTexture();
        m_gl.BindTexture(TextureTarget.Texture2D, m_texture);
        m_gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent16, (uint)width, (uint)height, 0, PixelFormat.DepthComponent, PixelType.UnsignedShort, null);
        Set(TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
        Set(TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        Set(TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToBorder);
        Set(TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToBorder);
        Set(TextureParameterName.TextureCompareMode, (int)TextureCompareMode.CompareRefToTexture);
        Set(TextureParameterName.TextureCompareFunc, (int)DepthFunction.Lequal);
        m_gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureBorderColor, [1f, 1f, 1f, 1f]);
        m_gl.BindFramebuffer(FramebufferTarget.Framebuffer, m_target);
        m_gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, m_texture, 0);
        m_gl.DrawBuffer(DrawBufferMode.None);
        m_gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);

        void Set(TextureParameterName name, int value) => m_gl.TexParameter(TextureTarget.Texture2D, name, value);
    }

    /// <summary>Looks along the sun at everything that throws a shadow; gives the size of that in metres, too.</summary>
    private static (Matrix4x4 ToShadow, Vector2 Size) Fit(ListView<StaticScenery> all, Vector3 toSun)
    {
        Matrix4x4 turn = Matrix4x4.CreateLookAtLeftHanded(toSun, default, Vector3.UnitY);
        (Vector3 low, Vector3 high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (StaticScenery.Cell cell in all.SelectMany(scenery => scenery.Cells).Where(cell => cell.Casts))
        {
            (Vector3 centre, Vector3 extents) = cell.Mesh.Bounds;
            for (int corner = 0; corner < 8; corner++)
            {
                var sign = new Vector3((corner & 1) == 0 ? -1 : 1, (corner & 2) == 0 ? -1 : 1, (corner & 4) == 0 ? -1 : 1);
                Vector3 p = Vector3.Transform(centre + (extents * sign), turn);
                (low, high) = (Vector3.Min(low, p), Vector3.Max(high, p));
            }
        }
        if (low.X > high.X)
        {
            return (Matrix4x4.CreateScale(0), default);
        }
        Vector3 size = high - low, middle = (high + low) / 2;
        return (turn * Matrix4x4.CreateTranslation(-middle) * Matrix4x4.CreateScale(2 / size.X, 2 / size.Y, 2 / (size.Z + 2)), new Vector2(size.X, size.Y));
    }
}
