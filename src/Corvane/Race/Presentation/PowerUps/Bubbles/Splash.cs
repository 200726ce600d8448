namespace Corvane.Race.Presentation;

/// <summary>Lets its children fly apart and shrink, once.</summary>
public sealed class Splash : Component
{
    private readonly float m_seconds = 0.4f;
    private readonly float m_distance = 150;
    private float m_time;

    public bool IsPlaying => SceneObject.ActiveSelf;

    public void Play()
    {
        m_time = 0;
        SceneObject.SetActive(true);
        Place(0);
    }

    public void Stop() => SceneObject.SetActive(false);

    protected override void Update()
    {
        m_time += Time.Delta;
        if (m_time >= m_seconds)
        {
            Stop();
        }
        else
        {
            Place(m_time / m_seconds);
        }
    }

    private void Place(float share)
    {
        for (int i = 0; i < Transform.Children.Count; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * 2 * MathF.PI / Transform.Children.Count);
            var drop = (RectTransform)Transform.GetChild(i);
            drop.AnchoredPosition = new Vector2(sin, cos) * (m_distance * EaseUtilities.OutQuartic(share));
            drop.LocalScale = new Vector3(1 - share);
        }
    }
}
