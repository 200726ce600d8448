using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>A gate that speeds up whoever drives through it. Gates are hidden until their group is switched on.</summary>
public sealed class SpeedGate : Touchable<SpeedGate>
{
    private readonly float m_cooldownSeconds = 3;
    private readonly SceneObject? m_visualContainer;
    private readonly SceneObject? m_pfxIdle;
    private readonly ParticleSystem? m_pfxTriggered;
    private CollisionCooldown m_collisionCooldown = null!;
    private Collider m_collider = null!;

    public int GroupNumber { get; internal set; }

    /// <summary>Shows the gate and lets it work for the rest of the race.</summary>
    public void Activate()
    {
        RaceScene.Road.AddTrackObject(TrackObjectTypes.SpeedRing, this);
        m_collider.Enabled = true;
        m_visualContainer.OrNull()?.SetActive(true);
        m_pfxIdle.OrNull()?.SetActive(true);
    }

    public void Trigger(Character character)
    {
        if (m_collisionCooldown.TryCollide(character))
        {
            character.TriggerSpeedGate();
            m_pfxTriggered.OrNull()?.Play();
        }
    }

    protected override void Awake()
    {
        m_collisionCooldown = new CollisionCooldown(m_cooldownSeconds);
        m_collider = GetComponent<Collider>()!;
        m_collider.Enabled = false;
        m_visualContainer.OrNull()?.SetActive(false);
    }
}
