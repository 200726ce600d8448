using Corvane.Data.Racing;
using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Track;
using Corvane.Ui.Kit;
using Tarvo.Enums;

namespace Corvane.Race.Simulation;

/// <summary>Counts the enemy's machines that a leader breaks; enough of them give the whole team a power-up at once.</summary>
public sealed class GrimbotBlastLeaderEvent(Character owner, GameplayModifierDefinition definition) : CharacterModifierEvent(owner)
{
    private bool m_warmupEffectEnabled;

    /// <summary>Comes with the machines broken so far, and how many it takes.</summary>
    public FastAction<int, int>? OnBuildUpUpdate { get; set; }

    /// <summary>Comes when the leader's power-up starts, with its milliseconds.</summary>
    public FastAction<long>? OnPowerUpStart { get; set; }

    public Glimlet Glimlet => definition.Glimlet;

    public int CurrentBuildUp { get; private set; }

    public int TargetBuildUp { get; } = definition.TargetBuildUpPercentage is { } share
        ? Math.Max(1, (int)Math.Ceiling(share / 100f * TracksLoader.Instance!.GrimbotOnTrackCount))
        : definition.TargetBuildUp ?? 1;

    protected override bool OnStart()
    {
        if (!Owner.IsLocal)
        {
            return false;
        }
        Owner.OnWeaponTriggered += OnWeaponTriggered;
        QXEventDispatch.RegisterInterest(EventNames.GrimbotDestroyed, this);
        return true;
    }

    protected override void OnStop()
    {
        base.OnStop();
        Owner.OnWeaponTriggered -= OnWeaponTriggered;
    }

    private void OnWeaponTriggered(Weapon weapon, bool active)
    {
        if (active && weapon.Type == Glimlet)
        {
            OnPowerUpStart.Invoke(weapon.DurationMS);
        }
    }

    private void Event_GrimbotDestroyed(ObstacleCollision obstacle, Character? destroyer)
    {
        if (destroyer == null)
        {
            return;
        }
        bool own = destroyer == Owner;
        if (!own && !(definition.CanBuildUpWithTeammates && destroyer.IsFriendlyTo(Owner)))
        {
            return;
        }
        if (Owner.IsLocalPlayer)
        {
            RaceScene.Session.CurrentRunData.IncreaseRunStat("Destroyed.Grimbot", RaceScene.Session.ScoringKey);
        }
        WeaponManager weapons = RaceScene.Weapons;
        bool isAtWork = weapons.PendingWeapons(Owner.CharacterSessionIndex).Concat(weapons.ActiveWeapons(Owner.CharacterSessionIndex)).Any(weapon => weapon.Type == Glimlet);
        bool completes = CurrentBuildUp + 1 >= TargetBuildUp;
        if ((isAtWork && !definition.CanBuildUpWhileGlimletActive) || (!own && completes && !definition.CanTeammatesActivateGlimlet))
        {
            return;
        }
        if (own)
        {
            Owner.ActivateEffect(CharacterEffectType.GrimbotBlastHit, true);
            LetFlyToCounter(obstacle);
        }
        BuildUp();
    }

    private void LetFlyToCounter(ObstacleCollision broken)
    {
        if (Owner.IsLocalPlayer)
        {
            MovingParticleManager.Instance.OrNull()?.SpawnFromWorldSpace(MovingParticleManager.ParticleType.GrimbotBlastHit, broken.Transform.Position);
        }
    }

    private void BuildUp()
    {
        if (++CurrentBuildUp >= TargetBuildUp)
        {
            foreach (Character character in LocalTeam())
            {
                RaceScene.Weapons.Activate(Glimlet, 1, character, isForced: true, level: definition.GlimletLevel);
            }
            OnBuildUpUpdate.Invoke(CurrentBuildUp, TargetBuildUp);
            CurrentBuildUp = 0;
        }
        OnBuildUpUpdate.Invoke(CurrentBuildUp, TargetBuildUp);
        bool warmsUp = TargetBuildUp == CurrentBuildUp + 1;
        if (warmsUp != m_warmupEffectEnabled)
        {
            m_warmupEffectEnabled = warmsUp;
            foreach (Character character in LocalTeam())
            {
                character.ActivateEffect(CharacterEffectType.GrimbotBlastBoostWarmup, warmsUp);
            }
        }
    }

    private IEnumerable<Character> LocalTeam() =>
        RaceScene.Racers.Characters.Where(character => character.IsLocal && character.SessionPlayer!.TeamID == Owner.SessionPlayer!.TeamID);
}
