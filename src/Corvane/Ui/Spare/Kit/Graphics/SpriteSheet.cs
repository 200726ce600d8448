namespace Corvane.Ui.Kit;

/// <summary>Shows the pictures of a series in turn, such as the frames of a small film.</summary>
public sealed class SpriteSheet : Component
{
    private readonly Sprite[] m_frames = [];
    private readonly int m_fps = 10;
    private int m_shown = -1;

    protected override void Update()
    {
        int frame = m_frames.Length == 0 ? -1 : (int)(Time.Now * m_fps % m_frames.Length);
        if (frame != m_shown && GetComponent<Image>() is { } image)
        {
            image.Sprite = m_frames[m_shown = frame];
        }
    }
}
