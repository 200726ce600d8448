using Corvane.Race.Net;

namespace Corvane.Race.Presentation;

/// <summary>Shows beside a racer for a moment what has just happened to it.</summary>
public sealed class EmoteElement : Component
{
    private readonly SceneObject m_bubble = null!;
    private readonly Image m_picture = null!;
    private readonly float m_seconds = 1.6f;

    /// <summary>Whom it belongs to.</summary>
    public SessionPlayer? Player { get; set; }

    public void Show(Sprite? picture)
    {
        m_picture.Sprite = picture;
        StopAllRoutines();
        m_bubble.SetActive(false);
        m_bubble.SetActive(true);
        After(m_seconds, m_bubble, static bubble => bubble.SetActive(false));
    }

    protected override void OnDisable() => m_bubble.SetActive(false);
}
