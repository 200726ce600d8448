using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws all particles in one go, as a mesh that is made anew in each frame.</summary>
internal sealed unsafe class ParticleRenderer(GL gl)
{
    private const int Around = 6;

    /// <summary>A ball of few faces.</summary>
    private static readonly (Vector3[] Points, int[] Triangles) s_puff = MakePuff();

    private readonly List<MeshVertex> m_vertices = [];
    private readonly List<int> m_triangles = [];
    private uint m_array;
    private uint m_vertexBuffer;
    private uint m_indexBuffer;

    /// <summary>What only decorates has draws of its own, so that races stay repeatable.</summary>
    public static Rng Random { get; } = new(1);

    /// <summary>Draws with the shader that is in use; gives the number of triangles.</summary>
    public int Draw(Vector3 eye)
    {
        m_vertices.Clear();
        m_triangles.Clear();
        foreach (ParticleSystem system in ParticleSystem.All)
        {
            foreach (ParticleSystem.Particle particle in system.Particles)
            {
                float age = particle.Age / particle.Lifetime;
                Colour colour = Colour.Lerp(particle.Start, particle.End, age);
                var paint = new Vector3(colour.R, colour.G, colour.B);
                float grown = particle.Size.X + ((particle.Size.Y - particle.Size.X) * MathF.Sqrt(Math.Min(1, age * 2))), size = grown * Math.Min(1, (1 - age) * 2.5f);
                if (system.Streak > 0)
                {
                    AddStreak(particle, system.Streak, size, paint, eye);
                }
                else
                {
                    AddPuff(particle.Position, size / 2, paint);
                }
            }
        }
        if (m_triangles.Count > 0)
        {
            Send();
        }
        return m_triangles.Count / 3;
    }

    private static (Vector3[], int[]) MakePuff()
    {
        var points = new List<Vector3> { Vector3.UnitY };
        foreach (float height in (float[])[0.5f, -0.5f])
        {
            for (int i = 0; i < Around; i++)
            {
                (float sin, float cos) = MathF.SinCos((i + (height < 0 ? 0.5f : 0)) * MathF.Tau / Around);
                points.Add(new Vector3(sin * 0.87f, height, cos * 0.87f));
            }
        }
        points.Add(-Vector3.UnitY);
        var triangles = new List<int>();
        for (int i = 0; i < Around; i++)
        {
            int a = 1 + i, b = 1 + ((i + 1) % Around), c = a + Around, d = b + Around;
            triangles.AddRange([0, a, b, a, c, b, b, c, d, (2 * Around) + 1, d, c]);
        }
        return ([.. points], [.. triangles]);
    }

    private void AddPuff(Vector3 place, float radius, Vector3 colour)
    {
        int first = m_vertices.Count;
        foreach (Vector3 point in s_puff.Points)
        {
            m_vertices.Add(new MeshVertex(place + (point * radius), point, colour, (byte)Finish.Matt, 0.85f + (point.Y * 0.15f)));
        }
        foreach (int corner in s_puff.Triangles)
        {
            m_triangles.Add(first + corner);
        }
    }

    /// <summary>A thin kite along the particle's way, turned to the eye.</summary>
    private void AddStreak(in ParticleSystem.Particle particle, float streak, float width, Vector3 colour, Vector3 eye)
    {
        Vector3 way = particle.Velocity * streak, side = Maths.Normalise(Vector3.Cross(way, eye - particle.Position)) * (width / 2);
        int first = m_vertices.Count;
        foreach (Vector3 point in (ReadOnlySpan<Vector3>)[particle.Position + way, particle.Position + (way * 0.6f) + side, particle.Position, particle.Position + (way * 0.6f) - side])
        {
            m_vertices.Add(new MeshVertex(point, Vector3.UnitY, colour, (byte)Finish.Glow));
        }
        m_triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
    }

    private void Send()
    {
        if (m_array == 0)
        {
            m_array = gl.GenVertexArray();
            m_vertexBuffer = gl.GenBuffer();
            m_indexBuffer = gl.GenBuffer();
        }
        gl.BindVertexArray(m_array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, m_vertexBuffer);
        gl.BufferData<MeshVertex>(BufferTargetARB.ArrayBuffer, System.Runtime.InteropServices.CollectionsMarshal.AsSpan(m_vertices), BufferUsageARB.StreamDraw);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, m_indexBuffer);
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, System.Runtime.InteropServices.CollectionsMarshal.AsSpan(m_triangles), BufferUsageARB.StreamDraw);
        Mesh.SetLayout(gl);
        gl.Disable(EnableCap.CullFace);
        gl.DrawElements(PrimitiveType.Triangles, (uint)m_triangles.Count, DrawElementsType.UnsignedInt, null);
        gl.Enable(EnableCap.CullFace);
    }
}
