/*
 * An endless routine writes one frame after the other in real time; each enabling begins again
 * with the first.
 */
using System.Collections;

namespace Corvane.Ui.Kit;

/// <summary>Steps through several texts, such as the dots of something that loads.</summary>
public sealed class TextFrameAnimator : Component
{
    private readonly Text m_text = null!;
    private readonly float m_timeBetweenElipsisSeconds = 0.5f;
    private readonly string[] m_textAnimFrames = ["", ".", "..", "..."];

    protected override void OnEnable() => StartRoutine(Step());

    protected override void OnDisable() => StopAllRoutines();

    private IEnumerator Step()
    {
        var wait = new WaitForRealSeconds(m_timeBetweenElipsisSeconds);
        // The remainder leads from the last frame back to 0, as in 0, 1, 2, 3, 0; at least one
        // frame is needed.
        for (int frame = 0; ; frame = (frame + 1) % m_textAnimFrames.Length)
        {
            m_text.Content = m_textAnimFrames[frame];
            yield return wait;
        }
    }
}
