namespace Engine;

/// <summary>What never moves: meshes cut into cells, of which only those in view are drawn. Its shadows are drawn once.</summary>
public sealed class StaticScenery : Component
{
    private static readonly List<StaticScenery> s_all = [];
    private readonly List<Cell> m_cells = [];
    private MeshBuffers? m_buffers;

    internal static ListView<StaticScenery> All => new(s_all);

    internal List<Cell> Cells => m_cells;

    public int TriangleCount => m_cells.Sum(cell => cell.Mesh.TriangleCount);

    /// <summary>Sends everything to the card now, so that no frame of the race has to.</summary>
    internal void HandOver(Silk.NET.OpenGL.GL gl)
    {
        m_buffers ??= new MeshBuffers(gl, m_cells.Select(static cell => cell.Mesh));
        foreach (Cell cell in m_cells)
        {
            cell.Mesh.HandOver(gl);
        }
    }

    /// <summary>Adds a part of the scenery.</summary>
    /// <param name="mesh">In world space.</param>
    /// <param name="farthest">Metres beyond which it is not drawn.</param>
    /// <param name="casts">Whether it throws a shadow.</param>
    /// <param name="nearest">Metres before which something finer is drawn in its place.</param>
    /// <param name="fades">Whether it fades away before it ends, since nothing coarser takes its place.</param>
    public void Add(Mesh mesh, float farthest, bool casts, float nearest = 0, bool fades = false) => m_cells.Add(new Cell(mesh, nearest, farthest, casts, fades));

    protected internal override void OnEnable()
    {
        s_all.Add(this);
        SceneRenderer.Current?.ForgetShadows();
    }

    protected internal override void OnDisable()
    {
        s_all.Remove(this);
        SceneRenderer.Current?.ForgetShadows();
    }

    protected internal override void OnDestroy()
    {
        foreach (Cell cell in m_cells)
        {
            DestroyImmediate(cell.Mesh);
        }
        m_cells.Clear();
        m_buffers?.Delete();
    }

    internal sealed record Cell(Mesh Mesh, float Nearest, float Farthest, bool Casts, bool Fades)
    {
        /// <summary>The share of its reach over which a cell fades.</summary>
        private const float FadingShare = 0.12f;

        public float Distance { get; set; }

        public float Opacity => Fades ? Math.Min((Farthest - Distance) / (Farthest * FadingShare), 1) : 1;
    }
}
