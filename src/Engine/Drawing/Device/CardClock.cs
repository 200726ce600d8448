using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Asks the card how long it works on a picture. It never waits for the answer: while that is still to come, pictures are not timed.</summary>
public sealed class CardClock(GL gl)
{
    private readonly uint m_query = gl.GenQuery();
    private bool m_isRunning;
    private bool m_isAwaited;

    /// <summary>What the last picture took of which the card has told; zero before the first.</summary>
    public TimeSpan Last { get; private set; }

    public void Begin()
    {
        if (m_isAwaited)
        {
            if (gl.GetQueryObject(m_query, QueryObjectParameterName.ResultAvailable) == 0)
            {
                return;
            }
            gl.GetQueryObject(m_query, QueryObjectParameterName.Result, out ulong nanoseconds);
            Last = TimeSpan.FromMicroseconds(nanoseconds / 1000.0);
        }
        gl.BeginQuery(QueryTarget.TimeElapsed, m_query);
        m_isRunning = true;
    }

    public void End()
    {
        if (m_isRunning)
        {
            gl.EndQuery(QueryTarget.TimeElapsed);
            (m_isRunning, m_isAwaited) = (false, true);
        }
    }
}
