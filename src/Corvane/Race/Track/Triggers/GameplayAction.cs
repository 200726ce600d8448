using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>Calls what its scene names when a racer of one role drives through.</summary>
public sealed class GameplayAction : RacerTrigger
{
    private readonly EngineEvent m_gameplayAction = new();
    private readonly CharacterRoles m_role = CharacterRoles.FriendlyDominant;
    private readonly float m_cooldownSeconds = 3;
    private CollisionCooldown m_collisionCooldown = null!;

    public override void Trigger(Character character)
    {
        if (character.SessionPlayer?.Role == m_role && m_collisionCooldown.TryCollide(character))
        {
            m_gameplayAction.Invoke();
        }
    }

    protected override void Awake() => m_collisionCooldown = new CollisionCooldown(m_cooldownSeconds);
}
