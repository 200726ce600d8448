using System.Collections;

namespace Corvane.Screens.Flow;

/// <summary>Keeps the server's copy of something like the one of this device: tells it of each change, and again when that fails.</summary>
/// <param name="post">Tells the server how it is now; the callback says whether it has heard.</param>
public sealed class ServerCopy(Action<Action<bool>> post)
{
    private const int MaxSyncAttempts = 5;

    private readonly WaitForSeconds m_waitAfterFailedAttempt = new(5);
    private Routine? m_routine;

    /// <summary>Begins to tell the server; what was still under way is out of date.</summary>
    public void Update()
    {
        Stop();
        m_routine = RoutineUtils.RunRoutine(Tell());
    }

    public void Stop() => RoutineUtils.StopUtilRoutine(ref m_routine);

    private IEnumerator Tell()
    {
        for (int attempt = 0; attempt < MaxSyncAttempts; attempt++)
        {
            bool? isHeard = null;
            post(answer => isHeard = answer);
            while (isHeard is null)
            {
                yield return null;
            }
            if (isHeard == true)
            {
                yield break;
            }
            yield return m_waitAfterFailedAttempt;
        }
    }
}
