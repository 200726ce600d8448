/*
 * Draws interface canvases with OpenGL, blended over what is already in the target. Each frame's
 * drawing rebuilds the canvas meshes, lists the canvases that have batches, and sends them out in
 * that order, with one shader per kind of paint and nested masks counted in the stencil buffer. If
 * a picture is kept, Prepare can draw the lowest canvases into it beforehand, and the public Draw
 * shows that picture and draws only the canvases above it. GPU buffers are kept per canvas between
 * frames and filled again when the mesh version changes.
 */
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws all canvases over the picture, each in one go.</summary>
/// <param name="gl">The card.</param>
/// <param name="keepsPicture">Whether an interface that stands still is drawn once and shown as one picture.</param>
public sealed unsafe class CanvasRenderer(GL gl, bool keepsPicture = false)
{
    /// <summary>One for each <see cref="UiPaint"/>.</summary>
    private readonly Shader[] m_shaders = Array.ConvertAll<string, Shader>(
        ["ui_colour.frag", "ui_picture.frag", "ui_glyph.frag", "ui_toned.frag", "ui_shape.frag"], file => MakeShader(gl, file));

    /// <summary>
    /// Null when no picture is kept: Prepare then does nothing, and Draw starts from the first
    /// canvas.
    /// </summary>
    private readonly InterfacePicture? m_picture = keepsPicture ? new InterfacePicture(gl) : null;
    private readonly Dictionary<Canvas, Buffers> m_buffers = [];

    /// <summary>Those that show something, the lowest first.</summary>
    private readonly List<Canvas> m_shown = [];

    /// <summary>Takes the picture of what stands still. This comes before the world is drawn, or it would have to wait for that.</summary>
    public void Prepare(int width, int height)
    {
        if (m_picture is null)
        {
            return;
        }
        Build();
        int still = m_picture.CountStill(m_shown, width, height);
        // The picture is taken again, from canvas 0, only when it would hold more than now. With 2
        // held and 3 still, all three are drawn; with 2 still, nothing is.
        if (still > m_picture.Count)
        {
            SetUp(width, height);
            m_picture.Begin(width, height);
            Draw(0, still, width, height);
            m_picture.End(still);
            Restore();
        }
    }

    public void Draw(int width, int height)
    {
        Build();
        SetUp(width, height);
        // The picture stands for the first canvases in the list: with 3 taken of 5 shown, only
        // those at 3 and 4 are drawn here.
        int taken = m_picture?.Count ?? 0;
        if (taken > 0)
        {
            m_picture!.Show();
        }
        Draw(taken, m_shown.Count, width, height);
        Restore();
    }

    private static Shader MakeShader(GL gl, string file)
    {
        var shader = new Shader(gl, "ui.vert", file, "ui.glsl");
        shader.Use();
        // These numbers are the texture units on which Draw binds the two atlases, so both places
        // must change together.
        shader.Set("uGlyphs", 0);
        shader.Set("uPicture", 1);
        return shader;
    }

    private void Build()
    {
        Atlas.FollowWindow(gl);
        Canvas.BuildAll();
        ForgetDestroyed();
        m_shown.Clear();
        foreach (Canvas canvas in Canvas.All)
        {
            if (canvas.Mesh.Batches.Count > 0)
            {
                m_shown.Add(canvas);
            }
        }
    }

    private void SetUp(int width, int height)
    {
        gl.Viewport(0, 0, (uint)width, (uint)height);
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gl.Enable(EnableCap.Blend);
        // Colours count as already multiplied by their alpha, so the source is added in full.
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
    }

    private void Restore()
    {
        // Sets fixed values rather than those found before: culling and depth test end up on,
        // blending off.
        gl.Disable(EnableCap.Blend);
        gl.Enable(EnableCap.CullFace);
        gl.Enable(EnableCap.DepthTest);
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindVertexArray(0);
    }

    private void Draw(int from, int to, int width, int height)
    {
        if (from == to)
        {
            return;
        }
        Atlas.Glyphs.Bind(gl, TextureUnit.Texture0);
        Atlas.Sprites.Bind(gl, TextureUnit.Texture1);
        // Masks count up from zero. This happens once for all canvases, so each canvas must leave
        // as many masks as it enters.
        gl.Clear(ClearBufferMask.StencilBufferBit);
        for (int i = from; i < to; i++)
        {
            (Matrix4x4 toClip, float pixels) = m_shown[i].SeenIn(width, height);
            // Uniforms belong to one program, so each shader needs the values of this canvas
            // before its batches choose among them.
            foreach (Shader shader in m_shaders)
            {
                shader.Use();
                shader.Set("uToClip", toClip);
                shader.Set("uPixels", pixels);
            }
            Draw(m_shown[i]);
        }
        // The last batch may have been a mask shape, which leaves the stencil test on and colour
        // writing off.
        gl.Disable(EnableCap.StencilTest);
        gl.ColorMask(true, true, true, true);
    }

    /// <summary>Every race brings canvases of its own; what the card holds for them goes when they go.</summary>
    private void ForgetDestroyed()
    {
        foreach ((Canvas canvas, Buffers buffers) in m_buffers)
        {
            if (!EngineObject.IsAlive(canvas))
            {
                buffers.Delete(gl);
                m_buffers.Remove(canvas);
            }
        }
    }

    private void Draw(Canvas canvas)
    {
        if (!m_buffers.TryGetValue(canvas, out Buffers? buffers))
        {
            m_buffers[canvas] = buffers = new Buffers(gl);
        }
        buffers.Fill(gl, canvas.Mesh);
        int level = 0;
        foreach (UiBatch batch in canvas.Mesh.Batches)
        {
            // The value of the paint is the index, so the shader files must stand in the order of
            // the enum.
            m_shaders[(int)batch.Paint].Use();
            SetMask(batch.Mask, level);
            batch.Texture.OrNull()?.Bind(gl, TextureUnit.Texture1);
            // The offset is in bytes: a first index of 6 gives 24.
            gl.DrawElements(PrimitiveType.Triangles, (uint)batch.IndexCount, DrawElementsType.UnsignedInt, (void*)(batch.FirstIndex * sizeof(int)));
            if (batch.Texture is not null)
            {
                Atlas.Sprites.Bind(gl, TextureUnit.Texture1);
            }
            // Changes only after the batch is drawn, since SetMask expects the depth before an
            // Enter or Leave.
            level += batch.Mask == MaskStep.Enter ? 1 : batch.Mask == MaskStep.Leave ? -1 : 0;
        }
    }

    /// <summary>The stencil counts in how many masks a pixel lies; things in masks are seen where it lies in all of theirs.</summary>
    private void SetMask(MaskStep step, int level)
    {
        bool isShape = step is MaskStep.Enter or MaskStep.Leave;
        if (level == 0 && !isShape)
        {
            gl.Disable(EnableCap.StencilTest);
        }
        else
        {
            gl.Enable(EnableCap.StencilTest);
            // Enter at level 1 raises only pixels that hold 1, so 2 marks the overlap of both
            // masks; Leave at level 2 lowers them to 1 again. Around at level 2 draws where the
            // stencil holds 1: inside the outer mask but outside the inner one.
            gl.StencilFunc(StencilFunction.Equal, step == MaskStep.Around ? level - 1 : level, 255);
            gl.StencilOp(StencilOp.Keep, StencilOp.Keep, step == MaskStep.Enter ? StencilOp.Incr : step == MaskStep.Leave ? StencilOp.Decr : StencilOp.Keep);
        }
        // Mask shapes change only the stencil and stay invisible.
        gl.ColorMask(!isShape, !isShape, !isShape, !isShape);
    }

    /// <summary>A canvas's triangles on the graphics card.</summary>
    private sealed class Buffers
    {
        private readonly uint m_array;
        private readonly uint m_vertices;
        private readonly uint m_indices;
        private int m_version = -1;

        public Buffers(GL gl)
        {
            (m_array, m_vertices, m_indices) = (gl.GenVertexArray(), gl.GenBuffer(), gl.GenBuffer());
            // Must be bound first, because the vertex array records the index buffer and the
            // attribute layout set below.
            gl.BindVertexArray(m_array);
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, m_vertices);
            gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, m_indices);
            uint stride = (uint)sizeof(UiVertex);
            (int Size, VertexAttribPointerType Type, bool Normalised, int Offset)[] parts =
            [
                (2, VertexAttribPointerType.Float, false, 0), (2, VertexAttribPointerType.Float, false, 8),
                (4, VertexAttribPointerType.UnsignedByte, true, 16), (4, VertexAttribPointerType.UnsignedByte, true, 20), (3, VertexAttribPointerType.Float, false, 24), (2, VertexAttribPointerType.Float, false, 36),
            ];
            // Sizes and offsets must match the fields of UiVertex, and the positions in the list
            // the inputs of the vertex shader. The parts fill 44 bytes without gaps.
            for (uint i = 0; i < parts.Length; i++)
            {
                gl.EnableVertexAttribArray(i);
                gl.VertexAttribPointer(i, parts[i].Size, parts[i].Type, parts[i].Normalised, stride, (void*)parts[i].Offset);
            }
        }

        public void Delete(GL gl)
        {
            gl.DeleteVertexArray(m_array);
            gl.DeleteBuffer(m_vertices);
            gl.DeleteBuffer(m_indices);
        }

        public void Fill(GL gl, UiMesh mesh)
        {
            // Bound even when nothing is uploaded, because the draw calls that follow read from
            // it.
            gl.BindVertexArray(m_array);
            if (m_version == mesh.Version)
            {
                return;
            }
            m_version = mesh.Version;
            // The vertex array does not remember this binding, unlike that of the index buffer, so
            // another canvas's buffer could still be bound here.
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, m_vertices);
            gl.BufferData<UiVertex>(BufferTargetARB.ArrayBuffer, System.Runtime.InteropServices.CollectionsMarshal.AsSpan(mesh.Vertices), BufferUsageARB.StreamDraw);
            gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, System.Runtime.InteropServices.CollectionsMarshal.AsSpan(mesh.Indices), BufferUsageARB.StreamDraw);
        }
    }
}
