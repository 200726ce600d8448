using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>What all racers are built on: their place in the session, their controller, and the movement that every frame cuts into short steps.</summary>
public abstract partial class CharacterBase : Component
{
    /// <summary>The longest step of movement.</summary>
    private const float DELTA_TIME_MAX_STEP = 0.025f;

    private CharacterSetup m_setup = null!;
    private SameSpaceObjectAvoidance m_ssoa = null!;

    /// <summary>Event modes that can be put on a racer.</summary>
    public enum Modifier { None, SlipstreamMayhemLeader, TimeTrialParticipant, GrimbotBlastLeader, CollectablesLeader }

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

    public bool IsActiveAndRacing => IsInitialised && RaceScene.Session is { GameState: >= Session.GameStateType.Running };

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

    public CharacterDataEncoder DataEncoder => m_setup.DataEncoder;

    /// <summary>Where the simulation has the racer; the scene follows it.</summary>
    public Vector3 CurrentPosition { get; protected set; }

    public Vector3 PreviousPosition { get; private set; }

    public Quaternion CurrentRotation { get; protected set; } = Quaternion.Identity;

    public Quaternion PreviousRotation { get; private set; } = Quaternion.Identity;

    /// <summary>How the racer was turned when another device, which drives it, last told of it.</summary>
    public Quaternion LastNetworkRotation { get; set; } = Quaternion.Identity;

    /// <summary>Whether the racer was in the air at the start of this frame.</summary>
    public bool WasInAir { get; private set; }

    public bool IsInAir => TrackMovementController.IsJumpingState || TrackMovementController.IsFallingState;

    public abstract float CurrentSpeed { get; }

    public abstract CharacterEmitters Emitters { get; }

    /// <summary>What the racer's template set up.</summary>
    protected CharacterSetup CharacterSetup => m_setup;

    /// <summary>Whether the racer is shown beside others that are at the same place.</summary>
    public abstract bool SSOAEnabled { get; }

    /// <summary>Whether the racer and others push each other aside.</summary>
    public abstract bool SoftCollisionEnabled { get; }

    public abstract void OnCharacterFinished();

    /// <summary>Lets a sound be heard from the racer once.</summary>
    public abstract void ActivateAudio(AudioClip? clip);

    /// <summary>The racer and another one touch, in this frame.</summary>
    public abstract void TouchCharacter();

    public abstract void CollectRing();

    /// <summary>Where the rings burst out that the racer loses.</summary>
    public virtual Transform GetRingExplosionPosition() => Transform;

    /// <summary>Starts or stops an effect of the racer.</summary>
    public abstract void ActivateEffect(CharacterEffectType effect, bool play);

    /// <summary>Lets an effect of the racer throw out nothing for a while.</summary>
    public abstract void EnableCharacterEffectEmissions(CharacterEffectType effect, bool enable);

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
