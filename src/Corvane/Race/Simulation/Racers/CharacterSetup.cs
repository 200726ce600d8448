using Corvane.Race.Presentation;

namespace Corvane.Race.Simulation;

/// <summary>Gathers the parts of a racer that its template sets up, so that the others find them in one place.</summary>
public sealed class CharacterSetup : Component
{
    private readonly SceneObject? m_renderableSceneObject;
    private readonly List<CharacterMaterialEffectComponent> m_meshMaterialEffects = [];
    private readonly CharacterAudio m_audio = null!;
    private readonly CharacterColors m_colours = new();
    private readonly float m_particleScale = 1;
    private readonly CharacterAnimationController m_animationController = new();
    private readonly CharacterScaler m_characterScaler = new();
    private readonly SceneObject? m_effectSkidMarks;
    private readonly CarPartsPlacer? m_carPartsPlacer;
    private readonly CarPartVisualConfigurer? m_baseVisualConfigurer;
    private readonly TeamConfiguration m_teamConfiguration = new();

    /// <summary>The racer's visible body.</summary>
    public SceneObject? RenderableSceneObject => m_renderableSceneObject;

    public IReadOnlyList<CharacterMaterialEffectComponent> MeshMaterialEffects => m_meshMaterialEffects;

    public CharacterAudio Audio => m_audio;

    public CharacterColors Colours => m_colours;

    /// <summary>How large the racer needs its effects.</summary>
    public float ParticleScale => m_particleScale;

    public CharacterScaler CharacterScaler => m_characterScaler;

    public TeamConfiguration TeamConfiguration => m_teamConfiguration;

    public CharacterAnimationController AnimationController => m_animationController;

    public MainTrackMovementController MainTrackMovementController { get; } = new();

    public TrackCollisionController TrackCollision { get; } = new();

    public CharacterDataEncoder DataEncoder { get; } = new();

    /// <summary>Draws the marks of a slide while it is on.</summary>
    public SceneObject? EffectSkidMarks => m_effectSkidMarks;

    public CarPartsPlacer? CarPartsPlacer => m_carPartsPlacer;

    /// <summary>How the kart's own body looks.</summary>
    public CarPartVisualConfigurer? BaseVisualConfigurer => m_baseVisualConfigurer;

    protected override void Start() => m_meshMaterialEffects.ForEach(effect => effect.Initialise());
}
