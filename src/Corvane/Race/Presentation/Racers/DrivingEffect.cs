using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Lets the particles of this object flow, its light shine and its trail grow while the racer drives in a certain way.</summary>
public sealed class DrivingEffect : Component
{
    private readonly Way m_way;
    private readonly TrackSurfaceTypes[] m_surfaces = [];
    private Character? m_character;
    private ParticleSystem? m_particles;
    private Glow? m_glow;
    private TrailRenderer? m_trail;

    public enum Way
    {
        /// <summary>Sliding, with a boost not earned yet.</summary>
        Drifting,

        /// <summary>Sliding, with a boost to come.</summary>
        BoostReady,

        /// <summary>Sliding in either way.</summary>
        Sliding,

        /// <summary>Quick on one of the surfaces.</summary>
        OnSurface,

        /// <summary>Along the road's edge.</summary>
        Grinding,

        /// <summary>Hurt, until the racer is quick again.</summary>
        Damaged,
    }

    protected override void Awake()
    {
        m_character = GetComponentInParent<Character>();
        m_particles = GetComponent<ParticleSystem>();
        m_glow = GetComponent<Glow>();
        m_trail = GetComponent<TrailRenderer>();
    }

    protected override void LateUpdate()
    {
        if (m_character is not { IsInitialised: true } character)
        {
            return;
        }
        bool flows = !character.IsInAir && character.CurrentSpeed > 5 && IsSo(character);
        if (m_glow != null)
        {
            m_glow.Enabled = flows;
        }
        if (m_trail != null)
        {
            m_trail.Emitting = flows;
        }
        if (m_particles != null && m_particles.IsPlaying != flows)
        {
            Flow(m_particles, flows);
        }
    }

    private static void Flow(ParticleSystem particles, bool flows)
    {
        if (flows)
        {
            particles.Play();
        }
        else
        {
            particles.Stop();
        }
    }

    private bool IsSo(Character character) => m_way switch
    {
        Way.Drifting => character.Params.IsDrifting && !character.Params.IsDriftBoostReady,
        Way.BoostReady => character.Params.IsDrifting && character.Params.IsDriftBoostReady,
        Way.Sliding => character.Params.IsDrifting,
        Way.Grinding => character.Params.IsGrinding,
        Way.Damaged => character.Params.DamageModifierActive,
        _ => character.CurrentSpeed > 20 && m_surfaces.Contains(character.TrackMovementController.GetTrackSurfaceType()),
    };
}
