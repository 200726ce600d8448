using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>Plays one of several sounds; none comes again before all others have been heard.</summary>
public sealed class RandomAudio : Component
{
    private readonly AudioClip[] m_clips = [];
    private readonly List<AudioClip> m_grabBag = [];

    public void Action_Play()
    {
        if (m_grabBag.Count == 0)
        {
            m_grabBag.AddRange(m_clips);
        }
        if (m_grabBag.Count > 0)
        {
            int chosen = Random.Shared.Next(m_grabBag.Count);
            UISoundEffectManager.Instance.OrNull()?.PlayAudioClip(m_grabBag[chosen]);
            m_grabBag.RemoveAt(chosen);
        }
    }
}
