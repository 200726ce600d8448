using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Holds the picture of the lowest canvases as long as nothing moves in them. Without a graphics card one layer costs much less than all that lie
/// on each other, so that what turns behind a quiet page does so smoothly.
/// </summary>
internal sealed class InterfacePicture(GL gl)
{
    /// <summary>Taking the picture costs more than a frame saves, so what moves again soon is drawn as it is.</summary>
    private const int FramesToWait = 20;

    /// <summary>After so long without a picture the memory is better used elsewhere.</summary>
    private const float SecondsToKeep = 10;

    /// <summary>What the canvases showed in the last frame, the lowest first.</summary>
    private readonly List<Part> m_parts = [];
    private RenderTexture? m_texture;
    private Shader? m_layer;
    private uint m_triangle;
    private float m_unusedSeconds;

    /// <summary>How many canvases are in the picture.</summary>
    public int Count { get; private set; }

    /// <summary>Compares the canvases with those of the frame before, and tells how many of the lowest have stood still for a while.</summary>
    public int CountStill(List<Canvas> canvases, int width, int height)
    {
        int still = 0;
        for (int i = 0; i < canvases.Count; i++)
        {
            Canvas canvas = canvases[i];
            var now = new Part(canvas, canvas.Mesh.Version, canvas.SeenIn(width, height).ToClip, Frames: 0);
            if (i == m_parts.Count)
            {
                m_parts.Add(default);
            }
            Part before = m_parts[i];
            bool isSame = before with { Frames = 0 } == now && !canvas.Mesh.Batches.Exists(static batch => batch.Texture is RenderTexture or VideoTexture);
            m_parts[i] = isSame ? before with { Frames = before.Frames + 1 } : now;
            Count = isSame || i >= Count ? Count : 0;
            still += still == i && m_parts[i].Frames >= FramesToWait ? 1 : 0;
        }
        m_parts.RemoveRange(canvases.Count, m_parts.Count - canvases.Count);
        Count = Count <= canvases.Count && (m_texture?.Width, m_texture?.Height) == (width, height) ? Count : 0;
        FreeUnused();
        return still;
    }

    /// <summary>
    /// Takes what is drawn until the end into the picture. Nothing else may be under way before and after: a software renderer would take the
    /// texture for one that is still written, and each frame would wait.
    /// </summary>
    public void Begin(int width, int height)
    {
        if ((m_texture?.Width, m_texture?.Height) != (width, height))
        {
            EngineObject.DestroyImmediate(m_texture);
            m_texture = new RenderTexture(width, height);
        }
        gl.Finish();
        m_texture!.BeginDrawing(gl);
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    /// <param name="count">How many canvases were drawn.</param>
    public void End(int count)
    {
        m_texture!.EndDrawing(gl);
        gl.Finish();
        Count = count;
    }

    public void Show()
    {
        if (m_layer is null)
        {
            (m_layer, m_triangle) = (new Shader(gl, "stretch.vert", "ui_layer.frag"), gl.GenVertexArray());
        }
        m_layer.Use();
        m_texture!.Bind(gl, TextureUnit.Texture0);
        gl.BindVertexArray(m_triangle);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    private void FreeUnused()
    {
        m_unusedSeconds = Count > 0 || m_texture is null ? 0 : m_unusedSeconds + Time.UnscaledDelta;
        if (m_unusedSeconds >= SecondsToKeep)
        {
            EngineObject.DestroyImmediate(m_texture);
            m_texture = null;
        }
    }

    /// <summary>What a canvas showed, from where it was seen, and for how many frames nothing of that has changed.</summary>
    private readonly record struct Part(Canvas? Canvas, int Version, Matrix4x4 ToClip, int Frames);
}
