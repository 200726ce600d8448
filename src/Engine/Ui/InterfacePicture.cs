using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Holds the picture of an interface in which nothing moves. Without a graphics card one layer costs much less than all that lie on each
/// other, so that what turns behind a quiet page does so smoothly.
/// </summary>
internal sealed class InterfacePicture(GL gl)
{
    /// <summary>Taking the picture costs more than a frame saves, so what moves again soon is drawn as it is.</summary>
    private const int FramesToWait = 20;

    /// <summary>After so many frames in which something moved the memory is better used elsewhere.</summary>
    private const int FramesToKeep = 600;

    /// <summary>What the last frame showed.</summary>
    private readonly List<Part> m_parts = [];
    private RenderTexture? m_texture;
    private Shader? m_layer;
    private uint m_triangle;
    private int m_stillFrames;
    private int m_movingFrames;

    /// <summary>Whether it has been drawn since the interface stands still.</summary>
    public bool IsTaken { get; private set; }

    /// <summary>Compares the interface with that of the frame before, and tells whether nothing has moved for a while.</summary>
    public bool IsStill(int width, int height)
    {
        int count = 0;
        bool isStill = true;
        foreach (Canvas canvas in Canvas.All)
        {
            if (canvas.Mesh.Batches.Count == 0)
            {
                continue;
            }
            var part = new Part(canvas, canvas.Mesh.Version, canvas.SeenIn(width, height).ToClip);
            if (count == m_parts.Count)
            {
                m_parts.Add(default);
            }
            isStill &= m_parts[count] == part && !canvas.Mesh.Batches.Exists(static batch => batch.Texture is RenderTexture);
            m_parts[count++] = part;
        }
        isStill &= m_parts.Count == count;
        m_parts.RemoveRange(count, m_parts.Count - count);
        IsTaken &= isStill;
        (m_stillFrames, m_movingFrames) = isStill ? (m_stillFrames + 1, m_movingFrames) : (0, m_movingFrames + 1);
        if (m_movingFrames == FramesToKeep)
        {
            EngineObject.DestroyImmediate(m_texture);
            m_texture = null;
        }
        return m_stillFrames >= FramesToWait;
    }

    /// <summary>
    /// Takes what is drawn until the end into the picture. Nothing else may be under way before and after: a software renderer would take the
    /// texture for one that is still written, and each frame would wait.
    /// </summary>
    public void Begin(int width, int height)
    {
        if (m_texture == null || (m_texture.Width, m_texture.Height) != (width, height))
        {
            EngineObject.DestroyImmediate(m_texture);
            m_texture = new RenderTexture(width, height);
        }
        gl.Finish();
        m_texture.BeginDrawing(gl);
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    public void End()
    {
        m_texture!.EndDrawing(gl);
        gl.Finish();
        (IsTaken, m_movingFrames) = (true, 0);
    }

    public void Show()
    {
        if (m_parts.Count == 0)
        {
            return;
        }
        if (m_layer is null)
        {
            (m_layer, m_triangle) = (new Shader(gl, "stretch.vert", "ui_layer.frag"), gl.GenVertexArray());
        }
        m_layer.Use();
        m_texture!.Bind(gl, TextureUnit.Texture0);
        gl.BindVertexArray(m_triangle);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    /// <summary>What a canvas showed, and from where it was seen.</summary>
    private readonly record struct Part(Canvas? Canvas, int Version, Matrix4x4 ToClip);
}
