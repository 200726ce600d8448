using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A texture into which a camera draws.</summary>
/// <param name="width">In pixels.</param>
/// <param name="height">In pixels.</param>
/// <param name="samples">Points a pixel is computed from: 1, 2, 4 or 8. More give smoother edges.</param>
public sealed unsafe class RenderTexture(int width, int height, int samples = 1) : Texture(width, height)
{
    private uint m_target;
    private uint m_depth;
    private uint m_smoothTarget;
    private uint m_smoothColour;

    public int Samples { get; } = samples;

    /// <summary>What was drawn last: red, green, blue and alpha from the top, with colours multiplied by alpha. Nothing without a window.</summary>
    public byte[] ReadPixels()
    {
        if (SceneRenderer.Current?.Gl is not { } gl)
        {
            return [];
        }
        Bind(gl, TextureUnit.Texture0);
        var pixels = new byte[Width * Height * 4];
        int row = Width * 4;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, m_target);
        for (int y = 0; y < Height; y++)
        {
            fixed (byte* start = &pixels[(Height - 1 - y) * row])
            {
                gl.ReadPixels(0, y, (uint)Width, 1, PixelFormat.Rgba, PixelType.UnsignedByte, start);
            }
        }
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        return pixels;
    }

    /// <summary>Lets everything be drawn here, up to <see cref="EndDrawing"/>.</summary>
    internal void BeginDrawing(GL gl)
    {
        Bind(gl, TextureUnit.Texture0);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, m_smoothTarget != 0 ? m_smoothTarget : m_target);
    }

    internal void EndDrawing(GL gl)
    {
        if (m_smoothTarget != 0)
        {
            gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, m_smoothTarget);
            gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, m_target);
            gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        }
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
    }

    private protected override void Fill(GL gl)
    {
        SetPixels(gl, []);
        (m_target, m_depth, m_smoothTarget) = (gl.GenFramebuffer(), gl.GenRenderbuffer(), 0);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, m_target);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, Handle, 0);
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        if (Samples > 1)
        {
            (m_smoothTarget, m_smoothColour) = (gl.GenFramebuffer(), gl.GenRenderbuffer());
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, m_smoothTarget);
            Attach(gl, m_smoothColour, InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0);
        }
        Attach(gl, m_depth, InternalFormat.Depth24Stencil8, FramebufferAttachment.DepthStencilAttachment);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
    }

    private protected override void Delete(GL gl)
    {
        base.Delete(gl);
        gl.DeleteFramebuffer(m_target);
        gl.DeleteRenderbuffer(m_depth);
        if (m_smoothTarget != 0)
        {
            gl.DeleteFramebuffer(m_smoothTarget);
            gl.DeleteRenderbuffer(m_smoothColour);
        }
    }

    private void Attach(GL gl, uint buffer, InternalFormat format, FramebufferAttachment place)
    {
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
        gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, Samples > 1 ? (uint)Samples : 0, format, (uint)Width, (uint)Height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer);
    }
}
