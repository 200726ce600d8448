using System.Buffers;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Points joined to triangles. It goes to the graphics card when it is first drawn.</summary>
public sealed unsafe class Mesh(MeshVertex[] vertices, int[] triangles) : EngineObject
{
    private uint m_array;
    private uint m_vertexBuffer;
    private uint m_indexBuffer;
    private GL? m_gl;
    private bool m_isChanged;
    private bool m_isHandedOver;
    private (MeshBuffers Buffers, int FirstVertex, int FirstIndex)? m_shared;
    private readonly bool m_isNarrow = vertices.Length <= ushort.MaxValue;

    public MeshVertex[] Vertices => vertices;

    /// <summary>Three numbers of vertices for each triangle.</summary>
    public int[] Triangles => triangles;

    public int TriangleCount { get; } = triangles.Length / 3;

    /// <summary>The box around all points: its middle, and half its size.</summary>
    public (Vector3 Centre, Vector3 Extents) Bounds { get; private set; } = BoundsOf(vertices);

    /// <summary>Other forms to which a <see cref="SkinnedMeshRenderer"/> can bend the mesh.</summary>
    public IReadOnlyList<BlendShape> BlendShapes { get; init; } = [];

    public Skin? Skin { get; init; }

    /// <summary>Lets the next picture show what was changed in <see cref="Vertices"/>.</summary>
    public void SetChanged()
    {
        m_isChanged = true;
        Bounds = BoundsOf(vertices);
    }

    /// <summary>Leaves the mesh to the card alone, which saves the memory for its points: they are never asked for again.</summary>
    internal void HandOver(GL gl)
    {
        if (!m_isHandedOver && TriangleCount > 0)
        {
            Upload(gl);
            (vertices, triangles, m_isHandedOver) = ([], [], true);
        }
    }

    /// <summary>Leaves the mesh to buffers that many share.</summary>
    internal void MoveTo(MeshBuffers buffers, int firstVertex, int firstIndex) =>
        (m_shared, vertices, triangles, m_isHandedOver) = ((buffers, firstVertex, firstIndex), [], [], true);

    internal void Draw(GL gl)
    {
        if (m_shared is { } shared)
        {
            if (shared.Buffers.BelongTo(gl))
            {
                shared.Buffers.Draw(shared.FirstVertex, shared.FirstIndex, TriangleCount);
            }
            return;
        }
        if (TriangleCount == 0 || (m_isHandedOver && !ReferenceEquals(m_gl, gl)))
        {
            return;
        }
        if (!ReferenceEquals(m_gl, gl))
        {
            Upload(gl);
        }
        gl.BindVertexArray(m_array);
        if (m_isChanged)
        {
            m_isChanged = false;
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, m_vertexBuffer);
            gl.BufferData<MeshVertex>(BufferTargetARB.ArrayBuffer, vertices, BufferUsageARB.DynamicDraw);
        }
        gl.DrawElements(PrimitiveType.Triangles, (uint)TriangleCount * 3, m_isNarrow ? DrawElementsType.UnsignedShort : DrawElementsType.UnsignedInt, null);
    }

    internal override void DestroyNow()
    {
        if (m_gl is not null && ReferenceEquals(m_gl, SceneRenderer.Current?.Gl))
        {
            m_gl.DeleteVertexArray(m_array);
            m_gl.DeleteBuffer(m_vertexBuffer);
            m_gl.DeleteBuffer(m_indexBuffer);
        }
        base.DestroyNow();
    }

    private static (Vector3, Vector3) BoundsOf(MeshVertex[] vertices)
    {
        if (vertices.Length == 0)
        {
            return default;
        }
        (Vector3 low, Vector3 high) = (vertices[0].Position, vertices[0].Position);
        foreach (MeshVertex vertex in vertices)
        {
            (low, high) = (Vector3.Min(low, vertex.Position), Vector3.Max(high, vertex.Position));
        }
        return ((low + high) / 2, (high - low) / 2);
    }

    private void Upload(GL gl)
    {
        m_gl = gl;
        m_array = gl.GenVertexArray();
        gl.BindVertexArray(m_array);
        m_vertexBuffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, m_vertexBuffer);
        gl.BufferData<MeshVertex>(BufferTargetARB.ArrayBuffer, vertices, BufferUsageARB.StaticDraw);
        m_indexBuffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, m_indexBuffer);
        if (m_isNarrow)
        {
            ushort[] narrow = ArrayPool<ushort>.Shared.Rent(triangles.Length);
            for (int i = 0; i < triangles.Length; i++)
            {
                narrow[i] = (ushort)triangles[i];
            }
            gl.BufferData<ushort>(BufferTargetARB.ElementArrayBuffer, narrow.AsSpan(0, triangles.Length), BufferUsageARB.StaticDraw);
            ArrayPool<ushort>.Shared.Return(narrow);
        }
        else
        {
            gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, triangles, BufferUsageARB.StaticDraw);
        }
        SetLayout(gl);
    }

    /// <summary>Tells the card where a vertex has what, for the buffers that are bound.</summary>
    internal static void SetLayout(GL gl)
    {
        Attribute(0, 3, VertexAttribPointerType.Float, 0);
        Attribute(1, 3, VertexAttribPointerType.Byte, 12);
        Attribute(3, 1, VertexAttribPointerType.UnsignedByte, 15);
        Attribute(2, 3, VertexAttribPointerType.UnsignedByte, 16);
        Attribute(4, 1, VertexAttribPointerType.UnsignedByte, 19);

        void Attribute(uint location, int size, VertexAttribPointerType type, int offset)
        {
            gl.EnableVertexAttribArray(location);
            gl.VertexAttribPointer(location, size, type, type != VertexAttribPointerType.Float, (uint)sizeof(MeshVertex), (void*)offset);
        }
    }
}
