using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Draws all glows over what is solid.</summary>
internal sealed class GlowRenderer(GL gl)
{
    private const int Around = 14;

    /// <summary>How much of what lies behind a glow it covers: it still shows on snow.</summary>
    private const byte Cover = 110;

    /// <summary>From the middle outwards: share of the radius, share of the strength.</summary>
    private static readonly (float Radius, float Strength)[] s_rings = [(0.3f, 0.62f), (0.62f, 0.2f), (1, 0)];

    private static readonly Vector2[] s_circle = [.. Enumerable.Range(0, Around).Select(i => new Vector2(MathF.Cos(i * MathF.Tau / Around), MathF.Sin(i * MathF.Tau / Around)))];

    private readonly Shader m_shader = new(gl, "effect.vert", "effect.frag");
    private readonly DynamicMesh m_mesh = new(gl);

    public int Draw(in Matrix4x4 view, SceneLight light, Vector3 eye)
    {
        m_mesh.Clear();
        foreach (Glow glow in Glow.All)
        {
            Vector3 way = eye - glow.Transform.Position;
            float distance = way.Length();
            if (distance < glow.CullDistance)
            {
                Add(glow, way / Math.Max(distance, 0.01f), Math.Min(1, 4 * (1 - (distance / glow.CullDistance))));
            }
        }
        if (m_mesh.Triangles.Count == 0)
        {
            return 0;
        }
        m_shader.Use();
        m_shader.Set("uView", view);
        light.SetOn(m_shader, eye);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        gl.DepthMask(false);
        int triangles = m_mesh.Draw();
        gl.DepthMask(true);
        gl.Disable(EnableCap.Blend);
        return triangles;
    }

    private void Add(Glow glow, Vector3 toEye, float near)
    {
        Transform place = glow.Transform;
        Vector3 right = glow.Flat ? place.Right : Maths.Normalise(Vector3.Cross(Vector3.UnitY, toEye)), up = glow.Flat ? place.Forward : Vector3.Cross(toEye, right);
        Vector3 centre = place.Position + (glow.Flat ? place.Up * 0.04f : toEye * (glow.Radius * 0.35f));      // before the thing that glows
        float strength = near * glow.Strength * (1 - (glow.Flicker * (0.5f + (0.5f * MathF.Sin((float)Time.Now * 53)))));
        var colour = new Vector3(glow.Colour.R, glow.Colour.G, glow.Colour.B);
        List<MeshVertex> vertices = m_mesh.Vertices;
        List<int> triangles = m_mesh.Triangles;
        int middle = vertices.Count;
        vertices.Add(new MeshVertex(centre, Vector3.UnitY, colour, Cover, strength));
        for (int ring = 0; ring < s_rings.Length; ring++)
        {
            for (int i = 0; i < Around; i++)
            {
                Vector2 way = s_circle[i] * (s_rings[ring].Radius * glow.Radius);
                vertices.Add(new MeshVertex(centre + (right * way.X) + (up * way.Y), Vector3.UnitY, colour, Cover, strength * s_rings[ring].Strength));
                int next = (i + 1) % Around, a = middle + 1 + (ring * Around) + i, b = middle + 1 + (ring * Around) + next;
                if (ring == 0)
                {
                    Triangle(middle, a, b);
                }
                else
                {
                    Triangle(a - Around, a, b);
                    Triangle(a - Around, b, b - Around);
                }
            }
        }

        void Triangle(int a, int b, int c)
        {
            triangles.Add(a);
            triangles.Add(b);
            triangles.Add(c);
        }
    }
}
