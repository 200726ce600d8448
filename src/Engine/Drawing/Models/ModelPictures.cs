using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Takes pictures of single models before nothing, so that the interface can show them as sprites.</summary>
public sealed unsafe class ModelPictures
{
    /// <summary>Drawn so many times as large and made smaller afterwards, which gives smooth edges: a pixel is then the mean of four.</summary>
    private const int Finer = 2;

    private static readonly SceneLight s_studio = new()
    {
        ToSun = Vector3.Normalize(new Vector3(0.5f, 0.75f, 0.75f)),
        Sun = new Vector3(0.95f, 0.92f, 0.85f),
        Sky = new Vector3(0.78f, 0.8f, 0.86f),
        Equator = new Vector3(0.62f, 0.62f, 0.66f),
        Ground = new Vector3(0.46f, 0.42f, 0.42f),
        Rim = new Vector3(0.25f),
        FogShape = default,
    };

    /// <summary>A picture is often followed by others, but the memory to draw them in is soon worth more than the time to ask for it anew.</summary>
    private const int FramesToKeep = 60;

    private static readonly List<ModelPictures> s_ready = [];

    private readonly SceneRenderer m_renderer;
    private readonly GL m_gl;
    private readonly int m_size;
    private uint m_target;
    private uint m_colour;
    private uint m_depth;
    private uint m_smallTarget;
    private uint m_smallColour;
    private int m_unusedFrames;

    /// <param name="renderer">What draws.</param>
    /// <param name="size">Width and height of the pictures in pixels.</param>
    public ModelPictures(SceneRenderer renderer, int size) => (m_renderer, m_gl, m_size) = (renderer, renderer.Gl, size);

    /// <summary>To be called in each frame.</summary>
    internal static void FreeUnused()
    {
        for (int i = s_ready.Count - 1; i >= 0; i--)
        {
            if (++s_ready[i].m_unusedFrames > FramesToKeep)
            {
                s_ready[i].Free();
                s_ready.RemoveAt(i);
            }
        }
    }

    /// <summary>Forgets what belonged to a window that has gone.</summary>
    internal static void Reset() => s_ready.Clear();

    /// <summary>What is seen of a mesh from a place, as rows of red, green, blue and alpha from the top; colours are multiplied by alpha.</summary>
    /// <param name="mesh">What to show. It was made for this picture and goes with it.</param>
    /// <param name="eye">The place of the camera, in the mesh's own space.</param>
    /// <param name="target">The middle of the picture.</param>
    /// <param name="height">Metres from the lower to the upper edge, at the target.</param>
    public byte[] Take(Mesh mesh, Vector3 eye, Vector3 target, float height)
    {
        GetReady();
        m_gl.BindFramebuffer(FramebufferTarget.Framebuffer, m_target);
        m_gl.Viewport(0, 0, (uint)(m_size * Finer), (uint)(m_size * Finer));
        m_gl.ClearColor(0, 0, 0, 0);
        m_gl.DepthMask(true);
        m_gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        m_gl.Enable(EnableCap.DepthTest);
        m_gl.Enable(EnableCap.CullFace);
        m_gl.Disable(EnableCap.Blend);
        float distance = Vector3.Distance(eye, target), t = distance * 2 / height, near = distance * 0.2f, far = distance * 3;
        var projection = new Matrix4x4(t, 0, 0, 0, 0, t, 0, 0, 0, 0, (far + near) / (far - near), 1, 0, 0, -2 * far * near / (far - near), 0);
        Shader shader = m_renderer.SunlitSurface;
        shader.Use();
        s_studio.SetOn(shader, eye);
        shader.Set("uView", Matrix4x4.CreateLookAtLeftHanded(eye, target, Vector3.UnitY) * projection);
        shader.Set("uModel", Matrix4x4.Identity);
        shader.Set("uTint", Vector3.One);
        shader.Set("uAlpha", 1f);
        shader.Set("uRim", s_studio.Rim);
        shader.Set("uGlow", default(Vector3));
        mesh.Draw(m_gl);
        EngineObject.Destroy(mesh);
        m_gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, m_target);
        m_gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, m_smallTarget);
        m_gl.BlitFramebuffer(0, 0, m_size * Finer, m_size * Finer, 0, m_size, m_size, 0, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Linear);    // turned over: the lowest row is read first
        m_gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, m_smallTarget);
        var pixels = new byte[m_size * m_size * 4];
        fixed (byte* start = pixels)
        {
            m_gl.ReadPixels(0, 0, (uint)m_size, (uint)m_size, PixelFormat.Rgba, PixelType.UnsignedByte, start);
        }
        m_gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        return pixels;
    }

    private void GetReady()
    {
        m_unusedFrames = 0;
        if (s_ready.Contains(this))
        {
            return;
        }
        s_ready.Add(this);
        (m_target, m_colour, m_depth) = (m_gl.GenFramebuffer(), m_gl.GenRenderbuffer(), m_gl.GenRenderbuffer());
        m_gl.BindFramebuffer(FramebufferTarget.Framebuffer, m_target);
        Attach(m_colour, InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0, m_size * Finer);
        Attach(m_depth, InternalFormat.DepthComponent24, FramebufferAttachment.DepthAttachment, m_size * Finer);
        (m_smallTarget, m_smallColour) = (m_gl.GenFramebuffer(), m_gl.GenRenderbuffer());
        m_gl.BindFramebuffer(FramebufferTarget.Framebuffer, m_smallTarget);
        Attach(m_smallColour, InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0, m_size);
    }

    private void Free()
    {
        m_gl.DeleteFramebuffer(m_target);
        m_gl.DeleteRenderbuffer(m_colour);
        m_gl.DeleteRenderbuffer(m_depth);
        m_gl.DeleteFramebuffer(m_smallTarget);
        m_gl.DeleteRenderbuffer(m_smallColour);
    }

    private void Attach(uint buffer, InternalFormat format, FramebufferAttachment place, int size)
    {
        m_gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
        m_gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, format, (uint)size, (uint)size);
        m_gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer);
    }
}
