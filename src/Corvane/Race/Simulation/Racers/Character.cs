using System.Collections;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Race.Track;
using Corvane.Ui.Feedback;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>A racer: its way through a frame, the boosts and hits it takes, and the effects it shows.</summary>
[ExecutionOrder(FrameOrder.Racers)]
public partial class Character : CharacterBase
{
    /// <summary>Racers that touch again within this time are still at it.</summary>
    private const float CollisionEffectSeconds = 0.5f;

    private readonly CastHit[] m_physicsHitResults = new CastHit[16];
    private readonly CharacterEffect[] m_effectOverrides = [];
    private ClientDataApi.RaceData m_race = new();
    private bool m_movementEnabled = true;
    private CharacterEmitters m_emitters = null!;
    private float m_collisionTimer;

    /// <summary>Comes when the racer passes another one, with that one's session index.</summary>
    public FastAction<int>? OnOvertakeCharacterIndex { get; set; }

    /// <summary>Comes when an effect of the racer starts or stops.</summary>
    public FastAction<CharacterEffectType, bool>? OnEffectTriggered { get; set; }

    public CharacterParameters Params { get; } = new();

    public TeamConfiguration TeamConfiguration => CharacterSetup.TeamConfiguration;

    public CharacterAudio Audio => CharacterSetup.Audio;

    public override CharacterEmitters Emitters => m_emitters;

    /// <summary>The event modes that the racer takes part in.</summary>
    public IReadOnlyList<Modifier> Modifiers { get; private set; } = [];

    public override float CurrentSpeed => Params.CurrentSpeed;

    public override bool SSOAEnabled => TrackCollision.CollisionType == RaceCollisionType.SSOA && !Params.Ghosted;

    public override bool SoftCollisionEnabled => TrackCollision.CollisionType == RaceCollisionType.SoftCollision && !Params.Ghosted;

    /// <summary>Seconds since the racer last scraped along the road's edge.</summary>
    public float TimeSinceLastEdgeGrind { get; private set; }

    /// <summary>How calm the camera may be after a scrape along the edge, from 1 right after it to 0.</summary>
    public float GetImpactSmoothFraction() => 1 - Maths.Clamp01(TimeSinceLastEdgeGrind / CharacterDefaultParameters.Instance!.CameraSmoothEdgeTimeMax);

    /// <summary>Completes the racer and puts it on the grid.</summary>
    public virtual void Initialise(CharactersManager.SynergyLevel synergyLevel, SynergyTeam synergyTeam, IReadOnlyList<Modifier> modifiers, RaceCollisionType collisionType)
    {
        (SynergyLevel, SynergyTeam, Modifiers) = (synergyLevel, synergyTeam, modifiers);
        Session session = RaceScene.Session;
        SessionPlayer player = SessionPlayer!;
        StartPoint start = RaceScene.Track.GetStartPoint(player.TeamID, player.IndexInTeam, session.RaceMode);
        SetTransform(start.Transform.Position, start.Transform.Rotation);
        UpdateWorldPosition();
        SpawnCarParts(this);
        m_race = Data.GameDefinitionsLoader.RaceSettings.Settings;
        Params.Initialise(this, session.HostTier);
        TrackCollision.Initialise(this, collisionType);
        TrackMovementController.Initialise(this);
        TrackMovementController.SnapToTrack(CurrentPosition, CurrentRotation);
        CharacterScaler.Initialise();
        AnimationController.Initialise(this, previewMode: false);
        Audio.Initialise(this);
        Emitters.AddPartOverrides(SpawnedCarParts);
        Emitters.Initialise(this, CharacterSetup.Colours, CharacterSetup.ParticleScale);
        Array.ForEach(m_effectOverrides, effect => CharacterEffectController.Instance.OrNull()?.RegisterCharacterEffectOverride(this, effect));
        OnEffectTriggered += OnEffect;
        Controller.Initialise(this);
        ControllerFeedback.OrNull()?.Initialise(this);
        TeamConfiguration.SetTeam(this);
        AddProfileBehaviours();
        StartModifierEvents();
        QXEventDispatch.RegisterInterest(EventNames.OnEnterRunning, this);
        QXEventDispatch.RegisterInterest(EventNames.EndRunning, this, QXEventDispatch.Priority.Lowest);
        QXEventDispatch.RegisterInterest(EventNames.OnRacerFinishedRace, this);
        (EnableInput, IsInitialised) = (true, true);
    }

    /// <summary>How much faster the racer goes so that its team does not fall behind for good.</summary>
    protected virtual float TeamRubberbanding => 0;

    public float GetSteeringAngle() => Controller.SteeringAngle;

    /// <summary>What the controller asks for, from -1 to 1.</summary>
    public float GetNormalisedSteering() => Math.Clamp(GetSteeringAngle() / Params.SteeringMaxAngle, -1, 1);

    /// <summary>Shows or hides what tells the racer's team.</summary>
    public void SetIndicatorVisible(bool visible) => TeamConfiguration.SetHighlightActive(visible);

    /// <summary>Lets the racer move, or stand still; whoever is just gone for being invincible is there then.</summary>
    public void EnableMovement(bool enable)
    {
        m_movementEnabled = enable;
        if (!enable)
        {
            SetVisible(true, VisibleFlag.Invincibility);
        }
    }

    /// <summary>Lets the handling follow the steering; the movement calls it in each step.</summary>
    public void SetCarTurn(float turnAngle, float deltaTime)
    {
        float steer = Params.UpdateSteering(turnAngle, deltaTime, IsFriendlyDominant);
        Params.UpdateOversteeringAngle(steer, deltaTime);
        AnimationController.SetSteering(Params.OversteeringAngle / 90);
        AnimationController.SetDirection(GetNormalisedSteering());
        AnimationController.SetDrift(Params.IsDrifting, Params.IsDriftBoostReady, Params.IsDriftBoosting);
        if (!PowerupBoostComponent.SplineInfluenceActive)
        {
            Audio.UpdateDriftState(Params.IsDrifting, Params.IsDriftBoostReady, Params.IsDriftBoosting);
        }
        ActivateEffectSkidMarks(Params.CanEnterDrifting && !IsInAir);
    }

    public void TriggerLandFromJump()
    {
        ActivateEffect(CharacterEffectType.CharacterLandFromJump, true);
        AnimationController.TriggerLandFromJump();
    }

    public void TriggerLandFromFall()
    {
        ActivateEffect(CharacterEffectType.CharacterLandFromFall, true);
        AnimationController.TriggerLandFromFall();
    }

    /// <summary>Puts the racer onto a place of the track at once.</summary>
    public void SnapToTrack(in MainTrackMovementController.PieceSpline place, Quaternion rotation)
    {
        TrackMovementController.SetPieceSpline(place);
        TrackMovementController.GetTransform(out Vector3 position, out _);
        SetTransform(position, rotation);
    }

    public void EdgeGrind() => TimeSinceLastEdgeGrind = 0;

    public bool HasModifier(Modifier modifier) => Modifiers.Contains(modifier);

    /// <summary>Lets the driver say something to the player.</summary>
    public void SendFeedbackMessage(Strings description) => FeedbackMessageDispatcher.GenerateCharacterFeedbackMessage(CharacterID, SessionPlayer!.TeamID, StringTable.GetString(description));

    public void HasOvertakenCharacterIndex(int index) => OnOvertakeCharacterIndex.Invoke(index);

    /// <summary>The source on which effects of a kind sound.</summary>
    public AudioSource GetEffectAudioSource(CharacterEffect.AudioPoolType pool) => Audio.GetEffectAudioSource(pool);

    public override void ActivateEffect(CharacterEffectType effect, bool play)
    {
        if (effect != CharacterEffect.EffectNone)
        {
            OnEffectTriggered.Invoke(effect, play);
        }
    }

    public override void EnableCharacterEffectEmissions(CharacterEffectType effect, bool enable) => CharacterEmitters.EnableCharacterEffectEmissions(this, effect, enable);

    /// <summary>Starts an effect and stops it after so many seconds.</summary>
    public void ShowEffectFor(float seconds, CharacterEffectType effect)
    {
        ActivateEffect(effect, true);
        After(seconds, (this, effect), static stopped => stopped.Item1.ActivateEffect(stopped.effect, false));
    }

    public override void OnCharacterFinished()
    {
        Emitters.TriggerRaceFinished();
        ClearPowerup(instant: true, steal: false);
        IsFinished = true;
    }

    public override void ActivateAudio(AudioClip? clip)
    {
        if (clip != null)
        {
            Audio.GetAudioSource(isLooped: false, isTrackSurface: false).PlayOneShot(clip);
        }
    }

    public override void TouchCharacter()
    {
        if (m_collisionTimer <= 0)
        {
            ActivateEffect(CharacterEffectType.CharacterCarCollision, true);
        }
        m_collisionTimer = CollisionEffectSeconds;
    }

    protected override void Update()
    {
        if (!IsInitialised || RaceScene.Session is not { GameState: >= Session.GameStateType.Starting } session || !m_movementEnabled)
        {
            return;
        }
        CacheTransform();
        TimeSinceLastEdgeGrind += Time.Delta;
        UpdateQueuedDamage();
        UpdateCollisionEffect();
        Invincibility.Update(Time.Delta);
        Magnet.Update();
        AnimationController.Update();
        PowerupBoostComponent.Update();
        if (session.IsRunning || session.GameState == Session.GameStateType.Finished)
        {
            Params.SpeedRubberbanding = Controller.Rubberbanding + TeamRubberbanding;
            Params.Update(Time.Delta);
            UpdatePowerupAbilities();
        }
        Audio.UpdateEngineState();
        TeamConfiguration.UpdateHighlight();
        UpdateModifierEvents();
        UpdateMovement();
    }

    private void UpdateCollisionEffect()
    {
        if (m_collisionTimer > 0 && (m_collisionTimer -= Time.Delta) <= 0)
        {
            ActivateEffect(CharacterEffectType.CharacterCarCollision, false);
        }
    }

    /// <summary>A power-up boost carries the racer at its full speed until it ends, and may hide it.</summary>
    private void UpdatePowerupAbilities()
    {
        PowerupBoostComponent boost = PowerupBoostComponent;
        if (!boost.IsActive)
        {
            if (IsVisibleSet(VisibleFlag.Powerup))
            {
                SetVisible(true, VisibleFlag.Powerup);
                Params.ResetSteering();
            }
            return;
        }
        if (boost.HideOwner)
        {
            SetVisible(false, VisibleFlag.Powerup);
        }
        if (boost.SpeedModifierActive)
        {
            float left = TimeUtils.DeltaMillisecondsToSeconds(boost.ExpirationTime - RaceScene.Session.FixedServerTimeMilliseconds);
            Params.SetSpeed(Params.TrackTargetSpeed, CharacterParameters.SpeedOverrideType.Boost, left);
        }
    }

    protected override void LateUpdate()
    {
        if (!IsInitialised || RaceScene.Session is not { GameState: > Session.GameStateType.Synchronized } || TimeScaler.IsTimePaused() || !m_movementEnabled)
        {
            return;
        }
        RaceScene.Road.UpdateCharacter(CharacterSessionIndex);
        SweepForTrackObjects();
    }

    protected override void Awake()
    {
        base.Awake();
        m_emitters = GetComponent<CharacterEmitters>()!;
    }

    /// <summary>A racer that stands still sweeps nothing; what comes to it is felt all the same.</summary>
    protected override void OnTriggerEnter(Collider other)
    {
        if (IsInitialised && CurrentPosition == PreviousPosition && m_ignoredLayerCollisions[other.SceneObject.Layer] == 0)
        {
            TrackCollision.OnContactEnter(other);
        }
    }

    protected override void OnDestroy()
    {
        m_modifierEvents.ForEach(part => part.Stop());
        QXEventDispatch.UnregisterAllInterests(this);
    }

    private void OnEffect(CharacterEffectType effect, bool play)
    {
        if (play)
        {
            Emitters.PlayCharacterEffect(effect);
        }
        else
        {
            Emitters.StopCharacterEffect(effect);
        }
    }

    private void ActivateEffectSkidMarks(bool enabled)
    {
        if (CharacterSetup.EffectSkidMarks != null && CharacterSetup.EffectSkidMarks.ActiveSelf != enabled)
        {
            CharacterSetup.EffectSkidMarks.SetActive(enabled);
        }
    }

    /// <summary>The player's own racer needs no card: it is the one in the middle.</summary>
    protected void Event_OnEnterRunning()
    {
        SetIndicatorVisible(!IsFriendlyDominant);
        AnimationController.StartRunning();
        AnimationController.Enabled = true;
        Audio.TriggerIntroAcceleration();
    }

    protected void Event_EndRunning()
    {
        SetIndicatorVisible(false);
        TrackMovementController.Enabled = false;
        AnimationController.Reset();
        Audio.StopAllSounds();
        EnableInput = false;
    }

    protected void Event_OnRacerFinishedRace(int sessionIndex)
    {
        if (sessionIndex == CharacterSessionIndex)
        {
            AnimationController.TriggerRaceFinished(won: RunData.IsInWinningTeam(sessionIndex));
        }
    }

    /// <summary>The layers on which there is anything near the racer.</summary>
    private int LayersOnTheWay(CharacterDefaultParameters defaults)
    {
        RaceWorldInformation road = RaceScene.Road;
        int chunk = TrackMovementController.CurrentTrackPiece!.ChunkID;
        return (road.HasTrackObjects(chunk) ? defaults.TrackObjectColliderLayers : 0) | (road.HasProjectiles(chunk) ? defaults.DynamicObjectColliderLayers : 0);
    }

    /// <summary>Finds what the racer passed through in this frame, however fast it was.</summary>
    private void SweepForTrackObjects()
    {
        Vector3 way = CurrentPosition - PreviousPosition;
        float length = way.Length();
        CharacterDefaultParameters defaults = CharacterDefaultParameters.Instance!;
        int layers = length < 1e-4f ? 0 : LayersOnTheWay(defaults);
        int hits = layers == 0 ? 0 : Physics.SphereCast(PreviousPosition, defaults.ColliderSphereRadius, way / length, length, m_physicsHitResults, layers, triggers: true);
        for (int i = 0; i < hits; i++)
        {
            Collider collider = m_physicsHitResults[i].Collider;
            if (m_ignoredLayerCollisions[collider.SceneObject.Layer] == 0)
            {
                TrackCollision.OnContactEnter(collider);
            }
        }
    }
}
