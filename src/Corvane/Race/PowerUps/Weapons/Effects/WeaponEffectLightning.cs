using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>Clouds gather over the leading rivals and follow them with a lag. Who is still under his cloud when the time is up is struck; a hit on the owner prevents it.</summary>
public sealed class WeaponEffectLightning : WeaponEffect
{
    private static readonly Dictionary<int, CharacterTracker> s_characterTrackers = [];

    private readonly Vector3 m_activeEffectOffset = new(0, 7, 0);
    private readonly SceneObject? m_cloudTemplate;
    private readonly SceneObject? m_boltTemplate;
    private readonly SceneObject? m_lockOnTemplate;
    private readonly SceneObject? m_targetTemplate;
    private readonly float m_forwardSmoothTime = 0.01f;
    private readonly float m_forwardMaxSpeed = 75;
    private readonly float m_forwardMaxOffset = 2;
    private readonly float m_lateralSmoothTime = 0.1f;
    private readonly float m_upSmoothTime = 0.1f;
    private readonly float m_boltSeconds = 0.35f;
    private readonly float m_cloudGrowthSeconds = 0.35f;
    private float m_hitRadius;
    private bool m_cancelled;
    private (CharacterEffectType Loop, CharacterEffectType Expire) m_cloudEffects;

    public override int DurationMS => (int)(Owner.Params.PowerupLightningStrikeDelayInSecs * 1000 * DurationModifier);

    /// <summary>Whoever gets out from under the cloud has nothing to fear.</summary>
    public override float TimeUntilStrike(Character victim) =>
        State == ProjectileState.Tracking && TargetedOpponents.Contains(victim) && s_characterTrackers.TryGetValue(victim.CharacterSessionIndex, out CharacterTracker? tracker) && IsInsideHitRadius(victim, tracker)
            ? TimeUtils.DeltaMillisecondsToSeconds(DisperseTimeMs - RaceTimeMs) : float.PositiveInfinity;

    public override void Remove()
    {
        foreach (Character victim in TargetedOpponents)
        {
            if (s_characterTrackers.Remove(victim.CharacterSessionIndex, out CharacterTracker? tracker))
            {
                Destroy(tracker.Cloud.OrNull());
                Destroy(tracker.LockOn.OrNull());
                Destroy(tracker.Target.OrNull());
            }
        }
        base.Remove();
    }

    protected override bool CanTargetCharacter(Character character) => base.CanTargetCharacter(character) && !s_characterTrackers.ContainsKey(character.CharacterSessionIndex);

    protected override void Awake()
    {
        base.Awake();
        QXEventDispatch.RegisterInterest(EventNames.CharacterHit, this);
    }

    protected override void OnDestroy()
    {
        QXEventDispatch.UnregisterInterest(EventNames.CharacterHit, this);
        s_characterTrackers.Clear();
    }

    protected override void Enter_Tracking()
    {
        base.Enter_Tracking();
        m_cancelled = false;
        m_cloudEffects = ShouldBeGhosted
            ? (CharacterEffectType.CharacterLightningGhostedTrackerLoop, CharacterEffectType.CharacterLightningGhostedTrackerExpire)
            : (CharacterEffectType.CharacterLightningTrackerLoop, CharacterEffectType.CharacterLightningTrackerExpire);
        Owner.ActivateEffect(CharacterEffectType.CharacterLightningLoop, true);
        m_hitRadius = Owner.Params.GetPowerupModifiers(Type).m_range;
        for (int i = 0; i < SpawnCount; i++)
        {
            if (ExecuteOnFurthestUniqueOpponent() is { } victim)
            {
                SceneObject? cloud = Show(m_cloudTemplate);
                s_characterTrackers[victim.CharacterSessionIndex] = new CharacterTracker
                {
                    Position = victim.CurrentPosition + Vector3.Transform(m_activeEffectOffset, victim.TrackMovementController.SplineRotation),
                    Cloud = cloud,
                    CloudRenderer = cloud.OrNull()?.GetComponentInChildren<MeshRenderer>(),
                    LockOn = victim.IsFriendlyDominant ? Show(m_lockOnTemplate) : null,
                    Target = victim.IsFriendlyDominant ? Show(m_targetTemplate) : null,
                };
                victim.ActivateEffect(m_cloudEffects.Loop, true);
            }
        }
    }

    protected override void Update_Tracking(float dt)
    {
        base.Update_Tracking(dt);
        FollowVictims(dt, Maths.Clamp01(StateTime / m_cloudGrowthSeconds));
        foreach (Character victim in TargetedOpponents)
        {
            if (s_characterTrackers.TryGetValue(victim.CharacterSessionIndex, out CharacterTracker? tracker))
            {
                bool isInside = IsInsideHitRadius(victim, tracker);
                tracker.LockOn.OrNull()?.SetActive(isInside);
                tracker.Target.OrNull()?.SetActive(!isInside);
            }
        }
    }

    protected override void Exit_Tracking()
    {
        base.Exit_Tracking();
        foreach (Character victim in TargetedOpponents)
        {
            if (!m_cancelled && s_characterTrackers.TryGetValue(victim.CharacterSessionIndex, out CharacterTracker? tracker))
            {
                if (IsInsideHitRadius(victim, tracker))
                {
                    TryHitCharacter(victim, disperseOnHit: false);
                }
                victim.ActivateEffect(CharacterEffectType.CharacterLightningHit, true);
                ShowBolt(tracker);
            }
            HideMarkers(victim);
        }
        m_cancelled = false;
        Owner.ActivateEffect(CharacterEffectType.CharacterLightningLoop, false);
    }

    protected override void Enter_Magnet()
    {
        base.Enter_Magnet();
        EndClouds();
    }

    protected override void Enter_Disperse()
    {
        base.Enter_Disperse();
        EndClouds();
    }

    protected override void Update_Disperse(float dt)
    {
        base.Update_Disperse(dt);
        FollowVictims(dt, Maths.Clamp01(1 - ((StateTime - m_boltSeconds) / m_cloudGrowthSeconds)));
    }

    /// <summary>A victim's magnet draws the clouds down.</summary>
    protected override void UpdateMagnetToCharacter(Character target, float share, float dt)
    {
        foreach (Character victim in TargetedOpponents)
        {
            if (s_characterTrackers.TryGetValue(victim.CharacterSessionIndex, out CharacterTracker? tracker))
            {
                tracker.Position = Vector3.Lerp(tracker.Position, victim.CurrentPosition, 1 - MathF.Pow(1 - Maths.Clamp01(share), dt * 60));
                PlaceCloud(victim, tracker, 1 - Maths.Clamp01(share));
            }
        }
    }

    /// <summary>All that is seen of it are its clouds, which are no part of its own object.</summary>
    protected override void SetAlpha(float alpha)
    {
        foreach (Character victim in TargetedOpponents)
        {
            if (s_characterTrackers.GetValueOrDefault(victim.CharacterSessionIndex)?.CloudRenderer.OrNull() is { } cloud)
            {
                cloud.Alpha = alpha;
            }
        }
    }

    /// <summary>Whoever charges the lightning must stay unharmed.</summary>
    private void Event_CharacterHit(int playerIndex, Glimlet glimletType, ObstacleCollision.Density density)
    {
        if (IsActiveAndEnabled && State is ProjectileState.Dropping or ProjectileState.Tracking && playerIndex == Owner.CharacterSessionIndex && (glimletType != 0 || density != ObstacleCollision.Density.None))
        {
            m_cancelled = true;
            ForceDisperse();
        }
    }

    private void EndClouds()
    {
        foreach (Character victim in TargetedOpponents)
        {
            victim.ActivateEffect(m_cloudEffects.Loop, false);
            victim.ActivateEffect(m_cloudEffects.Expire, true);
        }
    }

    /// <summary>A copy of a template in the race; null without one.</summary>
    private SceneObject? Show(SceneObject? template)
    {
        SceneObject? made = template == null ? null : Instantiate(template, Transform.Parent);
        made.OrNull()?.SetActive(true);
        return made;
    }

    private static void HideMarkers(Character victim)
    {
        if (s_characterTrackers.TryGetValue(victim.CharacterSessionIndex, out CharacterTracker? tracker))
        {
            tracker.LockOn.OrNull()?.SetActive(false);
            tracker.Target.OrNull()?.SetActive(false);
        }
    }

    /// <summary>The bolt hangs on the cloud, so that it stays before the eyes of whoever drives there.</summary>
    private void ShowBolt(CharacterTracker tracker)
    {
        if (tracker.Cloud.OrNull() is { } cloud && Show(m_boltTemplate) is { } bolt)
        {
            bolt.Transform.SetParent(cloud.Transform, keepWorld: false);
            bolt.Transform.LocalPosition = -m_activeEffectOffset;
            RoutineUtils.Delay(() => Destroy(bolt), m_boltSeconds);
        }
    }

    private void FollowVictims(float dt, float cloudSize)
    {
        foreach (Character victim in TargetedOpponents)
        {
            if (s_characterTrackers.TryGetValue(victim.CharacterSessionIndex, out CharacterTracker? tracker))
            {
                UpdateCharacterTracking(victim, tracker, dt);
                PlaceCloud(victim, tracker, cloudSize);
            }
        }
    }

    private void PlaceCloud(Character victim, CharacterTracker tracker, float size)
    {
        Quaternion road = victim.TrackMovementController.SplineRotation;
        if (tracker.Cloud.OrNull()?.Transform is { } cloud)
        {
            cloud.SetPositionAndRotation(tracker.Position, road);
            cloud.LocalScale = new Vector3(size);
        }
        Vector3 ground = tracker.Position - Vector3.Transform(m_activeEffectOffset, road);
        tracker.LockOn.OrNull()?.Transform.SetPositionAndRotation(ground, road);
        tracker.Target.OrNull()?.Transform.SetPositionAndRotation(ground, road);
    }

    /// <summary>The cloud follows at once along the road, where it trails by two metres at most, and a little later to the side.</summary>
    private void UpdateCharacterTracking(Character victim, CharacterTracker tracker, float dt)
    {
        (Vector3 forward, Vector3 lateral, Vector3 up) = GetOffsets(victim, tracker);
        Vector3 f = Maths.SmoothDamp(default, forward, ref tracker.ForwardVelocity, m_forwardSmoothTime, m_forwardMaxSpeed, dt);
        if ((forward - f).Length() > m_forwardMaxOffset)
        {
            f = forward - (Maths.Normalise(forward) * m_forwardMaxOffset);
        }
        Vector3 l = Maths.SmoothDamp(default, lateral, ref tracker.LateralVelocity, m_lateralSmoothTime, float.PositiveInfinity, dt);
        Vector3 u = Maths.SmoothDamp(default, up, ref tracker.UpVelocity, m_upSmoothTime, float.PositiveInfinity, dt);
        tracker.Position -= f + l + u;
    }

    /// <summary>How far the cloud is ahead of, beside and above its place over the victim.</summary>
    private (Vector3 Forward, Vector3 Lateral, Vector3 Up) GetOffsets(Character victim, CharacterTracker tracker)
    {
        Quaternion road = victim.TrackMovementController.SplineRotation;
        Vector3 way = tracker.Position - Vector3.Transform(m_activeEffectOffset, road) - victim.CurrentPosition;
        return (Maths.Project(way, Vector3.Transform(Vector3.UnitZ, road)), Maths.Project(way, Vector3.Transform(Vector3.UnitX, road)), Maths.Project(way, Vector3.Transform(Vector3.UnitY, road)));
    }

    private bool IsInsideHitRadius(Character victim, CharacterTracker tracker)
    {
        (Vector3 forward, Vector3 lateral, _) = GetOffsets(victim, tracker);
        return forward.Length() < m_hitRadius && lateral.Length() < m_hitRadius / 2;
    }

    /// <summary>The cloud over one racer.</summary>
    private sealed class CharacterTracker
    {
        public Vector3 Position;
        public Vector3 ForwardVelocity;
        public Vector3 LateralVelocity;
        public Vector3 UpVelocity;
        public SceneObject? Cloud;
        public MeshRenderer? CloudRenderer;

        /// <summary>Shows the player on the road that the bolt would strike, or that it would miss.</summary>
        public SceneObject? LockOn;
        public SceneObject? Target;
    }
}
