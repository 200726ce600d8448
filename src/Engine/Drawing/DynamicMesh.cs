using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Triangles that are collected anew for each picture.</summary>
internal sealed unsafe class DynamicMesh(GL gl)
{
    private uint m_array;
    private uint m_vertexBuffer;
    private uint m_indexBuffer;

    public List<MeshVertex> Vertices { get; } = [];

    public List<int> Triangles { get; } = [];

    /// <summary>Gives the point's number.</summary>
    public int Add(in MeshVertex vertex)
    {
        Vertices.Add(vertex);
        return Vertices.Count - 1;
    }

    public void Triangle(int a, int b, int c)
    {
        Triangles.Add(a);
        Triangles.Add(b);
        Triangles.Add(c);
    }

    public void Clear()
    {
        Vertices.Clear();
        Triangles.Clear();
    }

    /// <summary>Sends and draws everything with the shader that is in use; gives the number of triangles.</summary>
    public int Draw()
    {
        if (Triangles.Count == 0)
        {
            return 0;
        }
        if (m_array == 0)
        {
            (m_array, m_vertexBuffer, m_indexBuffer) = (gl.GenVertexArray(), gl.GenBuffer(), gl.GenBuffer());
        }
        gl.BindVertexArray(m_array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, m_vertexBuffer);
        gl.BufferData<MeshVertex>(BufferTargetARB.ArrayBuffer, CollectionsMarshal.AsSpan(Vertices), BufferUsageARB.StreamDraw);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, m_indexBuffer);
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, CollectionsMarshal.AsSpan(Triangles), BufferUsageARB.StreamDraw);
        Mesh.SetLayout(gl);
        gl.Disable(EnableCap.CullFace);
        gl.DrawElements(PrimitiveType.Triangles, (uint)Triangles.Count, DrawElementsType.UnsignedInt, null);
        gl.Enable(EnableCap.CullFace);
        return Triangles.Count / 3;
    }
}
