/*
 * Poses the seat, head and worn parts of a driver on top of their rest positions. Awake fetches
 * the driver's manner and teaches its gestures to the animator; SetParts has to hand over the
 * model's parts before Show is called. Show reads steering and speed from the animator, smooths
 * them into lean and look, and adds what clips have written into the two postures. Place then
 * relaxes each posture, so Show belongs once in a frame.
 */
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Moves a driver in its seat: it leans into bends, looks where it goes or at who is near, and makes the gestures that its animator plays.</summary>
public sealed class DriverPose : Component
{
    private const float HeadTurn = 26;
    private const float FarthestGlance = 75;
    private const float GlanceSeconds = 1.1f;
    private const float GlanceReach = 11;
    /// <summary>
    /// With a damping of 7, far below the critical 2 * sqrt(90), or about 19, worn things overshoot
    /// and swing back before they settle.
    /// </summary>
    private const float SwingStiffness = 90;
    private const float SwingDamping = 7;

    /// <summary>What only decorates has draws of its own, so that races stay repeatable.</summary>
    private static readonly Rng s_random = new(5);

    private readonly string m_driver = "";
    private readonly Animator m_animator = null!;
    private readonly Posture m_bodyPosture = null!;
    private readonly Posture m_headPosture = null!;
    private readonly List<ModelPart> m_worn = [];
    private DriverManner m_manner = new();
    private ModelPart m_seat;
    private ModelPart m_head;
    /// <summary>
    /// Whoever was nearest when the last glance began, or null if nobody was in reach.
    /// </summary>
    private Character? m_seen;
    private double m_nextGlance;
    private double m_glanceEnds;
    private float m_lean;
    private float m_leanVelocity;
    private float m_look;
    private float m_lookVelocity;
    private Vector2 m_swing;
    private Vector2 m_swingVelocity;

    /// <summary>Takes over the parts of the driver's model: the seat with the body on it, the head, and what it wears.</summary>
    public void SetParts(Character character, ModelPart seat, ModelPart head, IEnumerable<ModelPart> worn)
    {
        // To be called once: a second call would add the handlers and the worn parts again.
        character.OnWeaponTargeted += (_, aims) => Duck(aims);
        // The pattern takes both effects together, so begins applies to either of them and the end
        // of an effect causes no ducking.
        character.OnEffectTriggered += (effect, begins) => Duck(begins && effect is CharacterEffectType.CharacterLightningTrackerLoop or CharacterEffectType.CharacterLightningGhostedTrackerLoop);
        (m_seat, m_head) = (seat, head);
        m_worn.AddRange(worn);
    }

    /// <summary>Shows the driver as it is now; the racer's model calls it when it is near enough to be seen.</summary>
    public void Show(Character character)
    {
        float steer = m_animator.GetFloat(CharacterAnimationController.s_direction), speed = Math.Min(1.3f, m_animator.GetFloat(CharacterAnimationController.s_speed));
        float slide = m_animator.GetFloat(CharacterAnimationController.s_steering) * 90;
        // The lean is full from two thirds of top speed: with a steer of 1 and a Lean of 10, a
        // speed of 0.4 gives 6 degrees.
        m_lean = Maths.SmoothDamp(m_lean, steer * m_manner.Lean * Math.Min(1, speed * 1.5f), ref m_leanVelocity, 0.14f);
        // A glance replaces the look into the bend. Otherwise a steer of 1 and a slide of 18
        // degrees give 26 - 10.8 = 15.2 degrees.
        m_look = Maths.SmoothDamp(m_look, Glance(character) ?? ((steer * HeadTurn) - (slide * 0.6f)), ref m_lookVelocity, 0.11f);
        float bob = MathF.Sin((float)(Time.Now % 60) * (5 + (9 * speed)) * m_manner.Pace) * 0.012f;
        Place(m_seat, m_bodyPosture, new Vector3((speed * 5) - 2, 0, -m_lean), bob);
        Place(m_head, m_headPosture, new Vector3(-speed * 3, m_look, m_lean * 0.7f), bob / 2);
        MoveWorn(steer, speed);
    }

    protected override void Awake()
    {
        // The states must be there before Prepare. Teach throws if the asset lacks this driver or
        // one of its gestures.
        m_manner = Engine.Resources.Load<DriverManners>("driver_manners")!.Teach(m_animator, m_driver);
        m_animator.Prepare();
        // A random first wait keeps drivers from all glancing at the same moment.
        m_nextGlance = Time.Now + s_random.Range(0, m_manner.GlancesEvery);
    }

    private void Duck(bool isInDanger)
    {
        if (isInDanger)
        {
            m_animator.SetTrigger("On_Duck");
        }
    }

    private void Place(in ModelPart part, Posture posture, Vector3 lean, float rise)
    {
        float ardour = m_manner.Ardour;
        part.Transform.LocalRotation = Maths.Euler(lean.X + (posture.Pitch * ardour), lean.Y + posture.Yaw, lean.Z + (posture.Roll * ardour)) * part.Rotation;
        part.Transform.LocalPosition = part.Position + new Vector3(0, rise + (posture.Rise * ardour), 0);
        part.Transform.LocalScale = part.Scale * posture.Scale;
        // Relaxed only after use, so a value set by a clip is shown in full before it fades.
        posture.Relax();
    }

    /// <summary>Now and then the driver looks at whoever is near, unless it has to steer.</summary>
    private float? Glance(Character character)
    {
        if (Time.Now >= m_nextGlance)
        {
            // With GlancesEvery at 4 the next glance comes after 2.4 to 5.6 seconds.
            m_nextGlance = Time.Now + (m_manner.GlancesEvery * s_random.Range(0.6f, 1.4f));
            (m_seen, m_glanceEnds) = (FindNearest(character), Time.Now + GlanceSeconds);
        }
        if (Time.Now > m_glanceEnds || m_seen == null || character.Params.IsDrifting)
        {
            return null;
        }
        // The conjugate turns the direction into the racer's own axes, so 0 degrees is straight
        // ahead; someone level on the left is at -90, which is held at -75.
        Vector3 way = Vector3.Transform(m_seen.CurrentPosition - character.CurrentPosition, Quaternion.Conjugate(character.CurrentRotation));
        return Math.Clamp(MathF.Atan2(way.X, way.Z) / Maths.DegreesToRadians, -FarthestGlance, FarthestGlance);
    }

    /// <summary>On the stage at home there is nobody to look at.</summary>
    private static Character? FindNearest(Character character)
    {
        if (!RaceScene.IsOn)
        {
            return null;
        }
        IReadOnlyList<Character> racers = RaceScene.Racers.Characters;
        (Character? nearest, float least) = (null, GlanceReach * GlanceReach);
        for (int i = 0; i < racers.Count; i++)
        {
            // Squared distances are compared with the squared reach, 121, which spares the roots.
            float distance = Vector3.DistanceSquared(racers[i].CurrentPosition, character.CurrentPosition);
            if (racers[i] != character && distance < least)
            {
                (nearest, least) = (racers[i], distance);
            }
        }
        return nearest;
    }

    private void MoveWorn(float steer, float speed)
    {
        if (m_worn.Count == 0)
        {
            return;
        }
        // Long frames count as a thirtieth of a second, or the spring could overshoot ever
        // further.
        float time = (float)(Time.Now % 60), dt = Math.Min(Time.Delta, 1 / 30f);
        Vector2 target = new Vector2(speed * -9, steer * speed * 16) + (new Vector2(MathF.Sin(time * 17), MathF.Sin(time * 13)) * (speed * 2.5f));
        m_swingVelocity += (((target - m_swing) * SwingStiffness) - (m_swingVelocity * SwingDamping)) * dt;
        m_swing += m_swingVelocity * dt;
        float beat = MathF.Sin(time * (6 + (22 * speed))) * (8 + (10 * speed));
        foreach (ModelPart part in m_worn)
        {
            // A part is on the left if it is mirrored or sits clearly left of the middle; one in
            // the middle counts as right.
            bool isLeft = part.Scale.X < 0 || part.Position.X < -0.1f;
            float side = isLeft ? -1 : 1;
            // For Signals only the part on the inside of the bend rises: a steer of 0.5 turns the
            // right one by 27.5 degrees and leaves the left at 0.
            part.Transform.LocalRotation = m_manner.Wears switch
            {
                WornMotion.Flaps => Maths.Euler(m_swing.X, beat * side, 0),
                WornMotion.Signals => Maths.Euler(0, 0, Math.Max(0, steer * side) * 55 * side),
                _ => Maths.Euler(m_swing.X, 0, m_swing.Y),
            } * part.Rotation;
        }
    }
}
