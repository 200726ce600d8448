using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Holds many meshes in one pair of buffers: thousands of small ones would cost the card's driver several times their size.</summary>
internal sealed unsafe class MeshBuffers
{
    private readonly GL m_gl;
    private readonly uint m_array;
    private readonly uint m_vertexBuffer;
    private readonly uint m_indexBuffer;

    /// <summary>Takes over all meshes whose triangles get by with short numbers.</summary>
    public MeshBuffers(GL gl, IEnumerable<Mesh> meshes)
    {
        m_gl = gl;
        Mesh[] small = [.. meshes.Where(static mesh => mesh is { TriangleCount: > 0, Vertices.Length: > 0 and <= ushort.MaxValue })];
        m_array = gl.GenVertexArray();
        gl.BindVertexArray(m_array);
        m_vertexBuffer = Reserve(BufferTargetARB.ArrayBuffer, small.Sum(static mesh => (long)mesh.Vertices.Length) * sizeof(MeshVertex));
        m_indexBuffer = Reserve(BufferTargetARB.ElementArrayBuffer, small.Sum(static mesh => (long)mesh.Triangles.Length) * sizeof(ushort));
        Mesh.SetLayout(gl);
        (int vertex, int index) = (0, 0);
        foreach (Mesh mesh in small)
        {
            ushort[] narrow = Array.ConvertAll(mesh.Triangles, static number => (ushort)number);
            gl.BufferSubData<MeshVertex>(BufferTargetARB.ArrayBuffer, (nint)vertex * sizeof(MeshVertex), mesh.Vertices);
            gl.BufferSubData<ushort>(BufferTargetARB.ElementArrayBuffer, (nint)index * sizeof(ushort), narrow);
            (int vertices, int indices) = (mesh.Vertices.Length, narrow.Length);
            mesh.MoveTo(this, vertex, index);
            (vertex, index) = (vertex + vertices, index + indices);
        }
    }

    /// <summary>Whether a window can draw them: buffers belong to the one that made them.</summary>
    public bool BelongTo(GL gl) => ReferenceEquals(m_gl, gl);

    public void Draw(int firstVertex, int firstIndex, int triangles)
    {
        m_gl.BindVertexArray(m_array);
        m_gl.DrawElementsBaseVertex(PrimitiveType.Triangles, (uint)triangles * 3, DrawElementsType.UnsignedShort, (void*)((nint)firstIndex * sizeof(ushort)), firstVertex);
    }

    public void Delete()
    {
        if (ReferenceEquals(m_gl, SceneRenderer.Current?.Gl))
        {
            m_gl.DeleteVertexArray(m_array);
            m_gl.DeleteBuffer(m_vertexBuffer);
            m_gl.DeleteBuffer(m_indexBuffer);
        }
    }

    private uint Reserve(BufferTargetARB target, long bytes)
    {
        uint buffer = m_gl.GenBuffer();
        m_gl.BindBuffer(target, buffer);
        m_gl.BufferData(target, (nuint)bytes, null, BufferUsageARB.StaticDraw);
        return buffer;
    }
}
