/*
 * Samples the terrain at the points of a square grid and turns that grid into tiles of land and,
 * where the zone has water, of water surface. The constructor fills the arrays of heights and
 * remoteness; the other methods only read them, mostly through Height and IsRemote. Build walks
 * over the tiles and hands their meshes to the scenery, with fewer faces for remote land and for
 * open water far from roads. HeightAt and ColourAt answer for single places from the same grid, so
 * other builders can use them once the constructor is done.
 */
namespace Corvane.Race.Presentation;

/// <summary>The land and its waters, as a grid cut into cells.</summary>
internal sealed class GroundMesh
{
    private const int Cell = 6;
    /// <summary>
    /// Must stay even, because coarse faces take two cells along each side. A tile is 8 * 6 = 48
    /// metres wide.
    /// </summary>
    private const int CellsInTile = 8;
    private const int Margin = 260;

    /// <summary>Land so many metres from all roads is never seen from near: it has half as many points along each side.</summary>
    private const float Remote = 35;

    /// <summary>Places around a square of four cells, in clockwise order.</summary>
    private static readonly (int Column, int Row)[] s_around = [(0, 0), (0, 1), (0, 2), (1, 2), (2, 2), (2, 1), (2, 0), (1, 0)];

    private readonly ZoneLook m_zone;
    private readonly float m_west;
    private readonly float m_south;
    private readonly int m_columns;
    private readonly int m_rows;
    private readonly float[] m_heights;
    private readonly bool[] m_areRemote;

    public GroundMesh(Terrain terrain, ZoneLook zone)
    {
        m_zone = zone;
        (float west, float south, float east, float north) = terrain.Extent;
        (m_west, m_south) = (west - Margin, south - Margin);
        // Only whole tiles are kept. An extent 1000 metres wide gives 1520 / 48 = 31 tiles, so 248
        // columns, and the last 32 metres are cut off in the east. Less than one tile is lost, so
        // the cut stays within the margin.
        m_columns = (int)((east - west + (2 * Margin)) / (Cell * CellsInTile)) * CellsInTile;
        m_rows = (int)((north - south + (2 * Margin)) / (Cell * CellsInTile)) * CellsInTile;
        // A row of cells needs one more point than it has cells. Points lie row after row, so a
        // step north adds m_columns + 1 to the index.
        m_heights = new float[(m_columns + 1) * (m_rows + 1)];
        m_areRemote = new bool[m_heights.Length];
        // Rows can run side by side because each writes only its own stretch of both arrays. The
        // terrain must therefore bear being asked from several threads at once.
        Parallel.For(0, m_rows + 1, row =>
        {
            for (int column = 0; column <= m_columns; column++)
            {
                (float height, float away) = terrain.At(m_west + (column * Cell), m_south + (row * Cell));
                m_areRemote[(row * (m_columns + 1)) + column] = away > Remote;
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
                scenery.Add(Land(column, row), farthest: 420, casts: false, fades: true);
                // The pattern passes over both a zone without water, which gives null, and a tile
                // in which no cell dips below the water.
                if (Water(column, row) is { IsEmpty: false } water)
                {
                    scenery.Add(water.Build(), farthest: 420, casts: false, fades: true);
                }
            }
        }
    }

    /// <summary>The land's height as it is drawn: in flat faces between the points of the grid.</summary>
    public float HeightAt(float x, float z)
    {
        float right = (x - m_west) / Cell, up = (z - m_south) / Cell;
        (int column, int row) = ((int)MathF.Floor(right), (int)MathF.Floor(up));
        (right, up) = (right - column, up - row);
        // Each cell is split along the diagonal from a to d, as in Land; the two must change
        // together. With right = 0.25 and up = 0.75 the place lies in the triangle by the
        // north-west point, so the result is a, plus 0.75 of the climb to that point, plus 0.25 of
        // the climb from there to d.
        float a = Height(column, row), d = Height(column + 1, row + 1), between = up > right ? Height(column, row + 1) : Height(column + 1, row);
        (float near, float far) = up > right ? (up, right) : (right, up);
        return a + ((between - a) * near) + ((d - between) * far);
    }

    /// <summary>The colour of the nearest point of the grid.</summary>
    public Vector3 ColourAt(float x, float z)
    {
        MeshVertex point = LandAt((int)MathF.Round((x - m_west) / Cell), (int)MathF.Round((z - m_south) / Cell));
        return new Vector3(point.Red, point.Green, point.Blue) / 255;
    }

    /// <summary>
    /// Beyond the border the nearest border point counts. LandAt relies on this when it asks for
    /// the neighbours of an outermost point, and HeightAt for places off the grid.
    /// </summary>
    private float Height(int column, int row) => m_heights[(Math.Clamp(row, 0, m_rows) * (m_columns + 1)) + Math.Clamp(column, 0, m_columns)];

    private Mesh Land(int left, int below)
    {
        var mesh = new MeshBuilder();
        if (IsRemote(left, below))
        {
            AddCoarsely(mesh, left, below, LandAt);
            return mesh.Build();
        }
        for (int row = below; row <= below + CellsInTile; row++)
        {
            for (int column = left; column <= left + CellsInTile; column++)
            {
                // Points get consecutive numbers, nine to a row, so the neighbours follow by
                // subtraction: when d is 10, c is 9, b is 1 and a is 0. Nothing else may add
                // points to this mesh during the loop.
                int d = mesh.Add(LandAt(column, row));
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

    private MeshVertex LandAt(int column, int row)
    {
        float x = m_west + (column * Cell), z = m_south + (row * Cell);
        // The slope is taken from the neighbours on both sides, two cells apart. Land that climbs
        // 12 metres over those 12 metres gives (-12, 12, 0), so Y becomes 0.71. Neighbours are
        // read across tile edges, so two tiles get the same normal at a shared point and no seam
        // shows in the light.
        var normal = Vector3.Normalize(new Vector3(Height(column - 1, row) - Height(column + 1, row), 2 * Cell, Height(column, row - 1) - Height(column, row + 1)));
        // In a steep zone the second soil shows more as the land tilts: Y = 0.71 and Steep = 2
        // give about 0.59 before noise. Otherwise noise alone shifts the mixture around one half.
        float patches = m_zone.Steep > 0 ? ((1 - normal.Y) * m_zone.Steep) + (Noise.At((x * 0.07) + 2, 3.4, (z * 0.07) - 2) * 0.18f)
            : 0.5f + (Noise.At((x * 0.055) + 2, 3.4, (z * 0.055) - 2) * 1.1f);
        return new MeshVertex(new Vector3(x, Height(column, row), z), normal, Vector3.Lerp(m_zone.Soil.First, m_zone.Soil.Second, Math.Clamp(patches, 0, 1)), 0);
    }

    private MeshBuilder? Water(int left, int below)
    {
        if (m_zone.Water is not { } water)
        {
            return null;
        }
        var mesh = new MeshBuilder();
        int wet = 0;
        for (int row = below; row < below + CellsInTile; row++)
        {
            for (int column = left; column < left + CellsInTile; column++)
            {
                // One corner below the level is enough, so the water runs on under the shore and
                // the land itself draws the waterline.
                if (Math.Min(Math.Min(Height(column, row), Height(column + 1, row)), Math.Min(Height(column, row + 1), Height(column + 1, row + 1))) < water.Level)
                {
                    wet++;
                    mesh.Quad(WaterAt(column, row), WaterAt(column, row + 1), WaterAt(column + 1, row + 1), WaterAt(column + 1, row));
                }
            }
        }
        // Coarse faces cover the whole tile, so they may replace the fine ones only if all 64
        // cells are wet.
        if (wet == CellsInTile * CellsInTile && IsRemote(left, below))
        {
            mesh = new MeshBuilder();
            AddCoarsely(mesh, left, below, WaterAt);
        }
        return mesh;

        MeshVertex WaterAt(int column, int row)
        {
            // The full deep colour is reached five metres down: ground two metres below the level
            // gives 0.4. Corners on dry land are clamped to 0.
            float depth = Math.Clamp((water.Level - Height(column, row)) / 5, 0, 1);
            return new MeshVertex(new Vector3(m_west + (column * Cell), water.Level, m_south + (row * Cell)), Vector3.UnitY, Vector3.Lerp(water.Shallow, water.Deep, depth), (byte)Finish.Satin);
        }
    }

    /// <summary>
    /// Looks at all 81 points, those on the shared edges included; a single one near a road keeps
    /// the tile fine.
    /// </summary>
    private bool IsRemote(int left, int below)
    {
        for (int row = below; row <= below + CellsInTile; row++)
        {
            if (m_areRemote.AsSpan((row * (m_columns + 1)) + left, CellsInTile + 1).Contains(false))
            {
                return false;
            }
        }
        return true;
    }

    /// <summary>Covers a tile with faces of four cells each. At its edge it keeps all points, so that it meets finer land without gaps.</summary>
    private static void AddCoarsely(MeshBuilder mesh, int left, int below, Func<int, int, MeshVertex> pointAt)
    {
        const int half = CellsInTile / 2;
        Span<MeshVertex> corners = stackalloc MeshVertex[s_around.Length];
        for (int row = 0; row < CellsInTile; row += 2)
        {
            for (int column = 0; column < CellsInTile; column += 2)
            {
                // The fan starts at the corner towards the tile's middle, which never lies on the
                // tile's edge; from a corner on the edge, the extra points there would give
                // triangles without area. The south-west square starts at (2, 2) and keeps six
                // corners, which makes four triangles, while a square away from the edge keeps
                // four corners and makes two.
                int count = 0, inner = row < half ? (column < half ? 4 : 2) : (column < half ? 6 : 0);
                for (int i = 0; i < s_around.Length; i++)
                {
                    (int x, int z) = s_around[(inner + i) % s_around.Length];
                    (x, z) = (column + x, row + z);
                    if (i % 2 == 0 || x is 0 or CellsInTile || z is 0 or CellsInTile)
                    {
                        corners[count++] = pointAt(left + x, below + z);
                    }
                }
                mesh.Fan(corners[..count]);
            }
        }
    }
}
