using Corvane.Data;
using Corvane.Data.Drivers;
using Corvane.Meta;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation.Abilities;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>What all racers are built on: their place in the session, their controller, and the movement that every frame cuts into short steps.</summary>
public abstract class CharacterBase : Component
{
    /// <summary>The longest step of movement.</summary>
    private const float DELTA_TIME_MAX_STEP = 0.025f;

    private readonly List<MeshRenderer> m_playerMeshs = [];
    private readonly List<CarPartInstance> m_spawnedCarParts = [];
    private Dictionary<CarPartType, Dictionary<string, SceneObject?>> m_carPartTemplates = [];
    private TrackSurfaceTypes m_currentTrackSurfaceType;
    private CharacterSetup m_setup = null!;
    private VisibleFlag m_visibilityFlags;
    private SameSpaceObjectAvoidance m_ssoa = null!;

    /// <summary>Event modes that can be put on a racer.</summary>
    public enum Modifier { None, SlipstreamMayhemLeader, TimeTrialParticipant, GrimbotBlastLeader, CollectablesLeader }

    /// <summary>Reasons to hide a racer.</summary>
    [Flags]
    public enum VisibleFlag { Intro = 2, Powerup = 4, Invincibility = 8, Outro = 16 }

    /// <summary>The racer's place among the session's players; -1 before it has one.</summary>
    public int CharacterSessionIndex { get; private set; } = -1;

    public SessionPlayer? SessionPlayer => SessionManager.CurrentSession?.GetPlayer(CharacterSessionIndex);

    public Characters CharacterID => SessionPlayer?.CharacterId ?? 0;

    /// <summary>Whether this device simulates the racer, computer drivers included.</summary>
    public bool IsLocal => SessionPlayer?.IsLocal == true;

    public bool IsAI => SessionPlayer?.IsAI == true;

    public bool IsFriendly => SessionPlayer?.IsFriendly == true;

    /// <summary>Whether this is the player's own racer.</summary>
    public bool IsFriendlyDominant => SessionPlayer?.IsFriendlyDominant == true;

    public bool IsOpponentDominant => SessionPlayer?.IsOpponentDominant == true;

    public bool IsNeutral => SessionPlayer?.IsNeutral == true;

    public bool IsOpponent => !IsFriendly && !IsNeutral;

    /// <summary>Whether the racer leads its team.</summary>
    public bool IsDominant => IsFriendlyDominant || IsOpponentDominant;

    public bool IsFriendlyTo(CharacterBase? other) => other.OrNull()?.SessionPlayer is { } player && player.TeamID == SessionPlayer?.TeamID;

    /// <summary>Whether the racers are of different teams, and neither is neutral.</summary>
    public bool IsOpponentTo(CharacterBase? other) => other.OrNull()?.SessionPlayer is { IsNeutral: false } player && !IsNeutral && player.TeamID != SessionPlayer?.TeamID;

    public bool IsActiveAndRacing => IsInitialised && SessionManager.CurrentSession is { GameState: >= Session.GameStateType.Running };

    public bool IsInitialised { get; protected set; }

    /// <summary>How well the racer goes with its team-mates, and by which synergy team.</summary>
    public CharactersManager.SynergyLevel SynergyLevel { get; protected set; }

    public SynergyTeam SynergyTeam { get; protected set; }

    public bool IsFinished { get; protected set; }

    /// <summary>Whether the racer's controller may take input.</summary>
    public bool EnableInput { get; set; }

    public ControllerCharacter Controller { get; private set; } = null!;

    /// <summary>Does to the racer what the race server reports, or null.</summary>
    public Controller? ControllerFeedback { get; private set; }

    public MainTrackMovementController TrackMovementController => m_setup.MainTrackMovementController;

    public TrackCollisionController TrackCollision => m_setup.TrackCollision;

    public CharacterAnimationController AnimationController => m_setup.AnimationController;

    public CharacterScaler CharacterScaler => m_setup.CharacterScaler;

    /// <summary>How the kart's own body looks, or null.</summary>
    public CarPartVisualConfigurer? BaseVisualConfigurer => m_setup.BaseVisualConfigurer;

    public CharacterDataEncoder DataEncoder => m_setup.DataEncoder;

    /// <summary>Where the simulation has the racer; the scene follows it.</summary>
    public Vector3 CurrentPosition { get; protected set; }

    public Vector3 PreviousPosition { get; private set; }

    public Quaternion CurrentRotation { get; protected set; } = Quaternion.Identity;

    public Quaternion PreviousRotation { get; private set; } = Quaternion.Identity;

    /// <summary>Whether the racer was in the air at the start of this frame.</summary>
    public bool WasInAir { get; private set; }

    public bool IsInAir => TrackMovementController.IsJumpingState || TrackMovementController.IsFallingState;

    public bool IsVisible => m_visibilityFlags == 0;

    /// <summary>The parts that were put on the racer's kart.</summary>
    public IReadOnlyList<CarPartInstance> SpawnedCarParts => m_spawnedCarParts;

    public abstract float CurrentSpeed { get; }

    public abstract CharacterEmitters Emitters { get; }

    /// <summary>What the racer's template set up.</summary>
    protected CharacterSetup CharacterSetup => m_setup;

    /// <summary>Whether the racer is shown beside others that are at the same place.</summary>
    public abstract bool SSOAEnabled { get; }

    /// <summary>Whether the racer and others push each other aside.</summary>
    public abstract bool SoftCollisionEnabled { get; }

    public abstract void OnCharacterFinished();

    /// <summary>The racer and another one touch, in this frame.</summary>
    public abstract void TouchCharacter();

    public abstract void CollectRing();

    /// <summary>Starts or stops an effect of the racer.</summary>
    public abstract void ActivateEffect(CharacterEffectType effect, bool play);

    /// <summary>Lets an effect of the racer throw out nothing for a while.</summary>
    public abstract void EnableCharacterEffectEmissions(CharacterEffectType effect, bool enable);

    /// <summary>The template that was loaded for a part of the kart, or null.</summary>
    public SceneObject? GetCarPartTemplate(CarPartType type, string? variant) => m_carPartTemplates.GetValueOrDefault(type)?.GetValueOrDefault(variant ?? "");

    /// <summary>Whether the kart has parts and all of them are golden.</summary>
    public bool AreAllCarPartsGold() => m_spawnedCarParts.Count > 0 && m_spawnedCarParts.TrueForAll(part => CarPartDefinition.Get(part.CarPart)?.IsGold == true);

    /// <summary>Dresses the racer as an effect wants it, or as it was.</summary>
    public void SetMaterialEffect(CharacterMaterialEffectComponent.Type type, bool active)
    {
        foreach (CharacterMaterialEffectComponent effect in m_setup.MeshMaterialEffects)
        {
            if (effect.Effect == type)
            {
                SetMaterialEffect(effect, active);
                return;
            }
        }
    }

    /// <summary>
    /// Moves something that this racer's magnet draws in: from its place to a circle around the racer, then inwards, shrinking.
    /// </summary>
    public void UpdateMagnetToCharacter(ref Vector3 position, ref float scale, float moveProgress, float circleProgress, float upOffset, float circleRadius, float circleArcAngle, Vector3 start)
    {
        Vector3 up = Vector3.Transform(Vector3.UnitY, CurrentRotation), centre = CurrentPosition + (up * upOffset);
        Quaternion way = circleProgress > 0
            ? Maths.AngleAxis(circleProgress * circleArcAngle, Vector3.UnitY) * Maths.LookRotation(start - centre, Vector3.UnitY)
            : Maths.LookRotation(position - centre, up);
        Vector3 target = centre + (Vector3.Transform(Vector3.UnitZ, way) * (1 - circleProgress) * circleRadius);
        if (moveProgress < 1)
        {
            position = Vector3.Lerp(start, target, Maths.Clamp01(moveProgress));
        }
        else
        {
            (position, scale) = (target, 1 - circleProgress);
        }
    }

    /// <summary>Gives the racer its place in the session, its controllers, the racers that it keeps clear of, and what its kart can be made of.</summary>
    public void Setup(
        int sessionIndex, ControllerCharacter controller, Controller? feedback, IReadOnlyList<CharacterBase> allCharacters, Dictionary<CarPartType, Dictionary<string, SceneObject?>> carPartTemplates)
    {
        (CharacterSessionIndex, Controller, ControllerFeedback, m_carPartTemplates) = (sessionIndex, controller, feedback, carPartTemplates);
        m_ssoa = new SameSpaceObjectAvoidance(this, allCharacters);
    }

    /// <summary>Shows the racer beside those that come before it in the list and are at the same place.</summary>
    public void UpdateSameSpaceObjectAvoidanceTM(int index) => m_ssoa.Update(index);

    public void SetTransform(Vector3 position, Quaternion rotation) => (CurrentPosition, CurrentRotation) = (position, rotation);

    public bool IsVisibleSet(VisibleFlag flag) => (m_visibilityFlags & flag) == flag;

    /// <summary>Hides the racer for a reason, or takes the reason back. It shows when none is left.</summary>
    public void SetVisible(bool visible, VisibleFlag flag)
    {
        bool wasVisible = IsVisible;
        m_visibilityFlags = visible ? m_visibilityFlags & ~flag : m_visibilityFlags | flag;
        if (wasVisible != IsVisible)
        {
            m_playerMeshs.Clear();
            SceneObject.GetComponentsInChildren(true, m_playerMeshs);
            m_playerMeshs.ForEach(mesh => mesh.Enabled = !wasVisible);
        }
    }

    protected override void Awake() => m_setup = GetComponent<CharacterSetup>()!;

    protected void CacheTransform() => (PreviousPosition, PreviousRotation) = (CurrentPosition, CurrentRotation);

    /// <summary>Moves the racer through one frame in short steps.</summary>
    protected void UpdateMovement()
    {
        float remaining = Time.Delta;
        WasInAir = IsInAir;
        do
        {
            float step = Math.Min(remaining, DELTA_TIME_MAX_STEP);
            Controller.UpdateTarget(CurrentPosition, CurrentRotation, TrackMovementController, step);
            TrackMovementController.Update(step);
            (Vector3 position, Quaternion rotation) = (CurrentPosition, CurrentRotation);
            if (Controller.UpdatePosition(ref position, ref rotation, TrackMovementController, step))
            {
                SetTransform(position, rotation);
            }
            remaining -= DELTA_TIME_MAX_STEP;
        }
        while (remaining > 0);
        UpdateWorldPosition();
        UpdateTrackSurfaceEffect();
    }

    /// <summary>Puts the parts on the kart for which templates were loaded, and lets the kart look as befits its driver.</summary>
    protected void SpawnCarParts(Character self)
    {
        if (m_setup.CarPartsPlacer != null && m_carPartTemplates.Count > 0)
        {
            m_spawnedCarParts.AddRange(m_setup.CarPartsPlacer.Initialise(this));
            m_spawnedCarParts.ForEach(part => part.Initialise(self));
        }
        m_setup.BaseVisualConfigurer.OrNull()?.Initialise(self);
    }

    private void SetMaterialEffect(CharacterMaterialEffectComponent effect, bool active)
    {
        foreach (CharacterMaterialEffectComponent.MeshMaterial mesh in effect.Materials)
        {
            if (mesh.IsValid)
            {
                mesh.Renderer!.SharedMaterial = active ? mesh.MaterialSwap : mesh.MaterialBase;
            }
        }
        foreach (CarPartInstance part in m_spawnedCarParts)
        {
            if (active)
            {
                part.OverrideVariant(effect.CarPartVariant);
            }
            else
            {
                part.ResetVariant();
            }
        }
        if (active)
        {
            m_setup.BaseVisualConfigurer.OrNull()?.SetVariant(effect.CarPartVariant);
        }
        else
        {
            m_setup.BaseVisualConfigurer.OrNull()?.ResetVariant();
        }
    }

    /// <summary>The road under the wheels is seen and heard, but not while the racer stands or is in the air.</summary>
    private void UpdateTrackSurfaceEffect()
    {
        TrackSurfaceTypes surface = CurrentSpeed > 0 ? TrackMovementController.GetTrackSurfaceType() : 0;
        CharacterEffectType effect = TrackManager.GetSurfaceEffect(m_currentTrackSurfaceType);
        if (surface != m_currentTrackSurfaceType)
        {
            CharacterEffectType next = TrackManager.GetSurfaceEffect(surface);
            if (next != effect)
            {
                ActivateEffect(effect, play: false);
                ActivateEffect(next, play: true);
            }
            (m_currentTrackSurfaceType, effect) = (surface, next);
        }
        if (IsInAir != WasInAir)
        {
            EnableCharacterEffectEmissions(effect, !IsInAir);
        }
    }

    /// <summary>Shows the racer where it is, or beside others that are there too.</summary>
    protected void UpdateWorldPosition()
    {
        (Vector3 position, Quaternion rotation, Vector3 offset) = (CurrentPosition, CurrentRotation, m_ssoa.Offset);
        if (offset.LengthSquared() > float.Epsilon)
        {
            position += offset;
            TrackMovementController.UpdateVehicleOnSpline(ref position, ref rotation, lookBack: true);
            if (TrackMovementController.InOrPendingFallingState)
            {
                position.Y = CurrentPosition.Y + offset.Y;
            }
        }
        Transform.SetPositionAndRotation(position, rotation);
    }
}
