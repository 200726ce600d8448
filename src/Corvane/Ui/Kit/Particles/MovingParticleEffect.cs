using System.Collections;
using Corvane.Ui.Framework;

namespace Corvane.Ui.Kit;

/// <summary>A swarm of pictures that burst out of a place, one after the other, and are drawn to another place.</summary>
public sealed class MovingParticleEffect : Component
{
    /// <summary>Copied for each of the swarm.</summary>
    private readonly Image m_particle = null!;

    /// <summary>Which share of the way to the end lies behind a particle, over its age from 0 to 1.</summary>
    private readonly AnimationCurve m_movementCurve = new(new Keyframe(0, 0), new Keyframe(1, 1, 2, 2));
    private readonly float m_defaultDuration = 0.4f;
    private readonly float m_delayBeforeMoving = 0.25f;
    private readonly float m_maxParticleLifetime = 0.55f;
    private readonly int m_maxParticles = 12;

    /// <summary>How often one hears the swarm arrive.</summary>
    private readonly int m_arrivalTicks;

    /// <summary>How far a particle bursts out at most.</summary>
    private readonly float m_spread = 110;
    private readonly List<Image> m_particles = [];
    private readonly List<Vector3> m_bursts = [];

    /// <summary>What each of the swarm shows.</summary>
    public Sprite? Sprite
    {
        get => m_particle.Sprite;
        set => m_particle.Sprite = value;
    }

    /// <summary>Begins anew. Places are in the world; a negative duration or number means the effect's own.</summary>
    /// <param name="receiver">What the swarm flies to: it ends as soon as that is no longer seen, such as when the player goes on to another page, or one comes over it.</param>
    public void Initialize(Vector3 startPosition, Vector3 endPosition, float duration, Action? onComplete, int desiredParticles = -1, Transform? receiver = null)
    {
        int count = desiredParticles < 0 ? m_maxParticles : Math.Min(desiredParticles, m_maxParticles);
        Transform.Position = startPosition;
        SceneObject.SetActive(true);
        StopAllRoutines();
        Prepare(count);
        StartRoutine(Move(Transform.InverseTransformPoint(endPosition), count, duration < 0 ? m_defaultDuration : duration, receiver, onComplete));
    }

    protected override void Awake() => m_particle.SceneObject.SetActive(false);

    private void Prepare(int count)
    {
        while (m_particles.Count < count)
        {
            m_particles.Add(Instantiate(m_particle, Transform));
        }
        m_bursts.Clear();
        foreach (Image particle in m_particles)
        {
            (float sine, float cosine) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
            m_bursts.Add(new Vector3(cosine, sine, 0) * m_spread * (0.4f + (0.6f * Random.Shared.NextSingle())));
            particle.SceneObject.SetActive(false);
        }
    }

    private IEnumerator Move(Vector3 end, int count, float duration, Transform? receiver, Action? onComplete)
    {
        float way = m_delayBeforeMoving + m_maxParticleLifetime, total = duration + way;
        var ticks = new CountingTicks(m_arrivalTicks);
        GuiPage? page = receiver.OrNull()?.GetComponentInParent<GuiPage>();
        for (float time = 0; time < total && (receiver is null or { SceneObject.ActiveInHierarchy: true }) && page is not ({ IsCovered: true } or MenuPage { IsUsable: false, CurrentState: not GuiPage.State.Opening }); time += Time.UnscaledDelta)
        {
            for (int i = 0; i < count; i++)
            {
                Show(i, time - (duration * i / count), end);
            }
            if (m_arrivalTicks > 0 && time > way)
            {
                ticks.Reach((time - way) / duration);
            }
            yield return null;
        }
        m_particles.ForEach(static particle => particle.SceneObject.SetActive(false));
        onComplete?.Invoke();
    }

    private void Show(int index, float age, Vector3 end)
    {
        Image particle = m_particles[index];
        particle.SceneObject.SetActive(age >= 0 && age < m_delayBeforeMoving + m_maxParticleLifetime);
        float burst = EaseUtilities.OutCubic(Maths.Clamp01(age / Math.Max(m_delayBeforeMoving, 0.001f)));
        float drawn = m_movementCurve.Evaluate(Maths.Clamp01((age - m_delayBeforeMoving) / m_maxParticleLifetime) * m_movementCurve.LastTime);
        particle.Transform.LocalPosition = Vector3.Lerp(m_bursts[index] * burst, end, drawn);
        particle.Transform.LocalScale = new Vector3(burst * float.Lerp(1, 0.7f, drawn));
    }
}
