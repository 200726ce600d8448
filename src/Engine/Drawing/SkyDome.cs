namespace Engine;

/// <summary>The ball around the eye on which the sky is painted.</summary>
internal static class SkyDome
{
    private const int Around = 40;
    private const int Up = 22;

    public static Mesh Make()
    {
        var vertices = new List<MeshVertex>();
        var triangles = new List<int>();
        for (int row = 0; row <= Up; row++)
        {
            float share = (float)row / Up, height = row == 0 ? -MathF.PI / 8 : MathF.PI / 2 * share * share;      // close rows near the horizon, where colours change most
            for (int i = 0; i <= Around; i++)
            {
                (float sin, float cos) = MathF.SinCos(i * 2 * MathF.PI / Around);
                vertices.Add(new MeshVertex(new Vector3(sin * MathF.Cos(height), MathF.Sin(height), cos * MathF.Cos(height)), Vector3.UnitY, Vector3.One, 0));
                if (row > 0 && i > 0)
                {
                    int d = vertices.Count - 1, c = d - 1, b = d - Around - 1, a = b - 1;
                    triangles.AddRange([a, c, d, a, d, b]);
                }
            }
        }
        return new Mesh([.. vertices], [.. triangles]);
    }
}
