using Corvane.Data.PowerUps;
using Corvane.Race.PowerUps;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What each power-up does to others and to whoever uses it, seen from those whom it concerns.</summary>
public sealed class PowerUpEffectTests : IDisposable
{
    private readonly RaceRunner m_race = new();
    private readonly List<Character> m_struck = [];
    private readonly Character m_user;
    private readonly Character m_rival;

    public PowerUpEffectTests()
    {
        m_race.Start();
        Assert.True(m_race.RunUntil(() => RaceRunner.Session.IsRunning, 30));
        m_race.Frames(240);
        m_user = RaceRunner.Racers.Characters.First(racer => racer.SessionPlayer!.TeamID == Team.TeamA);
        m_rival = RaceRunner.Racers.Characters.First(racer => racer.IsOpponentTo(m_user));
        foreach (Character racer in RaceRunner.Racers.Characters)
        {
            racer.Params.OnSpeedSet += (_, why) =>
            {
                if (why == CharacterParameters.SpeedOverrideType.Damage)
                {
                    m_struck.Add(racer);
                }
            };
        }
    }

    public void Dispose()
    {
        Assert.Empty(m_race.Problems);
        m_race.Dispose();
    }

    /// <summary>The rival is so many metres ahead, or behind, when the power-up goes off.</summary>
    [Theory]
    [InlineData(Glimlet.ProjectileRocket, 12)]
    [InlineData(Glimlet.ProjectileHoming, 30)]
    [InlineData(Glimlet.ProjectileLightning, 30)]
    [InlineData(Glimlet.ProjectileLaser, 20)]
    [InlineData(Glimlet.BoostGrimbotBlast, 4)]
    [InlineData(Glimlet.BoostDrill, 8)]
    [InlineData(Glimlet.BoostInvincibility, 3)]
    [InlineData(Glimlet.ProjectileSpikes, 4)]
    [InlineData(Glimlet.ProjectileTrail, -8)]
    public void A_rival_near_by_is_slowed_and_no_team_mate(Glimlet powerup, float ahead)
    {
        Put(m_rival, m_user, ahead);
        Fire(m_user, powerup);
        Assert.True(m_race.RunUntil(() => m_struck.Count > 0, 8), "nobody was hit");
        Assert.DoesNotContain(m_struck, racer => !racer.IsOpponentTo(m_user));
        Assert.NotEqual(0, RaceRunner.Session.CurrentRunData.GetRunStat("Hit", powerup.GetString()));
    }

    /// <summary>A drill and the ring of spikes run into what stands on the road, a speed does not.</summary>
    [Theory]
    [InlineData(Glimlet.BoostDrill, true)]
    [InlineData(Glimlet.ProjectileSpikes, true)]
    [InlineData(Glimlet.BoostSpeed, false)]
    public void The_finish_line_ends_what_runs_into_it(Glimlet powerup, bool isEnded)
    {
        PutBefore(m_user, RaceWorldInformation.Instance!.FinishLine!, 20);
        Weapon weapon = Release(m_user, powerup);
        m_race.Frames(45);
        Assert.Equal(isEnded, weapon.State != Weapon.ProjectileState.Tracking);
    }

    /// <summary>Gruntar and the rivals' Kestra are aggressive, but a leader never hits harder.</summary>
    [Theory]
    [InlineData(Characters.Gruntar, 1, 0)]
    [InlineData(Characters.Flimmo, 0, 0)]
    [InlineData(Characters.Zephro, 0, 1)]
    [InlineData(Characters.Kestra, 0, 0)]
    public void Hard_hits_are_those_of_the_players_aggressive_team_mates(Characters driver, int hardHits, int ownHits)
    {
        Character user = RaceRunner.Racers.Characters.First(racer => racer.SessionPlayer!.CharacterId == driver);
        Put(RaceRunner.Racers.Characters.First(racer => racer.IsOpponentTo(user)), user, 12);
        Fire(user, Glimlet.ProjectileRocket);
        Assert.True(m_race.RunUntil(() => m_struck.Count > 0, 8), "nobody was hit");
        RunData run = RaceRunner.Session.CurrentRunData;
        Assert.Equal((hardHits, ownHits), (run.GetRunStat("Use", "SuperDamage"), run.GetRunStat("Hit", Glimlet.ProjectileRocket.GetString())));
    }

    /// <summary>All others are far behind.</summary>
    [Theory]
    [InlineData(180, true)]
    [InlineData(-10, false)]
    public void A_homing_projectile_is_meant_for_the_next_rival_ahead(float ahead, bool isTarget)
    {
        foreach (Character racer in RaceRunner.Racers.Characters.Where(racer => racer != m_user))
        {
            Put(racer, m_user, racer == m_rival ? ahead : -40);
        }
        m_race.Frames(1);
        Assert.Same(isTarget ? m_rival : null, SeekerStrikeTarget.GetTargetCharacter(m_user));
    }

    /// <summary>Lightning alone goes off at once: it makes a cloud for each.</summary>
    [Fact]
    public void What_comes_as_three_is_three_shots()
    {
        HashSet<int> shots = [];
        Glimlet powerup = 0;
        m_user.OnWeaponTriggered += (weapon, begins) => _ = begins && weapon.Type == powerup && shots.Add(weapon.SpawnIndex);
        Assert.All(GlimletDefinition.GetAll(one => one.GlimletUpgradeDataDefinitions[^1].ChanceDouble > 0), definition =>
        {
            powerup = definition.GlimletID;
            shots.Clear();
            m_user.ClearPowerup(instant: true, steal: false);
            m_user.AssignPowerup(powerup, 3, instant: true, steal: false);
            m_race.RunUntil(() =>
            {
                WeaponManager.TriggerPowerup(m_user);
                return m_user.Params.GetPowerupType() != powerup;
            }, 15);
            Assert.Equal((powerup, powerup == Glimlet.ProjectileLightning ? 1 : 3), (powerup, shots.Count));
        });
    }

    [Fact]
    public void Spikes_go_on_after_they_have_hit()
    {
        Weapon spikes = Release(m_user, Glimlet.ProjectileSpikes);
        Put(m_rival, m_user, 2);
        Assert.True(m_race.RunUntil(() => m_struck.Contains(m_rival), 1));
        m_race.Frames(10);
        Assert.Equal(Weapon.ProjectileState.Tracking, spikes.State);
    }

    [Fact]
    public void A_mine_lies_in_wait_for_rivals_and_lets_the_own_team_pass()
    {
        Fire(m_user, Glimlet.ProjectileMine);
        m_race.Frames(90);
        Weapon mine = WeaponManager.Instance!.ActiveWeapons(m_user.CharacterSessionIndex).Single();
        Character mate = RaceRunner.Racers.Characters.First(racer => racer != m_user && racer.IsFriendlyTo(m_user));
        PutBefore(mate, mine);
        m_race.Frames(20);
        Assert.Empty(m_struck);
        PutBefore(m_rival, mine);
        m_race.Frames(20);
        Assert.Equal([m_rival], m_struck.Distinct());
    }

    /// <summary>The rival drives away from the blast; its rear is just within what the first upgrade buys.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void A_bomb_hits_whoever_is_within_its_reach_when_it_goes_off(int level, bool isHit)
    {
        foreach (Character racer in RaceRunner.Racers.Characters.Where(racer => racer != m_user))
        {
            Put(racer, m_user, -40);
        }
        WeaponManager.Instance!.Activate(Glimlet.ProjectileBomb, 1, m_user, level: level);
        Weapon bomb = m_user.Params.ActiveWeapons.Single();
        Assert.True(m_race.RunUntil(() => bomb.IsDisperseStateActiveOrPending, 8));
        m_struck.Clear();                                             // the others have fought on meanwhile
        float way = 8.85f - (m_rival.CurrentSpeed * (float)RaceRunner.Frame);
        Put(m_rival, bomb.Transform.Position + (bomb.Transform.Forward * way), bomb.Transform.Rotation);
        m_race.Frames(4);
        Assert.Equal(isHit, m_struck.Contains(m_rival));
    }

    [Fact]
    public void A_bomb_is_heard_until_it_bursts()
    {
        foreach (Character racer in RaceRunner.Racers.Characters.Where(racer => racer != m_user))
        {
            Put(racer, m_user, -60);
        }
        Weapon bomb = Release(m_user, Glimlet.ProjectileBomb);
        List<AudioSource> sounds = [];
        bomb.GetComponentsInChildren(false, sounds);
        Assert.True(m_race.RunUntil(() =>
        {
            Assert.Contains(sounds, sound => sound is { Loop: true, IsPlaying: true });
            return RaceRunner.Session.FixedServerTimeMilliseconds > bomb.DisperseTimeMs - 100;
        }, 8));
    }

    /// <summary>No two slabs share a place, the outermost lanes have some as well, and racers do not drive through them.</summary>
    [Fact]
    public void A_quake_bars_the_road_to_rivals()
    {
        Fire(m_user, Glimlet.ProjectileQuake);
        Assert.True(m_race.RunUntil(() => Slabs().Length > 0, 12), "no slab came up");
        m_race.Frames(30);
        ObstacleCollision[] slabs = Slabs();
        Assert.All(slabs, slab => Assert.DoesNotContain(slabs, other => other != slab && Vector3.Distance(other.Transform.Position, slab.Transform.Position) < 2.5f));
        m_struck.Clear();
        PutBefore(m_user, slabs[0]);
        m_race.Frames(20);
        Assert.DoesNotContain(m_user, m_struck);
        slabs = Slabs();                                              // a rival may have run into the first one
        m_rival.TriggerPowerupInRange(Glimlet.ShieldGhost, true);
        Assert.False(slabs[0].OnHit(RaceRunner.Session.FixedServerTimeMilliseconds, m_rival), "it hits a ghost");
        m_rival.TriggerPowerupInRange(Glimlet.ShieldGhost, false);
        PutBefore(m_rival, slabs[0]);
        m_race.Frames(20);
        Assert.Contains(m_rival, m_struck);
        Assert.InRange(m_rival.CurrentSpeed, 14, 25);                 // as after other hits: it does not stand still
        Assert.True(m_race.RunUntil(() => Slabs().Length == 0, 12), "the slabs stay");
    }

    /// <summary>The vortex takes a rival's rocket out of the air; its owner then holds that rocket, and the vortex is over. A box on the way ends it as well, so there is more than one try.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_vortex_catches_what_rivals_fire(bool isOurs)
    {
        Character defender = RaceRunner.Racers.Characters.First(racer => racer.IsFriendly == isOurs), attacker = RaceRunner.Racers.Characters.First(racer => racer.IsOpponentTo(defender));
        Assert.True(Enumerable.Range(0, 6).Any(_ => Catches(defender, attacker)), "the rocket was not caught");
        Assert.DoesNotContain(defender, m_struck);
    }

    [Fact]
    public void A_ghost_passes_through_obstacles_and_ends_with_the_rivals_power_up()
    {
        Fire(m_user, Glimlet.ShieldGhost);
        Weapon ghost = m_user.Params.ActiveWeapons.Single();
        Assert.True(m_race.RunUntil(() => ghost.State == Weapon.ProjectileState.Tracking, 2));
        Assert.False(m_user.CollectPowerup(out _));
        List<ObstacleCollision> barriers = [];
        TracksLoader.Instance!.CurrentTrack!.GetComponentsInChildren(false, barriers);
        ObstacleCollision barrier = barriers.First(one => one.Collider!.Enabled);
        PutBefore(m_user, barrier);
        m_race.Frames(20);
        Assert.True(barrier.Collider!.Enabled, "the ghost broke what stood in its way");
        Character mate = RaceRunner.Racers.Characters.First(racer => racer != m_user && racer.IsFriendlyTo(m_user));
        bool bumped = false;
        foreach (Character racer in (Character[])[m_user, mate])
        {
            racer.OnEffectTriggered += (effect, begins) => bumped |= begins && effect == CharacterEffectType.CharacterCarCollision && m_user.Params.GhostPowerupActive;
        }
        for (int frame = 0; frame < 600 && ghost.State != Weapon.ProjectileState.Disperse; frame++)
        {
            Put(m_rival, m_user, 3);
            Put(mate, m_user, -3);
            m_rival.ClearPowerup(instant: true, steal: false);
            m_rival.AssignPowerup(Glimlet.ProjectileMine, 2, instant: true, steal: false);
            m_race.Frames(1);
        }
        Assert.False(bumped, "the ghost bumped into the rival, or its friend into the ghost");
        Assert.True(m_race.RunUntil(() => m_user.Params.GetPowerupType() == Glimlet.ProjectileMine, 1), "nothing was stolen");
        Assert.Equal((Glimlet)0, m_rival.Params.GetPowerupType());
    }

    /// <summary>A second ghost, which is far from the rival and ends first, must not take back what the first one does.</summary>
    [Fact]
    public void A_rival_is_a_ghost_for_as_long_as_one_is_near_and_loses_no_speed()
    {
        Character mate = RaceRunner.Racers.Characters.First(racer => racer != m_user && racer.IsFriendlyTo(m_user));
        Put(mate, m_user, -40);
        Put(m_rival, m_user, 20);
        Weapon other = Release(mate, Glimlet.ShieldGhost), ghost = Release(m_user, Glimlet.ShieldGhost);
        List<bool> changes = [];
        m_rival.OnEffectTriggered += (effect, begins) => changes.AddRange(effect == CharacterEffectType.CharacterPowerupGhosted ? [begins] : []);
        Assert.False(m_rival.Params.Ghosted);

        Keep(3);
        other.ForceDisperse();
        Keep(3);
        Assert.Equal([true], changes);
        Assert.False(m_rival.CollectPowerup(out _));
        Keep(12);
        Assert.Equal([true, false], changes);
        Put(mate, m_user, -3);
        Keep(3);
        Assert.False(mate.Params.Ghosted);
        ghost.ForceDisperse();
        Keep(3);
        Assert.Equal([true, false, true, false], changes);
        Assert.DoesNotContain(m_rival, m_struck);

        void Keep(float ahead)
        {
            for (int frame = 0; frame < 5; frame++)
            {
                Put(m_rival, m_user, ahead);
                m_race.Frames(1);
            }
        }
    }

    /// <summary>The rocket flies at the mine, ahead of whoever fired it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Weapons_of_two_teams_end_each_other_and_those_of_one_pass(bool isRival)
    {
        Fire(m_user, Glimlet.ProjectileMine);
        m_race.Frames(90);
        Weapon mine = m_user.Params.ActiveWeapons.Single();
        Character attacker = isRival ? m_rival : RaceRunner.Racers.Characters.First(racer => racer != m_user && racer.IsFriendlyTo(m_user));
        PutBefore(attacker, mine, 25);
        Fire(attacker, Glimlet.ProjectileRocket);
        m_race.Frames(25);
        Assert.Equal(isRival, mine.IsDisperseStateActiveOrPending);
        Assert.DoesNotContain(attacker, m_struck);
    }

    [Fact]
    public void Whoever_holds_rings_is_over_a_hit_sooner()
    {
        m_race.Frames(10 * 60);                                             // right after the start all hits are short
        Character poor = RaceRunner.Racers.Characters.Last(racer => racer.IsOpponentTo(m_user));
        poor.Params.LoseRings();
        for (int i = 0; i < 20; i++)
        {
            m_rival.Params.CollectRing();
        }
        Assert.True(HitSeconds(m_rival) < HitSeconds(poor) - 0.1f);

        float HitSeconds(Character racer)
        {
            Assert.True(m_race.RunUntil(() => !racer.Invincibility.IsInvincible && !racer.Params.CurrentSpeedOverriden, 10));
            racer.OnWeaponHit(1, m_user.CharacterSessionIndex, Glimlet.ProjectileRocket, 0);
            int frames = 0;
            m_race.RunUntil(() => frames++ > 0 && !racer.Params.CurrentSpeedOverriden, 5);
            return frames / 60f;
        }
    }

    /// <summary>A gift or a box must not take the place of what is being stolen.</summary>
    [Fact]
    public void A_thief_waits_for_its_prey()
    {
        m_user.ClearPowerup(instant: true, steal: false);
        m_rival.ClearPowerup(instant: true, steal: false);
        m_rival.AssignPowerup(Glimlet.ProjectileMine, 2, instant: true, steal: false);
        m_user.StealPowerup([m_rival.CharacterSessionIndex]);
        Assert.False(m_user.CollectPowerup(out _));
        m_race.Frames(2);
        Assert.Equal((Glimlet.ProjectileMine, (Glimlet)0), (m_user.Params.GetPowerupType(), m_rival.Params.GetPowerupType()));
        m_user.ClearPowerup(instant: true, steal: false);
        m_user.StealPowerup([m_rival.CharacterSessionIndex]);
        m_race.Frames(2);
        Assert.True(m_user.CollectPowerup(out _), "nothing was stolen, and the place stays taken");
    }

    /// <summary>What a game is told of the others' projectiles must not make them faster than its own.</summary>
    [Theory]
    [InlineData(Glimlet.ProjectileRocket)]
    [InlineData(Glimlet.ProjectileBomb)]
    [InlineData(Glimlet.ProjectileQuake)]
    public void Rivals_projectiles_are_no_faster_than_ones_own(Glimlet powerup)
    {
        Assert.Equal(LeadOf(m_user), LeadOf(m_rival), 3f);

        float LeadOf(Character owner)
        {
            Fire(owner, powerup);
            Weapon projectile = owner.Params.ActiveWeapons.Single();
            Assert.True(m_race.RunUntil(() => projectile.State == Weapon.ProjectileState.Tracking, 2));
            return projectile.GetVelocity() - owner.CurrentSpeed;
        }
    }

    /// <summary>Once it has left, it flies on as fast as it was, also as other games are told of it.</summary>
    [Theory]
    [InlineData(Glimlet.ProjectileRocket)]
    [InlineData(Glimlet.ProjectileBomb)]
    [InlineData(Glimlet.ProjectileQuake)]
    public void A_projectile_is_no_slower_when_its_owner_is(Glimlet powerup)
    {
        Weapon projectile = Release(m_rival, powerup);
        m_race.Frames(5);
        float speed = projectile.GetVelocity();
        m_rival.OnWeaponHit(1, m_user.CharacterSessionIndex, Glimlet.ProjectileRocket, 0);
        m_race.Frames(10);
        Assert.Equal(speed, projectile.GetVelocity(), 0.1f);
    }

    [Fact]
    public void An_invincible_racer_is_faster_and_takes_no_harm()
    {
        float speed = m_user.CurrentSpeed;
        Fire(m_user, Glimlet.BoostInvincibility);
        m_race.Frames(60);
        Put(m_rival, m_user, -12);
        Fire(m_rival, Glimlet.ProjectileRocket);
        m_race.Frames(90);
        Assert.DoesNotContain(m_user, m_struck);
        Assert.True(m_user.CurrentSpeed > speed + 3, $"{speed} m/s, then {m_user.CurrentSpeed}");
    }

    [Fact]
    public void A_speed_boost_makes_its_owner_faster_and_harms_nobody()
    {
        float speed = m_user.CurrentSpeed;
        Put(m_rival, m_user, 3);
        Fire(m_user, Glimlet.BoostSpeed);
        m_race.Frames(75);
        Assert.True(m_user.CurrentSpeed > speed + 5, $"{speed} m/s, then {m_user.CurrentSpeed}");
        Assert.Empty(m_struck);
    }

    /// <summary>Without the road's help rivals have to steer by themselves for a while.</summary>
    [Fact]
    public void A_soundwave_takes_the_roads_help_from_rivals_alone()
    {
        Fire(m_user, Glimlet.ScreenEffectSoundwave);
        m_race.Frames(60);
        Assert.All(RaceRunner.Racers.Characters.Where(racer => !racer.Params.IsSpeedBoosting), racer => Assert.Equal(racer.IsOpponentTo(m_user), racer.Params.SplineInfluence == 0));
        Assert.True(m_race.RunUntil(() => m_user.Params.ActiveWeapons.Count == 0, 12));
        m_race.Frames(1);
        Assert.All(RaceRunner.Racers.Characters, racer => Assert.NotEqual(0, racer.Params.SplineInfluence));
    }

    /// <summary>A lost answer must not keep a racer from firing.</summary>
    [Fact]
    public void Once_the_server_says_what_a_racer_holds_it_can_fire_again()
    {
        WeaponManager.Instance!.Warmup(Glimlet.ProjectileRocket, 1, -1, m_user, null, RaceRunner.Session.FixedServerTimeMilliseconds + 250);
        m_user.AssignPowerup(Glimlet.ProjectileRocket, 1, instant: true, steal: false);
        Assert.False(WeaponManager.Instance.CanActivateWeapon(m_user));
        m_user.SyncState(Glimlet.ProjectileRocket, 1, 0);
        Assert.True(WeaponManager.Instance.CanActivateWeapon(m_user));
    }

    /// <summary>Also when a race server lets it fire only then.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_is_hit_while_charging_lightning_strikes_nobody(bool serverIsSlow)
    {
        Put(m_rival, m_user, 30);
        long trigger = RaceRunner.Session.FixedServerTimeMilliseconds + 250;
        if (serverIsSlow)
        {
            WeaponManager.Instance!.Warmup(Glimlet.ProjectileLightning, 1, -1, m_user, null, trigger);
        }
        else
        {
            Fire(m_user, Glimlet.ProjectileLightning);
        }
        m_race.Frames(3);
        m_user.TakeObstacleHit(ObstacleCollision.Density.Medium, 0);
        m_race.Frames(3);
        if (serverIsSlow)
        {
            m_user.OnWeaponFire(Glimlet.ProjectileLightning, 1, -1, null, trigger, networkId: 1000);
        }
        m_race.Frames(60 * 6);
        Assert.DoesNotContain(m_rival, m_struck);
    }

    private bool Catches(Character defender, Character attacker)
    {
        m_race.Frames(60);
        defender.ClearPowerup(instant: true, steal: false);
        Fire(defender, Glimlet.ShieldVortex);
        Weapon vortex = defender.Params.ActiveWeapons.Last();
        m_race.RunUntil(() => vortex.State == Weapon.ProjectileState.Tracking, 2);
        foreach (Character other in RaceRunner.Racers.Characters.Where(racer => racer != defender))
        {
            Put(other, defender, other == attacker ? -20 : -40);      // nobody else is in the rocket's way
        }
        m_struck.Clear();
        Fire(attacker, Glimlet.ProjectileRocket);
        return m_race.RunUntil(() => defender.Params.GetPowerupType() == Glimlet.ProjectileRocket, 2) && vortex.IsDisperseStateActiveOrPending;
    }

    private static ObstacleCollision[] Slabs()
    {
        List<RumbletObstacleCollision> slabs = [];
        Scenes.FindComponents(includeInactive: false, slabs);
        return [.. slabs];
    }

    private static void Fire(Character racer, Glimlet powerup)
    {
        racer.ClearPowerup(instant: true, steal: false);
        racer.AssignPowerup(powerup, 1, instant: true, steal: false);
        WeaponManager.TriggerPowerup(racer);
    }

    /// <summary>Fires, and waits until the weapon is at work.</summary>
    private Weapon Release(Character racer, Glimlet powerup)
    {
        Fire(racer, powerup);
        Weapon weapon = racer.Params.ActiveWeapons[^1];
        Assert.True(m_race.RunUntil(() => weapon.State == Weapon.ProjectileState.Tracking, 2));
        return weapon;
    }

    /// <summary>Puts one racer so many metres before another.</summary>
    private static void Put(Character racer, Character other, float ahead) => Put(racer, other.CurrentPosition + (other.Transform.Forward * ahead), other.CurrentRotation);

    /// <summary>Puts a racer so near before something on the road that it cannot but drive into it, or further away.</summary>
    private static void PutBefore(Character racer, Component thing, float metres = 4)
    {
        Quaternion road = RaceWorldInformation.GetObjectLocation(thing) is var location && TracksLoader.Instance!.CurrentTrack!.GetTrackPieceFromID(location.TrackPieceID) is { } piece
            ? RoadAt(piece, location.SplineDistance) : Quaternion.Identity;
        Put(racer, thing.Transform.Position - (Vector3.Transform(Vector3.UnitZ, road) * metres), road);
    }

    private static Quaternion RoadAt(RuntimeTrackPiece piece, float distance)
    {
        (Vector3 position, Quaternion road) = (default, Quaternion.Identity);
        piece.Spline.GetPositionOnSplineWithDistance(distance).GetTransform(ref position, ref road);
        return road;
    }

    private static void Put(Character racer, Vector3 place, Quaternion rotation)
    {
        racer.SetTransform(place, rotation);
        racer.TrackMovementController.SnapToTrack(place, rotation);
    }
}
