using Corvane.Race.Presentation;

namespace Corvane.Race.Simulation;

/// <summary>Gathers the parts of a racer that its template sets up, so that the others find them in one place.</summary>
public sealed class CharacterSetup : Component
{
    private readonly CharacterAudio m_audio = null!;
    private readonly CharacterAnimationController m_animationController = new();

    public CharacterAudio Audio => m_audio;

    public TeamConfiguration TeamConfiguration { get; } = new();

    public CharacterAnimationController AnimationController => m_animationController;

    public MainTrackMovementController MainTrackMovementController { get; } = new();

    public TrackCollisionController TrackCollision { get; } = new();

    public CharacterDataEncoder DataEncoder { get; } = new();
}
