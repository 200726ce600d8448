namespace Corvane.Race.Presentation;

/// <summary>The land and its waters, as a grid cut into cells.</summary>
internal sealed class GroundMesh
{
    private const int Cell = 6;
    private const int CellsInTile = 8;
    private const int Margin = 260;

    private readonly ZoneLook m_zone;
    private readonly float m_west;
    private readonly float m_south;
    private readonly int m_columns;
    private readonly int m_rows;
    private readonly float[] m_heights;

    public GroundMesh(Terrain terrain, ZoneLook zone)
    {
        m_zone = zone;
        (float west, float south, float east, float north) = terrain.Extent;
        (m_west, m_south) = (west - Margin, south - Margin);
        m_columns = (int)((east - west + (2 * Margin)) / (Cell * CellsInTile)) * CellsInTile;
        m_rows = (int)((north - south + (2 * Margin)) / (Cell * CellsInTile)) * CellsInTile;
        m_heights = new float[(m_columns + 1) * (m_rows + 1)];
        Parallel.For(0, m_rows + 1, row =>
        {
            for (int column = 0; column <= m_columns; column++)
            {
                (float height, float away) = terrain.At(m_west + (column * Cell), m_south + (row * Cell));
                m_heights[(row * (m_columns + 1)) + column] = height - (away < 3.4f ? 1 : 0);          // below the road and its verge
            }
        });
    }

    public void Build(StaticScenery scenery)
    {
        for (int row = 0; row < m_rows; row += CellsInTile)
        {
            for (int column = 0; column < m_columns; column += CellsInTile)
            {
                scenery.Add(Land(column, row), farthest: 420, casts: false);
                if (Water(column, row) is { IsEmpty: false } water)
                {
                    scenery.Add(water.Build(), farthest: 420, casts: false);
                }
            }
        }
    }

    private float Height(int column, int row) => m_heights[(Math.Clamp(row, 0, m_rows) * (m_columns + 1)) + Math.Clamp(column, 0, m_columns)];

    private Mesh Land(int left, int below)
    {
        var mesh = new MeshBuilder();
        for (int row = below; row <= below + CellsInTile; row++)
        {
            for (int column = left; column <= left + CellsInTile; column++)
            {
                float x = m_west + (column * Cell), z = m_south + (row * Cell);
                var normal = Vector3.Normalize(new Vector3(Height(column - 1, row) - Height(column + 1, row), 2 * Cell, Height(column, row - 1) - Height(column, row + 1)));
                float patches = m_zone.Steep > 0 ? ((1 - normal.Y) * m_zone.Steep) + (Noise.At((x * 0.07) + 2, 3.4, (z * 0.07) - 2) * 0.18f)
                    : 0.5f + (Noise.At((x * 0.055) + 2, 3.4, (z * 0.055) - 2) * 1.1f);
                int d = mesh.Add(new MeshVertex(new Vector3(x, Height(column, row), z), normal, Vector3.Lerp(m_zone.Soil.First, m_zone.Soil.Second, Math.Clamp(patches, 0, 1)), 0));
                if (row > below && column > left)
                {
                    int c = d - 1, b = d - CellsInTile - 1, a = b - 1;
                    mesh.Triangle(a, c, d);
                    mesh.Triangle(a, d, b);
                }
            }
        }
        return mesh.Build();
    }

    private MeshBuilder? Water(int left, int below)
    {
        if (m_zone.Water is not { } water)
        {
            return null;
        }
        var mesh = new MeshBuilder();
        for (int row = below; row < below + CellsInTile; row++)
        {
            for (int column = left; column < left + CellsInTile; column++)
            {
                if (Math.Min(Math.Min(Height(column, row), Height(column + 1, row)), Math.Min(Height(column, row + 1), Height(column + 1, row + 1))) < water.Level)
                {
                    mesh.Quad(Surface(column, row), Surface(column, row + 1), Surface(column + 1, row + 1), Surface(column + 1, row));
                }
            }
        }
        return mesh;

        MeshVertex Surface(int column, int row)
        {
            float depth = Math.Clamp((water.Level - Height(column, row)) / 5, 0, 1);
            return new MeshVertex(new Vector3(m_west + (column * Cell), water.Level, m_south + (row * Cell)), Vector3.UnitY, Vector3.Lerp(water.Shallow, water.Deep, depth), (byte)Finish.Satin);
        }
    }
}
