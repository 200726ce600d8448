using System.Numerics;
using Corvane.Race.Simulation;
using Tarvo.Enums;

/// <summary>Counts what happens to the player while it races.</summary>
internal sealed class RaceRecord
{
    private const float Near = 40;

    private readonly Character? m_player;
    private int m_frames;
    private int m_scraping;
    private int m_company;
    private int m_boosts;
    private int m_hits;

    public RaceRecord(Character? player)
    {
        m_player = player;
        if (player is not null)
        {
            player.OnEffectTriggered += (effect, starts) =>
            {
                m_boosts += starts && effect == CharacterEffectType.CharacterDriftBoostTriggered ? 1 : 0;
                m_hits += starts && effect == CharacterEffectType.CharacterWeaponHit ? 1 : 0;
            };
        }
    }

    /// <summary>To be called in each frame of the player's race.</summary>
    public void Look()
    {
        m_frames++;
        m_scraping += m_player!.Params.IsGrinding ? 1 : 0;
        m_company += RaceCharactersManager.Instance!.Characters.Any(racer => racer != m_player && Vector3.Distance(racer.CurrentPosition, m_player.CurrentPosition) < Near) ? 1 : 0;
    }

    public RaceResult Add(RaceResult result) =>
        result with { Boosts = m_boosts, Hits = m_hits, Scraping = m_scraping / Math.Max(1.0, m_frames), Company = m_company / Math.Max(1.0, m_frames) };
}
