namespace Corvane.Ui.Kit;

/// <summary>Shows the cells of a sheet in turn, as they are read, like the frames of a small film: on the surface in the world or the picture of the interface beside it.</summary>
public sealed class SpriteSheet : Component
{
    private readonly int m_columns = 1;
    private readonly int m_rows = 1;
    private readonly int m_fps = 10;
    private Graphic? m_picture;
    private Material m_material = null!;
    private int m_shown = -1;

    protected override void Start()
    {
        m_picture = GetComponent<Graphic>();
        m_material = m_picture == null ? GetComponent<Renderer>()!.Material : m_picture.Material = new Material(m_picture.Material.OrNull() ?? new Material());
        m_material.TextureScale = Vector2.One / new Vector2(m_columns, m_rows);
    }

    protected override void Update()
    {
        int frame = (int)(Time.Now * m_fps % (m_columns * m_rows));
        if (frame != m_shown)
        {
            m_shown = frame;

            // the interface counts rows from the top, the world from below
            int row = frame / m_columns;
            m_material.TextureOffset = new Vector2(frame % m_columns, m_picture == null ? m_rows - 1 - row : row) * m_material.TextureScale;
            m_picture.OrNull()?.SetDirty();
        }
    }
}
