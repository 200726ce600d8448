/*
 * Counts the starts and ends of the listed effects, which the parent Character raises, and shows
 * or hides the particles and the object accordingly. OnEffect keeps the count, and Update ends the
 * show when its time runs out.
 */
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Shows something at a racer while one of some effects is on: the particles of this object, and an object of its own.</summary>
public sealed class RacerEffect : Component
{
    private readonly CharacterEffectType[] m_effects = [];
    private readonly SceneObject? m_shown;

    /// <summary>An effect that nobody ends lasts so long.</summary>
    private readonly float m_seconds = 0.8f;
    private Character? m_character;
    private ParticleSystem? m_particles;
    private int m_running;
    private double m_ends;

    protected override void Awake()
    {
        m_character = GetComponentInParent<Character>();
        m_particles = GetComponent<ParticleSystem>();
        m_shown.OrNull()?.SetActive(false);
        if (m_character != null && SceneRenderer.Current is not null)
        {
            m_character.OnEffectTriggered += OnEffect;
        }
    }

    protected override void Update()
    {
        if (m_ends > 0 && Time.Now >= m_ends)
        {
            Show(false);
        }
    }

    private void OnEffect(CharacterEffectType effect, bool play)
    {
        if (!m_effects.Contains(effect))
        {
            return;
        }
        // Two starts and one end leave 1, so the show goes on until the second end. An end without
        // a start stays at 0.
        m_running = Math.Max(0, m_running + (play ? 1 : -1));
        if (play || m_running == 0)
        {
            Show(play);
        }
    }

    private void Show(bool play)
    {
        // Each start sets the time anew; with m_seconds at 0 or less, only ends stop the show.
        m_ends = play && m_seconds > 0 ? Time.Now + m_seconds : 0;
        // Running out of time also clears the count, or the next start would need more than one
        // end.
        m_running = play ? m_running : 0;
        m_shown.OrNull()?.SetActive(play);
        if (play)
        {
            m_particles.OrNull()?.Play();
        }
        else
        {
            m_particles.OrNull()?.Stop();
        }
    }
}
