using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Without a graphics card, the other cores paint one portion of the picture while this one prepares the next. No more are under way: what is
/// prepared takes memory until it is painted, twenty megabytes for a whole race and more for its shadows.
/// </summary>
internal sealed class Portions(GL gl, bool isSoftware)
{
    private const int Triangles = 10_000;
    private const ulong Second = 1_000_000_000;

    private int m_prepared;
    private nint m_painted;

    /// <summary>Counts what was drawn, and hands it over when it is enough.</summary>
    public void Add(int triangles)
    {
        m_prepared += triangles;
        if (m_prepared > Triangles)
        {
            HandOver();
        }
    }

    /// <summary>Has painted what was drawn so far, after the portion before.</summary>
    public void HandOver()
    {
        m_prepared = 0;
        if (!isSoftware)
        {
            return;
        }
        nint next = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        gl.Flush();
        if (m_painted != 0)
        {
            gl.ClientWaitSync(m_painted, 0u, Second);
            gl.DeleteSync(m_painted);
        }
        m_painted = next;
    }
}
