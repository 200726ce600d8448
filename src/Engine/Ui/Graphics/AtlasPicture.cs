using SkiaSharp;

namespace Engine;

/// <summary>
/// A picture for an atlas that another thread paints meanwhile. Once the atlas has taken it, it serves for the next one: pictures are also asked for in the
/// middle of a race.
/// </summary>
internal sealed class AtlasPicture : IThreadPoolWorkItem
{
    private static readonly Stack<AtlasPicture> s_free = [];

    private readonly ManualResetEventSlim m_isMade = new();
    private readonly Lock m_change = new();
    private IPainter m_painter = null!;
    private (int Width, int Height) m_size;
    private SKBitmap? m_picture;
    private Exception? m_failure;
    private bool m_isUnwanted;

    /// <summary>Has a picture painted from now on.</summary>
    public static AtlasPicture Begin(IPainter painter, int width, int height)
    {
        AtlasPicture picture = s_free.TryPop(out AtlasPicture? free) ? free : new AtlasPicture();
        picture.m_isMade.Reset();
        (picture.m_painter, picture.m_size, picture.m_failure) = (painter, (width, height), null);
        ThreadPool.UnsafeQueueUserWorkItem(picture, preferLocal: false);
        return picture;
    }

    /// <summary>Waits for the picture, which is the caller's then.</summary>
    public SKBitmap Take()
    {
        m_isMade.Wait();
        (SKBitmap? picture, Exception? failure, m_picture) = (m_picture, m_failure, null);
        s_free.Push(this);
        return picture ?? throw new InvalidOperationException("A picture could not be painted", failure);
    }

    /// <summary>Nobody will take the picture.</summary>
    public void Abandon()
    {
        lock (m_change)
        {
            m_isUnwanted = true;
            m_picture?.Dispose();
        }
    }

    void IThreadPoolWorkItem.Execute()
    {
        try
        {
            SKBitmap picture = m_painter.Paint(m_size.Width, m_size.Height);
            lock (m_change)
            {
                m_picture = picture;
                if (m_isUnwanted)
                {
                    picture.Dispose();
                }
            }
        }
        catch (Exception failure)
        {
            m_failure = failure;
        }
        m_isMade.Set();
    }
}
