using Corvane.Meta.Tutorial;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Has the tutorial give advice, once, when the player keeps touching the edge of the road.</summary>
public sealed class CollisionListener : Component
{
    private readonly float m_triggerOnGrindSeconds = 3;
    private readonly int m_triggerOnCollisionCount = 4;
    private readonly string m_ftueStage = "";
    private float m_currentGrindSeconds;
    private int m_currentCollisions;
    private bool m_isGrinding;
    private Character? m_player;

    protected override void Update()
    {
        if (m_player == null && RaceScene.Player is { } player)
        {
            m_player = player;
            player.OnEffectTriggered += OnPlayerEffectTriggered;
        }
        m_currentGrindSeconds += m_isGrinding ? Time.Delta : 0;
        if (m_currentCollisions >= m_triggerOnCollisionCount || m_currentGrindSeconds >= m_triggerOnGrindSeconds)
        {
            FTUEManager.Instance?.SetStage(m_ftueStage);
            Destroy(SceneObject);
        }
    }

    protected override void OnDisable()
    {
        if (m_player.OrNull() is { } player)
        {
            player.OnEffectTriggered -= OnPlayerEffectTriggered;
        }
        (m_player, m_isGrinding) = (null, false);
    }

    private void OnPlayerEffectTriggered(CharacterEffectType type, bool active)
    {
        if (type is CharacterEffectType.CharacterTrackEdgeGrindLeft or CharacterEffectType.CharacterTrackEdgeGrindRight)
        {
            m_currentCollisions += active && !m_isGrinding ? 1 : 0;
            m_isGrinding = active;
        }
    }
}
