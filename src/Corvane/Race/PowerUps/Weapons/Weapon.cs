using Corvane.Data.PowerUps;
using Corvane.Meta.Roster;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>One use of a power-up by one racer. It runs by the race clock, so that it is alike on every device.</summary>
[ExecutionOrder(FrameOrder.Weapons)]
public abstract partial class Weapon : Touchable<Weapon>, IPoolable<Weapon>, IMagneticTrackObject
{
    private static int s_spawnCount;

    private readonly Glimlet m_type;
    private readonly float m_localPlayerVulnerableAfterSeconds = 2;
    private readonly float m_disperseAfterSeconds = 2;
    private StateMachine<ProjectileState> m_stateMachine = null!;

    private TrackObjectLocation? m_location;
    private int m_ignorePlayerList;
    private bool m_ghostFriendly = true;
    private Character? m_magnetTarget;

    /// <summary>How far the use has come: charging at its owner, at work, drawn into a racer that collects it, or ending.</summary>
    public enum ProjectileState { Dropping, Tracking, Magnet, Disperse }

    public Glimlet Type => m_type;

    public ProjectileState State => m_stateMachine.getState;

    /// <summary>Whether it may be released; not while the race server has yet to answer.</summary>
    public bool CanBeDeployed { get; set; }

    /// <summary>Counts the uses of all weapons.</summary>
    public int SpawnIndex { get; private set; }

    /// <summary>The weapon's number in race messages; 0 for none.</summary>
    public int NetworkID { get; set; }

    /// <summary>Who fired it.</summary>
    public Character Owner { get; private set; } = null!;

    /// <summary>At whom it was aimed, or null.</summary>
    public Character? Target { get; private set; }

    /// <summary>The race time at which it is released.</summary>
    public long TriggerTimeMs { get; private set; }

    /// <summary>The race time at which its life ends.</summary>
    public long DisperseTimeMs { get; private set; }

    public float VelocityModifier { get; private set; } = 1;

    public float DurationModifier { get; private set; } = 1;

    public float RadiusModifier { get; private set; } = 1;

    public float LevelModifier { get; private set; }

    public float DamageModifier { get; private set; } = 1;

    /// <summary>How many charges of the power-up this use took.</summary>
    public int SpawnCount { get; private set; }

    public bool AllowFriendlyFire { get; private set; }

    /// <summary>Drawn faded, because it cannot harm the player.</summary>
    public bool ShouldBeGhosted => Owner.OrNull() is { IsFriendly: true } && !AllowFriendlyFire && m_ghostFriendly;

    public bool IsDisperseStateActiveOrPending => State == ProjectileState.Disperse || m_stateMachine.GetPendingState == ProjectileState.Disperse;

    /// <summary>As what the drivers' search for things on the road lists it.</summary>
    public abstract TrackObjectTypes TrackObjectType { get; }

    /// <summary>The layer on which it meets racers, or null when nothing touches it.</summary>
    public abstract string? LayerName { get; }

    /// <summary>Milliseconds from its release to its end.</summary>
    public abstract int DurationMS { get; }

    /// <summary>Seconds after its release before it can hit racers.</summary>
    public virtual float ColliderActiveDelay => 0;

    /// <summary>Where the owner points: a racer of another device as that one last said.</summary>
    protected Quaternion OwnerRotation => Owner.IsLocal ? Owner.Transform.Rotation : Owner.LastNetworkRotation;

    /// <summary>What the other devices need to know to have the weapon as fast: they add by themselves what it is faster than its owner.</summary>
    protected virtual float ReleaseVelocity => GetVelocity();

    protected static RaceWorldInformation World => RaceScene.Road;

    protected static long RaceTimeMs => RaceScene.Session.FixedServerTimeMilliseconds;

    /// <summary>Seconds until it is gone after its end.</summary>
    protected virtual float DisperseTime => m_disperseAfterSeconds;

    protected float DisperseAfterSeconds => m_disperseAfterSeconds;

    /// <summary>Seconds in the current state.</summary>
    protected float StateTime => m_stateMachine.getTimeInState;

    /// <summary>Where it is on the track, while it is listed there.</summary>
    protected TrackObjectLocation? TrackLocation { get; set; }

    /// <summary>Puts the weapon on the track where its owner is. All its uses share one record.</summary>
    protected TrackObjectLocation LocateAtOwner()
    {
        m_location ??= new TrackObjectLocation(Owner);
        m_location.Set(Owner);
        return TrackLocation = m_location;
    }

    /// <summary>Arms the weapon for one use.</summary>
    public void Drop(Character character, Character? target, CharacterParameters.PowerupModifier modifier, long triggerTime, int spawnCount)
    {
        (Owner, Target, SpawnCount) = (character, target, spawnCount);
        (DamageModifier, VelocityModifier, DurationModifier) = (modifier.m_damageModifier, modifier.m_velocityModifier, modifier.m_durationModifier);
        (RadiusModifier, LevelModifier) = (modifier.m_radiusModifier, modifier.m_levelModifier);
        (TriggerTimeMs, DisperseTimeMs) = (triggerTime, triggerTime + DurationMS);
        GlimletDefinition? definition = GlimletDefinition.Get(m_type);
        SetBlinking(definition);
        m_ignorePlayerList = 0;
        AllowFriendlyFire = definition?.AllowFriendlyFire == true;
        m_ghostFriendly = definition?.GhostFriendly != false;
        if (AllowFriendlyFire)
        {
            IgnoreCharacter(Owner);
            After(m_localPlayerVulnerableAfterSeconds, (this, BitOf(Owner)), static spared => spared.Item1.m_ignorePlayerList &= ~spared.Item2);
        }
        else
        {
            IgnoreCharacter(Owner);
            IgnoreTeamMates();
        }
        HideStateObjects();
        SetAlpha(1);                                                        // its last use may have been a faded one
        OnDrop();
        m_stateMachine.SetState(CanBeDeployed && RaceTimeMs >= TriggerTimeMs ? ProjectileState.Tracking : ProjectileState.Dropping);
    }

    public virtual void ClearInstance()
    {
    }

    /// <summary>Ends the use and gives the object back.</summary>
    public virtual void Remove()
    {
        CanBeDeployed = false;
        RaceScene.Weapons.RemoveProjectile(this);
    }

    /// <summary>Another device tells where the projectile of a racer of its own was released.</summary>
    public void Sync(RuntimeTrackPiece piece, float splineDistance, float ribbonOffset, Quaternion rotation, float velocity, long triggerTime)
    {
        if (Owner.IsOpponent)
        {
            OnSync(piece, splineDistance, ribbonOffset, rotation, velocity, triggerTime);
        }
    }

    /// <summary>Lets the weapon end, unless it does already.</summary>
    public void ForceDisperse()
    {
        if (!IsDisperseStateActiveOrPending)
        {
            m_stateMachine.SetState(ProjectileState.Disperse);
        }
    }

    /// <summary>Metres a second.</summary>
    public abstract float GetVelocity();

    /// <summary>Seconds until it strikes a racer at whom it aims, if nothing changes; infinite for all others.</summary>
    public virtual float TimeUntilStrike(Character victim) => float.PositiveInfinity;

    public float DistanceLeftToTravel() => State == ProjectileState.Tracking ? GetVelocity() * (DisperseTimeMs - RaceTimeMs) / 1000 : 0;

    /// <summary>A tuning value that all power-ups share.</summary>
    protected static float BaseValue(GlimletBaseValueType type) => GlimletManager.QueryBaseParameterFloat(type);

    protected virtual bool CanDisperse() => RaceTimeMs >= DisperseTimeMs;

    /// <summary>Comes when the weapon is armed.</summary>
    protected virtual void OnDrop()
    {
    }

    protected virtual void OnSync(RuntimeTrackPiece piece, float splineDistance, float ribbonOffset, Quaternion rotation, float velocity, long triggerTime)
    {
    }

    protected override void Awake()
    {
        m_stateMachine = new StateMachine<ProjectileState>(this);
        SceneObject.Layer = LayerName is { } layer ? Layers.Find(layer) : SceneObject.Layer;
        FindRenderers();
    }

    protected override void OnEnable()
    {
        m_stateMachine.Reset();
        SpawnIndex = ++s_spawnCount;
    }

    protected override void OnDisable() => TriggerAudioLooping(false, null);

    protected override void LateUpdate()
    {
        // whoever leaves a race takes the track away before the last weapon
        if (!TimeScaler.IsTimePaused() && Owner != null && TracksLoader.Instance.OrNull()?.CurrentTrack != null)
        {
            m_stateMachine.UpdateStateChanges();
            m_stateMachine.Update(Time.Delta);
        }
    }

    protected virtual void Enter_Dropping()
    {
        OnEnterState();
        TriggerPFX(m_chargeFX, true);
        TriggerAudio(m_chargeAudioClip);
    }

    protected virtual void Update_Dropping(float dt)
    {
        AlignToOwner(0);
        if (RaceTimeMs >= TriggerTimeMs && (CanBeDeployed || Owner.IsFinished))
        {
            m_stateMachine.SetState(ProjectileState.Tracking);
        }
        else if (RaceTimeMs >= DisperseTimeMs)
        {
            m_stateMachine.SetState(ProjectileState.Disperse);
        }
    }

    protected virtual void Exit_Dropping()
    {
        DeactivateStateSceneObject();
        RaceScene.Weapons.RemovePendingProjectile(this);
    }

    protected virtual void Enter_Tracking()
    {
        OnEnterState();
        TriggerAudioLooping(true, m_loopAudioClip);
        TriggerPFX(m_trackingFX, true);
        AlignToOwner(0);
        if (Owner.IsFriendlyDominant)
        {
            TriggerAudio(m_localPlayerUseageAudioClip);
        }
        if (TrackLocation is not null)
        {
            World.AddTrackObject(TrackObjectType, TrackLocation);
            if (Owner.IsLocal)
            {
                WeaponManager.ReadyToSync(NetworkID, Owner, TrackLocation, ReleaseVelocity);
            }
        }
        m_trackingScaler.OrNull()?.Activate(reverse: false);
    }

    protected virtual void Update_Tracking(float dt)
    {
        SetAlpha(GetDeployAsGhostAlpha());
        if (CanDisperse())
        {
            ForceDisperse();
        }
        else
        {
            ProcessObjectBlink();
        }
    }

    protected virtual void Exit_Tracking()
    {
        DeactivateStateSceneObject();
        TriggerPFX(m_trackingFX, false);
        if (TrackLocation is not null)
        {
            World.RemoveTrackObject(TrackObjectType, TrackLocation);
            TrackLocation = null;
        }
    }

    protected virtual void Enter_Magnet()
    {
        OnEnterState();
        TriggerPFX(m_magnetFX, true);
    }

    protected virtual void Update_Magnet(float dt)
    {
        if (m_magnetTarget.OrNull() is not { } target)
        {
            Remove();
            return;
        }
        float share = StateTime / Math.Max(target.Params.PowerupMagnetTimeToReachCharacter, 0.01f);
        if (share > 1)
        {
            target.CollectMagnetisedWeapon(m_type);
            Remove();
            return;
        }
        UpdateMagnetToCharacter(target, share, dt);
    }

    /// <summary>Moves the weapon by a growing share of the way; the shares are meant for a sixtieth of a second.</summary>
    protected virtual void UpdateMagnetToCharacter(Character target, float share, float dt) =>
        Transform.Position = Vector3.Lerp(Transform.Position, target.CurrentPosition, 1 - MathF.Pow(1 - Maths.Clamp01(share), dt * 60));

    protected virtual void Exit_Magnet()
    {
        DeactivateStateSceneObject();
        TriggerPFX(m_magnetFX, false);
        m_magnetTarget = null;
    }

    protected virtual void Enter_Disperse()
    {
        OnEnterState();
        TriggerAudioLooping(false, null);
        TriggerAudio(m_disperseAudioClip);
        TriggerPFX(m_disperseFX, true);
    }

    protected virtual void Update_Disperse(float dt)
    {
        if (StateTime > DisperseTime)
        {
            Remove();
        }
    }

    protected virtual void Exit_Disperse() => DeactivateStateSceneObject();
}
