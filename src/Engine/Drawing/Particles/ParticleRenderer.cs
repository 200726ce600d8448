using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws all particles in one go, as a mesh that is made anew in each frame.</summary>
internal sealed class ParticleRenderer(GL gl)
{
    /// <summary>Nearer than this, puffs are round, unless they are small.</summary>
    private const float Near = 14;
    private const float SmallSize = 0.3f;

    /// <summary>Nearer than this they are smaller, and look smaller, too: nothing shall hide the road.</summary>
    private const float FullSize = 6;

    private static readonly (Vector3[] Points, int[] Triangles) s_nearPuff = MakePuff(4, 9);
    private static readonly (Vector3[] Points, int[] Triangles) s_farPuff = MakePuff(2, 6);

    private readonly DynamicMesh m_mesh = new(gl);

    /// <summary>What only decorates has draws of its own, so that races stay repeatable.</summary>
    public static Rng Random { get; } = new(1);

    /// <summary>Draws with the shader that is in use; gives the number of triangles.</summary>
    public int Draw(Camera camera, Vector3 eye)
    {
        m_mesh.Clear();
        foreach (ParticleSystem system in ParticleSystem.All)
        {
            if (!camera.Sees(system.SceneObject, 0))
            {
                continue;
            }
            foreach (ParticleSystem.Particle particle in system.Particles)
            {
                float age = particle.Age / particle.Lifetime;
                Colour colour = Colour.Lerp(particle.Start, particle.End, age);
                var paint = new Vector3(colour.R, colour.G, colour.B);
                float grown = particle.Size.X + ((particle.Size.Y - particle.Size.X) * MathF.Sqrt(Math.Min(1, age * 2))), size = grown * Math.Min(1, (1 - age) * 2.5f);
                size *= Math.Min(1, Vector3.DistanceSquared(eye, particle.Position) / (FullSize * FullSize));
                if (system.Streak > 0)
                {
                    AddStreak(particle, system.Streak, size, paint, eye);
                }
                else
                {
                    AddPuff(size > SmallSize && Vector3.DistanceSquared(eye, particle.Position) < Near * Near ? s_nearPuff : s_farPuff, particle.Position, size / 2, paint, system.Glows ? Finish.Glow : system.Lit ? Finish.Matt : Finish.Signal);
                }
            }
        }
        return m_mesh.Draw();
    }

    /// <summary>A ball with so many rows of points between its poles.</summary>
    private static (Vector3[], int[]) MakePuff(int rows, int around)
    {
        var points = new List<Vector3> { Vector3.UnitY };
        var triangles = new List<int>();
        for (int row = 0; row < rows; row++)
        {
            (float ring, float height) = MathF.SinCos((row + 1) * MathF.PI / (rows + 1));
            for (int i = 0; i < around; i++)
            {
                (float sin, float cos) = MathF.SinCos((i + (row * 0.5f)) * MathF.Tau / around);
                points.Add(new Vector3(sin * ring, height, cos * ring));
                int next = (i + 1) % around, a = 1 + (row * around) + i, b = 1 + (row * around) + next;
                triangles.AddRange(row == 0 ? [0, a, b] : [a - around, a, b - around, b - around, a, b]);
            }
        }
        points.Add(-Vector3.UnitY);
        for (int i = 0; i < around; i++)
        {
            triangles.AddRange([points.Count - 1, points.Count - 1 - around + ((i + 1) % around), points.Count - 1 - around + i]);
        }
        return ([.. points], [.. triangles]);
    }

    private void AddPuff((Vector3[] Points, int[] Triangles) puff, Vector3 place, float radius, Vector3 colour, Finish finish)
    {
        int first = m_mesh.Vertices.Count;
        foreach (Vector3 point in puff.Points)
        {
            m_mesh.Vertices.Add(new MeshVertex(place + (point * radius), point, colour * (0.9f + (point.Y * 0.1f)), (byte)finish));
        }
        foreach (int corner in puff.Triangles)
        {
            m_mesh.Triangles.Add(first + corner);
        }
    }

    /// <summary>A thin thorn along the particle's way, turned to the eye.</summary>
    private void AddStreak(in ParticleSystem.Particle particle, float streak, float width, Vector3 colour, Vector3 eye)
    {
        Vector3 way = particle.Velocity * streak, side = Maths.Normalise(Vector3.Cross(way, eye - particle.Position)) * (width / 2);
        int first = m_mesh.Vertices.Count;
        foreach (Vector3 point in (ReadOnlySpan<Vector3>)[particle.Position + way, particle.Position + (way * 0.25f) + side, particle.Position, particle.Position + (way * 0.25f) - side])
        {
            m_mesh.Vertices.Add(new MeshVertex(point, Vector3.UnitY, colour, (byte)Finish.Glow));
        }
        m_mesh.Triangle(first, first + 1, first + 2);
        m_mesh.Triangle(first, first + 2, first + 3);
    }
}
