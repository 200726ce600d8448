using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Triangles with a picture and colours, collected anew for each thing that is drawn.</summary>
internal sealed unsafe class PaintMesh(GL gl)
{
    private readonly List<Corner> m_corners = [];
    private readonly List<int> m_triangles = [];
    private uint m_array;
    private uint m_cornerBuffer;
    private uint m_triangleBuffer;

    public bool IsEmpty => m_triangles.Count == 0;

    /// <summary>Gives the corner's number.</summary>
    public int Add(Vector3 place, Vector2 picture, uint colour)
    {
        m_corners.Add(new Corner(place, picture, colour));
        return m_corners.Count - 1;
    }

    public void Triangle(int a, int b, int c)
    {
        m_triangles.Add(a);
        m_triangles.Add(b);
        m_triangles.Add(c);
    }

    /// <summary>Draws what was added with the shader that is in use, and forgets it; gives the number of triangles.</summary>
    public int Draw()
    {
        int count = m_triangles.Count;
        if (count > 0)
        {
            Send();
            gl.DrawElements(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, null);
        }
        m_corners.Clear();
        m_triangles.Clear();
        return count / 3;
    }

    private void Send()
    {
        bool isNew = m_array == 0;
        if (isNew)
        {
            (m_array, m_cornerBuffer, m_triangleBuffer) = (gl.GenVertexArray(), gl.GenBuffer(), gl.GenBuffer());
        }
        gl.BindVertexArray(m_array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, m_cornerBuffer);
        gl.BufferData<Corner>(BufferTargetARB.ArrayBuffer, CollectionsMarshal.AsSpan(m_corners), BufferUsageARB.StreamDraw);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, m_triangleBuffer);
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, CollectionsMarshal.AsSpan(m_triangles), BufferUsageARB.StreamDraw);
        if (isNew)
        {
            Attribute(0, 3, VertexAttribPointerType.Float, 0);
            Attribute(1, 2, VertexAttribPointerType.Float, 12);
            Attribute(2, 4, VertexAttribPointerType.UnsignedByte, 20);
        }

        void Attribute(uint location, int size, VertexAttribPointerType type, int offset)
        {
            gl.EnableVertexAttribArray(location);
            gl.VertexAttribPointer(location, size, type, type != VertexAttribPointerType.Float, (uint)sizeof(Corner), (void*)offset);
        }
    }

    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct Corner(Vector3 Place, Vector2 Picture, uint Colour);
}
