using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>What racers get for breaking an obstacle.</summary>
public partial class ObstacleCollision
{
    private readonly bool m_givePowerUpOnDestructionWithCharacter;
    private readonly bool m_givePowerUpOnDestructionWithGlimlet;
    private readonly bool m_giveBoostOnDestructionWithCharacter;
    private readonly bool m_giveBoostOnDestructionWithGlimlet;
    private readonly float m_giveBoostMinimumDistance = 10;
    private readonly float m_boostSpeed;
    private readonly float m_boostDurationSec;
    private readonly CharacterEffectType m_boostEffect = CharacterEffectType.CharacterObstacleBoost;
    private readonly string m_onDestructionScoringStat = "";
    private readonly bool m_teamScoring;

    private void Reward(Character character, bool powerUp, bool boost)
    {
        if (powerUp && character.IsLocal)
        {
            character.CollectPowerup(out _);
        }
        if (boost)
        {
            character.TriggerManualSpeedBoost(m_boostSpeed, m_boostDurationSec, m_boostEffect);
        }
    }

    /// <summary>Whoever shoots from afar gets no boost, unless the distance is negative.</summary>
    private bool IsNearEnoughForBoost(Character owner) => m_giveBoostMinimumDistance < 0 || m_objectLocations.Count == 0
        || Vector3.DistanceSquared(owner.CurrentPosition, m_objectLocations[0].Position) <= m_giveBoostMinimumDistance * m_giveBoostMinimumDistance;

    private void CountForScore(SessionPlayer? player)
    {
        if (m_onDestructionScoringStat.Length == 0 || player is null || RaceScene.Session is not { LocalPlayer: { } local } session)
        {
            return;
        }
        if (player.Index == session.PlayerIndex || (m_teamScoring && player.TeamID == local.TeamID))
        {
            session.CurrentRunData.IncreaseRunStat(1, m_onDestructionScoringStat, session.ScoringKey);
        }
    }
}
