using Corvane.Localisation;

namespace Corvane.Screens.Seasons;

/// <summary>Lets one trophy fly across for each that becomes prestige, a hundred at most.</summary>
public sealed class TrophyStream : Component
{
    /// <summary>What one flight takes of the time of all.</summary>
    private const float Flight = 0.3f;
    private const float Height = 200;
    private const float Spread = 120;

    private readonly Image m_trophy = null!;
    private readonly int m_maximumNumberOfParticles = 100;
    private Transform[] m_flying = [];

    public void Begin(int converted)
    {
        Array.ForEach(m_flying, static one => Destroy(one.SceneObject));
        m_flying = [.. Enumerable.Range(0, Math.Clamp(converted, 1, m_maximumNumberOfParticles)).Select(_ => Instantiate(m_trophy, Transform).Transform)];
        Show(0);
    }

    /// <param name="share">How much of the time has passed, from 0 to 1.</param>
    public void Show(float share)
    {
        float width = ((RectTransform)Transform).Rect.Width;
        for (int i = 0; i < m_flying.Length; i++)
        {
            float way = (share - ((1 - Flight) * i / m_flying.Length)) / Flight, lane = (i * 0.618f % 1) - 0.5f;
            m_flying[i].SceneObject.SetActive(way is > 0 and < 1);
            m_flying[i].LocalPosition = ReadingDirection.Turn(new Vector3(width * (way - 0.5f), (Height * MathF.Sin(way * MathF.PI)) + (Spread * lane), 0));
        }
    }
}
