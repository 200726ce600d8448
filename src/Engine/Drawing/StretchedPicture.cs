using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Takes the world in a smaller picture and stretches it over the window, which is quicker to draw.</summary>
internal sealed class StretchedPicture(GL gl)
{
    private readonly Shader m_stretch = new(gl, "stretch.vert", "stretch.frag");
    private readonly uint m_triangle = gl.GenVertexArray();

    /// <summary>Where the world is drawn, or null when it goes to the window itself.</summary>
    public RenderTexture? Target { get; private set; }

    /// <summary>Chooses the size for a window.</summary>
    public void Fit(int width, int height)
    {
        (int wide, int high) = Quality.ResolutionScale < 1 ? (Scaled(width), Scaled(height)) : (0, 0);
        if ((Target.OrNull()?.Width ?? 0, Target.OrNull()?.Height ?? 0) == (wide, high))
        {
            return;
        }
        if (Target != null)
        {
            EngineObject.DestroyImmediate(Target);
        }
        Target = wide == 0 ? null : new RenderTexture(wide, high);
    }

    /// <summary>Fills the window with what was drawn.</summary>
    public void Show(int width, int height)
    {
        if (Target == null)
        {
            return;
        }
        gl.Viewport(0, 0, (uint)width, (uint)height);
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gl.Disable(EnableCap.Blend);
        m_stretch.Use();
        Target.Bind(gl, TextureUnit.Texture0);
        gl.BindVertexArray(m_triangle);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        gl.Enable(EnableCap.CullFace);
    }

    private static int Scaled(int size) => Math.Max(1, (int)MathF.Round(size * Quality.ResolutionScale));
}
