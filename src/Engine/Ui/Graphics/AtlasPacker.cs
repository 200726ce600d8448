namespace Engine;

/// <summary>Finds room for small pictures in an atlas: each lies as high as it can, below those that are there.</summary>
internal sealed class AtlasPacker(int width, int height)
{
    private const int Gap = 1;

    /// <summary>From left to right, how far down the atlas is taken. A gap may reach beyond its edge.</summary>
    private readonly List<(int X, int Width, int Taken)> m_columns = [(0, width + Gap, 0)];

    /// <summary>The upper left corner of a free place, or null when the atlas is full.</summary>
    public (int X, int Y)? Place(int w, int h)
    {
        int best = -1, top = int.MaxValue;
        for (int i = 0; i < m_columns.Count && m_columns[i].X + w <= width; i++)
        {
            int taken = TakenFrom(i, w + Gap);
            if (taken < top)
            {
                (best, top) = (i, taken);
            }
        }
        if (best < 0 || top + h > height)
        {
            return null;
        }
        int x = m_columns[best].X;
        Take(best, w + Gap, top + h + Gap);
        return (x, top);
    }

    /// <summary>How far down something of this width has to lie if it begins with a column.</summary>
    private int TakenFrom(int first, int w)
    {
        int taken = 0, end = m_columns[first].X + w;
        for (int i = first; i < m_columns.Count && m_columns[i].X < end; i++)
        {
            taken = Math.Max(taken, m_columns[i].Taken);
        }
        return taken;
    }

    private void Take(int first, int w, int taken)
    {
        int x = m_columns[first].X, end = x + w, after = first;
        while (after < m_columns.Count && m_columns[after].X + m_columns[after].Width <= end)
        {
            after++;
        }
        if (after < m_columns.Count)
        {
            (int restX, int restWidth, int restTaken) = m_columns[after];
            m_columns[after] = (end, restX + restWidth - end, restTaken);
        }
        m_columns.RemoveRange(first, after - first);
        m_columns.Insert(first, (x, w, taken));
    }
}
