namespace Corvane.Race.Presentation;

/// <summary>Lets a ring of the interface turn: its sprite holds the pictures of one turn, row by row.</summary>
public sealed class SingleRing : Component
{
    private const int NumFrames = 16;
    private const int NumRows = 2;
    private const int FramesPerRow = NumFrames / NumRows;

    private readonly Image m_image = null!;

    /// <summary>Seconds of a whole turn.</summary>
    private readonly float m_speed = 0.5f;
    private float m_timer;
    private int m_currentFrame = -1;

    /// <summary>Rings that fall together do not turn as one.</summary>
    protected override void Awake()
    {
        m_image.Material = new Material { TextureScale = new Vector2(1f / FramesPerRow, 1f / NumRows) };
        m_timer = Random.Shared.NextSingle() * m_speed;
    }

    protected override void Update()
    {
        m_timer = (m_timer + Time.Delta) % m_speed;
        int frame = (int)(m_timer / m_speed * NumFrames) % NumFrames;
        if (frame != m_currentFrame)
        {
            m_currentFrame = frame;
            m_image.Material!.TextureOffset = new Vector2((float)(frame % FramesPerRow) / FramesPerRow, (float)(frame / FramesPerRow) / NumRows);
            m_image.SetDirty();
        }
    }
}
