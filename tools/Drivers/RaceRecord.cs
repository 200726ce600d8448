using System.Numerics;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Engine;
using Tarvo.Enums;

/// <summary>Counts what happens to one racer while it races.</summary>
internal sealed class RaceRecord
{
    private const float Near = 40;

    /// <summary>Whoever is last and so many metres behind the next one has little to hope for.</summary>
    private const float OutOfReach = 100;

    /// <summary>At this speed, in metres a second, those drive on whose race was broken off.</summary>
    private const float UsualSpeed = 52;

    /// <summary>So long after a hit the racer has its speed back, and all who use it have gone by.</summary>
    private const double HitSeconds = 4;

    private readonly Queue<(double Time, int Place)> m_hits = new();
    private readonly Character m_racer;
    private readonly SessionPlayer m_player;
    private int m_frames;
    private int m_scraping;
    private int m_company;
    private int m_left;
    private bool m_isInSlipstream;

    public RaceRecord(Character racer)
    {
        (m_racer, m_player, Driver) = (racer, racer.SessionPlayer!, racer.CharacterID);
        LeadsRivals = racer.IsDominant && racer.IsOpponent;
        racer.OnEffectTriggered += (effect, starts) =>
        {
            Boosts += starts && effect == CharacterEffectType.CharacterDriftBoostTriggered ? 1 : 0;
            Pads += starts && effect == CharacterEffectType.CharacterDashPadding ? 1 : 0;
            if (starts && effect == CharacterEffectType.CharacterWeaponHit)
            {
                Hits++;
                m_hits.Enqueue((Time.Now, RacersAhead()));
            }
            m_isInSlipstream = effect == CharacterEffectType.CharacterSlipstream ? starts : m_isInSlipstream;
            Crashes += starts && effect is CharacterEffectType.ObstacleSmall or CharacterEffectType.ObstacleMedium or CharacterEffectType.ObstacleLarge ? 1 : 0;
        };
    }

    public Characters Driver { get; }

    /// <summary>Trophies hang on who is ahead of this one.</summary>
    public bool LeadsRivals { get; }

    public int Place => m_player.FinalPosition;

    /// <summary>Whether the racer was driven by keys.</summary>
    public bool IsPlayer => m_player.IsFriendlyDominant && !SessionManager.PlayerIsAI;

    public int Boosts { get; private set; }

    public int Pads { get; private set; }

    public int Hits { get; private set; }

    /// <summary>The places that all hits together have cost.</summary>
    public int PlacesLost { get; private set; }

    /// <summary>How often the racer ran into something on the road.</summary>
    public int Crashes { get; private set; }

    /// <summary>The share of the race that the racer scraped along the edge.</summary>
    public double Scraping => m_scraping / Math.Max(1.0, m_frames);

    /// <summary>The share of the race in which somebody was within 40 m.</summary>
    public double Company => m_company / Math.Max(1.0, m_frames);

    /// <summary>The share of the race in which the racer was last, and nobody within reach.</summary>
    public double LeftBehind => m_left / Math.Max(1.0, m_frames);

    /// <summary>Seconds in slipstreams that make the racer faster.</summary>
    public double Slipstream { get; private set; }

    /// <summary>The rings that the player has taken, as quests count them; 0 for others.</summary>
    public int Rings { get; private set; }

    /// <summary>What the player has added to the event of the weekend; 0 for others, and on other days.</summary>
    public int EventScore { get; private set; }

    /// <summary>The time for the whole race, also of a racer that was still on its way when the race ended.</summary>
    public double Seconds { get; private set; }

    /// <summary>The seconds between the racer and the best of the others as its last lap began, above 0 if it was ahead.</summary>
    public double? LeadBeforeLastLap { get; private set; }

    /// <summary>To be called in each frame of the race.</summary>
    public void Look()
    {
        if (m_player.FinishedRace)
        {
            return;
        }
        m_frames++;
        m_scraping += m_racer.Params.IsGrinding ? 1 : 0;
        Slipstream += m_isInSlipstream ? Time.Delta : 0;
        m_company += RaceCharactersManager.Instance!.Participants.Any(other => other != m_racer && Vector3.Distance(other.CurrentPosition, m_racer.CurrentPosition) < Near) ? 1 : 0;
        m_left += RaceCharactersManager.Instance.Participants.All(other => other == m_racer || MetresLeft(other) < MetresLeft(m_racer) - OutOfReach) ? 1 : 0;
        if (m_hits.TryPeek(out (double Time, int Place) hit) && Time.Now > hit.Time + HitSeconds)
        {
            PlacesLost += RacersAhead() - m_hits.Dequeue().Place;
        }
        if (LeadBeforeLastLap is null && MetresLeft(m_racer) < RaceWorldInformation.Instance!.LapLength)
        {
            LeadBeforeLastLap = (RaceCharactersManager.Instance.Participants.Where(other => other != m_racer).Min(MetresLeft) - MetresLeft(m_racer)) / UsualSpeed;
        }
        Session session = SessionManager.CurrentSession!;
        Rings = IsPlayer ? session.CurrentRunData.RingsCollected : 0;
        EventScore = IsPlayer ? SpecialRaceTask.Current?.Count(session) ?? 0 : 0;
        Seconds = ((session.FixedServerTimeMilliseconds - session.StartTimeMilliseconds) / 1000.0)
            + (Math.Max(0, MetresLeft(m_racer)) / UsualSpeed);
    }

    private int RacersAhead() => RaceCharactersManager.Instance!.Participants.Count(other => other != m_racer && MetresLeft(other) < MetresLeft(m_racer));

    private static float MetresLeft(Character racer) => RaceWorldInformation.Instance!.GetCharacterDistanceFromEnd(racer.CharacterSessionIndex);
}
