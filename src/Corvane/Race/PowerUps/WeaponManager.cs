using Corvane.Data.PowerUps;
using Corvane.Meta.Roster;
using Corvane.Platform;
using Corvane.Race.Net;
using Corvane.Race.Simulation;
using Quillon.Collections;
using RaceServerAPI;
using Tarvo.Enums;

namespace Corvane.Race.PowerUps;

/// <summary>Turns every use of a power-up in a race into a weapon, and knows the weapons of each racer.</summary>
public sealed partial class WeaponManager : ComponentSingleton<WeaponManager>
{
    private const int PooledAtOnce = 2;

    /// <summary>More than a racer can have out who takes every box; what a race server reports beyond that is made up.</summary>
    private const int MostOfOneRacer = 40;

    private readonly Dictionary<int, List<Weapon>> m_characterActiveWeapons = [];
    private readonly Dictionary<int, List<Weapon>> m_pendingProjectiles = [];
    private readonly Dictionary<int, Weapon> m_networkActiveWeapons = [];
    private Dictionary<Glimlet, SceneObjectPool<Weapon>>? m_templatePool;

    /// <summary>The layers of things on the track that weapons touch.</summary>
    public static int TrackObjectColliderLayers { get; } = Layers.Mask("Powerup", "Placeables", "WeaponStatic", "WeaponDynamic");

    /// <summary>Fires the power-up that a racer holds, if it may be used now.</summary>
    public static void TriggerPowerup(Character character, bool isDebug = false)
    {
        if (Instance is { } weapons && weapons.CanActivateWeapon(character) && character.TriggerPowerup(out Glimlet powerup, out int spawnCount) && character.IsLocal)
        {
            weapons.Activate(powerup, spawnCount, character, isDebug);
        }
    }

    /// <summary>The racer's weapons, the oldest first.</summary>
    public IReadOnlyList<Weapon> ActiveWeapons(int sessionIndex) => m_characterActiveWeapons.TryGetValue(sessionIndex, out List<Weapon>? weapons) ? weapons : Array.Empty<Weapon>();

    /// <summary>Those that wait for the race server's answer.</summary>
    public IReadOnlyList<Weapon> PendingWeapons(int sessionIndex) => m_pendingProjectiles.TryGetValue(sessionIndex, out List<Weapon>? weapons) ? weapons : Array.Empty<Weapon>();

    /// <summary>The first weapon of a kind, or null.</summary>
    public static Weapon? FindFirst(Glimlet type, IReadOnlyList<Weapon> weapons) => weapons.Find(type, static (weapon, type) => weapon.Type == type);

    public bool AnyPendingWeapons(int sessionIndex) => PendingWeapons(sessionIndex).Count > 0;

    /// <summary>Whether the racer may use what it holds now. A lost race server would never hear of the shot.</summary>
    public bool CanActivateWeapon(Character? character) =>
        character.OrNull() is { PowerupReadyToDeploy: true } racer && !RaceScene.Session.IsCutOff && !AnyPendingWeapons(racer.CharacterSessionIndex) && !MustWaitForLast(racer);

    /// <summary>Whether another one of what the racer holds is still at work: shields, boosts and effects do not stack.</summary>
    public bool MustWaitForLast(Character racer)
    {
        Glimlet held = racer.Params.GetPowerupType();
        return GlimletDefinition.Get(held)?.Category is GlimletCategory.Shield or GlimletCategory.ScreenEffect or GlimletCategory.Boost
            && ActiveWeapons(racer.CharacterSessionIndex).Find(held, static (weapon, held) => weapon.Type == held && weapon.State != Weapon.ProjectileState.Disperse) is not null;
    }

    /// <summary>A racer of this device uses a power-up: the race server is asked, and meanwhile the weapon charges.</summary>
    /// <param name="powerupType">The power-up.</param>
    /// <param name="spawnCount">The charges that it uses.</param>
    /// <param name="character">The racer.</param>
    /// <param name="isDebug">Whether a developer fires.</param>
    /// <param name="isForced">Whether it fires without holding the power-up.</param>
    /// <param name="level">The level to fire at; -1 for that of the racer's card.</param>
    public void Activate(Glimlet powerupType, int spawnCount, Character character, bool isDebug = false, bool isForced = false, int level = -1)
    {
        if (character.SessionPlayer?.GetActionMessage<ProjectileFireActionMessage>(ActionType.PowerupProjectileFire) is not { } fire)
        {
            return;
        }
        long trigger = RaceScene.Session.FixedServerTimeMilliseconds + character.Params.PowerupProjectileChargeDurationInMS;
        Character? target = character.TargetCharacter.OrNull() ?? (powerupType == Glimlet.ProjectileHoming ? SeekerStrikeTarget.GetTargetCharacter(character) : null);
        UpdateState(powerupType, character, target, trigger, canBeDeployed: false, spawnCount, level, networkID: 0);
        fire.Send(powerupType, spawnCount, level, target.OrNull()?.CharacterSessionIndex ?? -1, trigger, isDebug, isForced);
    }

    /// <summary>The race server has let a racer fire.</summary>
    public void OnFire(Glimlet powerupType, int spawnCount, int level, Character owner, Character? target, long triggerTime, int networkID) =>
        UpdateState(powerupType, owner, target, triggerTime, canBeDeployed: true, spawnCount, level, networkID);

    /// <summary>Shows a weapon that another device has announced.</summary>
    public void Warmup(Glimlet powerupType, int spawnCount, int level, Character owner, Character? target, long triggerTime) =>
        UpdateState(powerupType, owner, target, triggerTime, canBeDeployed: false, spawnCount, level, networkID: 0);

    /// <summary>Forgets a weapon and gives its object back.</summary>
    public void RemoveProjectile(Weapon projectile)
    {
        if (m_characterActiveWeapons.TryGetValue(projectile.Owner.CharacterSessionIndex, out List<Weapon>? weapons))
        {
            weapons.Remove(projectile);
        }
        projectile.Target.OrNull()?.OnWeaponTargeted.Invoke(projectile, false);
        projectile.Owner.OnWeaponTriggered.Invoke(projectile, false);
        m_networkActiveWeapons.Remove(projectile.NetworkID);
        projectile.NetworkID = 0;
        RemovePendingProjectile(projectile);
        SceneObjectPool<Weapon>.Despawn(projectile);
    }

    public void RemoveProjectiles(IEnumerable<Weapon> projectiles)
    {
        foreach (Weapon projectile in projectiles.ToArray())
        {
            RemoveProjectile(projectile);
        }
    }

    /// <summary>The weapon no longer waits. One that is older than the racer's waiting one of its kind changes nothing.</summary>
    public void RemovePendingProjectile(Weapon projectile)
    {
        int owner = projectile.Owner.CharacterSessionIndex;
        if (FindFirst(projectile.Type, PendingWeapons(owner)) is not { } pending || pending.SpawnIndex > projectile.SpawnIndex)
        {
            return;
        }
        if (pending.SpawnIndex == projectile.SpawnIndex)
        {
            m_pendingProjectiles[owner].Clear();
        }
        else
        {
            QXOutput.LogError("RemovePendingProjectile failed to validate");
        }
    }

    /// <summary>A weapon of a kind, not armed yet; null for a kind without a template.</summary>
    public Weapon? SpawnTemplate(Glimlet powerupType)
    {
        FillPools();
        return m_templatePool!.GetValueOrDefault(powerupType)?.SpawnInstance();
    }

    /// <summary>While the race loads, so that the first shot does not stutter.</summary>
    protected override void Start() => FillPools();

    protected override void OnDestroy()
    {
        SceneObjectPool<Weapon>.DestroyCollection(ref m_templatePool);
        SceneObjectPool<Track.ObstacleCollision>.DestroyCollection(ref m_templateObstaclePool);
        m_networkActiveWeapons.Clear();
        m_characterActiveWeapons.Clear();
        m_pendingProjectiles.Clear();
        base.OnDestroy();
    }

    private void FillPools()
    {
        if (m_templatePool is null)
        {
            m_templatePool = [];
            foreach (GlimletDefinition definition in GlimletDefinition.GetAll())
            {
                AddPowerupToPool(definition.GlimletID);
            }
        }
    }

    private void AddPowerupToPool(Glimlet powerup)
    {
        if (GlimletManager.GetPowerupTemplateFor(powerup).OrNull()?.GetComponent<Weapon>() is { } template)
        {
            m_templatePool![powerup] = RuntimePoolManager.Instance!.CleanAndPool(template, Transform, PooledAtOnce, SceneObjectPool<Weapon>.Behaviour.ExpandIfFull);
        }
    }

    private void UpdateState(Glimlet powerupType, Character owner, Character? target, long triggerTime, bool canBeDeployed, int spawnCount, int level, int networkID)
    {
        Weapon? weapon = FindFirst(powerupType, PendingWeapons(owner.CharacterSessionIndex));
        if (weapon != null ? !canBeDeployed : IsBrokenOff(powerupType, owner))
        {
            return;
        }
        if (weapon == null)
        {
            if (ActiveWeapons(owner.CharacterSessionIndex).Count >= MostOfOneRacer)
            {
                return;
            }
            weapon = SpawnTemplate(powerupType);
            if (weapon == null)
            {
                QXOutput.LogError($"There is nothing to fire for {powerupType.GetString()}");
                return;
            }
            weapon.CanBeDeployed = canBeDeployed;
            weapon.Drop(owner, target, owner.Params.GetPowerupModifiers(powerupType, level), triggerTime, spawnCount);
            AddProjectile(weapon, canBeDeployed);
        }
        weapon.CanBeDeployed = canBeDeployed;
        if (networkID != 0)
        {
            m_networkActiveWeapons.Remove(weapon.NetworkID);
            weapon.NetworkID = networkID;
            m_networkActiveWeapons[networkID] = weapon;
        }
    }

    /// <summary>Whether the racer was hit while its weapon charged, before the race server answered.</summary>
    private bool IsBrokenOff(Glimlet powerupType, Character owner) => owner.IsLocal
        && ActiveWeapons(owner.CharacterSessionIndex).Find(powerupType, static (weapon, type) => weapon is { NetworkID: 0, IsDisperseStateActiveOrPending: true } && weapon.Type == type) is not null;

    private void AddProjectile(Weapon projectile, bool canBeDeployed)
    {
        int owner = projectile.Owner.CharacterSessionIndex;
        if (!canBeDeployed)
        {
            m_pendingProjectiles.TryGetOrNew(owner).Add(projectile);
        }
        m_characterActiveWeapons.TryGetOrNew(owner).Add(projectile);
        projectile.Target.OrNull()?.OnWeaponTargeted.Invoke(projectile, true);
        projectile.Owner.OnWeaponTriggered.Invoke(projectile, true);
    }
}
