using Corvane.Race.Simulation;
using Corvane.Ui.Kit;

namespace Corvane.Race.Track;

/// <summary>Lets one of the enemy's machines step along as it moves, and threaten the player who comes near.</summary>
public sealed class Enemy : Component
{
    private readonly EnemyAnimationController m_animationController = new();
    private readonly TransformOscillatorWithPause m_oscillator = null!;
    private readonly float m_aggroDistance = 50;
    private readonly SystemRef<RaceCharactersManager> m_raceCharactersManagerRef = ProcessManager.GetSystemRef<RaceCharactersManager>();
    private readonly List<MeshRenderer> m_renderers = [];

    protected override void Start() => GetComponentsInChildren(true, m_renderers);

    protected override void Update()
    {
        if (!m_renderers.Exists(static renderer => renderer.IsVisible))
        {
            return;
        }
        if (m_oscillator.Direction.X != 0)
        {
            PlayMoveAnimation(m_oscillator.Direction);
        }
        else if (m_raceCharactersManagerRef.Get().OrNull()?.Player is { } player)
        {
            bool isNear = Vector3.DistanceSquared(player.CurrentPosition, Transform.Position) < m_aggroDistance * m_aggroDistance;
            if (isNear)
            {
                m_animationController.TriggerAttack();
            }
            else
            {
                m_animationController.TriggerIdle();
            }
        }
    }

    private void PlayMoveAnimation(Vector3 direction)
    {
        if (direction.X > 0)
        {
            m_animationController.TriggerMoveLeft();
        }
        else
        {
            m_animationController.TriggerMoveRight();
        }
    }
}
