namespace Engine;

/// <summary>Finds room for small pictures in an atlas: in rows, each as high as its first picture.</summary>
internal sealed class AtlasPacker(int width, int height)
{
    private const int Gap = 1;

    private readonly List<(int Y, int Height, int Used)> m_rows = [];

    /// <summary>The upper left corner of a free place, or null when the atlas is full.</summary>
    public (int X, int Y)? Place(int w, int h)
    {
        int best = -1;
        for (int i = 0; i < m_rows.Count; i++)
        {
            bool fits = m_rows[i].Height >= h && m_rows[i].Height <= (h * 3 / 2) + 4 && m_rows[i].Used + w <= width;
            if (fits && (best < 0 || m_rows[i].Height < m_rows[best].Height))
            {
                best = i;
            }
        }
        if (best < 0)
        {
            int below = m_rows.Count == 0 ? 0 : m_rows[^1].Y + m_rows[^1].Height + Gap;
            if (below + h > height || w > width)
            {
                return null;
            }
            m_rows.Add((below, h, 0));
            best = m_rows.Count - 1;
        }
        (int y, int rowHeight, int used) = m_rows[best];
        m_rows[best] = (y, rowHeight, used + w + Gap);
        return (used, y);
    }
}
