using System.Numerics;
using Corvane.Race.Simulation;
using Engine;
using Tarvo.Enums;

/// <summary>Plays the player's part on the keyboard as a person does: sees the road a moment late, and cannot tap faster than fingers can.</summary>
/// <param name="press">What becomes of the keys; they are pressed unless told otherwise.</param>
internal sealed class KeyDriver(DrivingStyle style, Character racer, Action<KeyCode, bool>? press = null)
{
    /// <summary>Seconds from seeing something to steering for it.</summary>
    private const double Reaction = 0.2;

    /// <summary>Seconds by which fingers come too early or too late at most, another time with each key.</summary>
    private const double Unevenness = 0.08;

    /// <summary>Seconds that a key stays as it is at least.</summary>
    private const double ShortestTap = 0.1;

    /// <summary>What is held is fired once in so many frames.</summary>
    private const int TapFrames = 15;

    /// <summary>Seconds in which the driver wants to head where it should: with less it weaves, since it sees everything late.</summary>
    private const float Calm = 0.4f;

    /// <summary>Seconds in which the driver wants to be where it should be.</summary>
    private const float Patience = 0.7f;

    /// <summary>Degrees by which the driver crosses the road at most.</summary>
    private const float MostAcross = 8;

    /// <summary>A drift that charges a boost is held at so many degrees a second at least; who needs less has come to the end of the bend.</summary>
    private const float Drift = 30;

    /// <summary>Who wants no boost lets go of a drift that has charged so much of one.</summary>
    private const float EnoughCharge = 0.6f;

    /// <summary>A road that turns by so many degrees a second is a bend, and below half of it none.</summary>
    private const float Bend = 20;

    /// <summary>What turns by fewer degrees in so many metres is passed without steering, so nobody can miss it.</summary>
    private const float LeastBend = 25, BendLength = 60;

    /// <summary>Metres within which spikes soon find a rival.</summary>
    private const float CloseBy = 8;

    private readonly Action<KeyCode, bool> m_press = press ?? DeviceInput.Key;
    private readonly RoadAhead m_road = new(racer, style.HeedsEvents);
    private readonly Queue<(double Time, float Turn)> m_seen = new();
    private double m_reaction = Reaction;
    private float m_wanted;
    private KeyCode? m_held;
    private double m_changed;
    private bool m_fires;
    private bool m_isInBend;

    /// <summary>Begins somewhere else in each race: all laps have the same bends, and else the last one before the line would always be missed, or never.</summary>
    private int m_bends = Rng.Shared.Range(0, style.MissedBend);

    /// <summary>Looks, decides and moves the fingers, once a frame.</summary>
    public void Drive()
    {
        if (!style.Steers || racer.SessionPlayer is not { FinishedRace: false })
        {
            return;
        }
        CountBends();
        m_seen.Enqueue((Time.Now, WantedTurn()));
        while (m_seen.TryPeek(out (double Time, float Turn) seen) && seen.Time <= Time.Now - m_reaction)
        {
            m_wanted = m_seen.Dequeue().Turn;
        }
        bool sleeps = m_isInBend && style.MissedBend > 0 && m_bends % style.MissedBend == 0;
        Steer(sleeps ? null : KeyFor(m_wanted));
        Fire(!sleeps && !m_fires && Time.FrameNumber % TapFrames == 0 && IsToUse(racer.Params.GetPowerupType()));
    }

    public void LetGo()
    {
        m_changed = 0;
        Steer(null);
        Fire(false);
    }

    private void Fire(bool press)
    {
        if (press != m_fires)
        {
            m_press(KeyCode.Space, press);
            m_fires = press;
        }
    }

    private bool IsToUse(Glimlet held) => held != 0 && (!style.Aims || m_road.LeadsToBoxes || FindsSomebody(held));

    /// <summary>What is aimed needs somebody within reach, and spikes need somebody close by. All else is of use at any time.</summary>
    private bool FindsSomebody(Glimlet powerUp) => powerUp == Glimlet.ProjectileSpikes
        ? RaceCharactersManager.Instance!.Characters.Any(other => other.IsOpponentTo(racer) && Vector3.Distance(other.CurrentPosition, racer.CurrentPosition) < CloseBy)
        : !Aim.IsNeeded(powerUp) || Aim.FindTarget(racer, powerUp) is not null;

    private void CountBends()
    {
        float turn = Math.Abs(m_road.TurnRate(10));
        bool begins = !m_isInBend && turn > Bend && Math.Abs(m_road.Turn(BendLength)) > LeastBend;
        m_bends += begins ? 1 : 0;
        m_isInBend = begins || (m_isInBend && turn > Bend / 2);
    }

    /// <summary>The degrees a second that lead with the road, and across it to where the driver wants to be.</summary>
    private float WantedTurn()
    {
        float speed = Math.Max(racer.CurrentSpeed, 10);
        float across = Math.Clamp(MathF.Atan(m_road.WayToTake() / (speed * Patience)) * 180 / MathF.PI, -MostAcross, MostAcross);
        return m_road.TurnRate(speed * ((float)Reaction + 0.1f)) + (((2 * across) - m_road.Heading()) / Calm);
    }

    private KeyCode? KeyFor(float wanted)
    {
        CharacterParameters handling = racer.Params;
        float now = handling.SteeringAngle;
        if (handling.IsDrifting && now != 0)
        {
            float inward = wanted * Math.Sign(now);
            if (style.Drifts ? handling.IsDriftBoostReady && inward < Drift : handling.DriftBoostCharge > EnoughCharge)
            {
                return null;                                               // ends the drift, and lets go of its boost
            }
            wanted = (style.Drifts && m_road.IsFree ? Math.Max(inward, Drift) : inward) * Math.Sign(now);
        }
        return Math.Abs(wanted) < 4 || (now * Math.Sign(wanted)) >= Math.Abs(wanted) ? null : wanted > 0 ? KeyCode.RightArrow : KeyCode.LeftArrow;
    }

    private void Steer(KeyCode? key)
    {
        if (key == m_held || Time.Now < m_changed + ShortestTap)
        {
            return;
        }
        if (m_held is { } old)
        {
            m_press(old, false);
        }
        if (key is { } next)
        {
            m_press(next, true);
        }
        (m_held, m_changed, m_reaction) = (key, Time.Now, Reaction + (Rng.Shared.Range(-1f, 1f) * Unevenness));
    }
}
