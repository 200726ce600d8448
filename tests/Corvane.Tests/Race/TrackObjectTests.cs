using System.Globalization;
using System.Xml.Linq;
using Corvane.Meta.Tutorial;
using Corvane.Race.Net;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>One racer is set down before a thing on the road and drives into it.</summary>
public sealed class TrackObjectTests : IDisposable
{
    private const float RunUp = 12;

    private readonly RaceRunner m_race = new();
    private readonly List<CharacterEffectType> m_effects = [];
    private Character m_racer = null!;

    public void Dispose() => m_race.Dispose();

    [Fact]
    public void An_item_box_goes_to_whoever_takes_it_and_grows_back()
    {
        PowerUp box = DriveInto<PowerUp>(_ => true);
        Collider collider = box.GetComponent<Collider>()!;
        Assert.True(m_race.RunUntil(() => !collider.Enabled, 1), "the box was not taken");
        Assert.Contains(CharacterEffectType.CharacterPowerupPickUpCollect, m_effects);
        Assert.True(m_race.RunUntil(() => m_racer.Params.GetPowerupType() != 0, 2), "there was nothing in the box");
        Assert.True(m_race.RunUntil(() => collider.Enabled, 10), "the box never came back");
    }

    [Fact]
    public void A_dash_pad_pushes_each_racer_once_in_three_seconds()
    {
        Dashpad pad = DriveInto<Dashpad>(_ => true);
        Assert.True(m_race.RunUntil(() => m_racer.Params.IsSpeedBoosting, 1), "no boost");
        m_race.Frames(60);
        Assert.InRange(m_racer.CurrentSpeed, 58, 75);
        Assert.Equal(1, m_effects.Count(effect => effect == CharacterEffectType.CharacterDashPadding));
        SetDownBefore(pad);
        m_race.Frames(30);
        Assert.Equal(1, m_effects.Count(effect => effect == CharacterEffectType.CharacterDashPadding));
    }

    [Fact]
    public void A_barrier_costs_speed_breaks_and_comes_back()
    {
        ObstacleCollision barrier = DriveInto<ObstacleCollision>(obstacle => obstacle.Type == ObstacleCollision.Density.Small, runUp: 5);
        float before = m_racer.CurrentSpeed;
        Assert.True(m_race.RunUntil(() => !barrier.Collider!.Enabled, 1), "the racer drove through");
        m_race.Frames(1);
        Assert.InRange(m_racer.CurrentSpeed, before - 30, before - 15);        // it may graze the edge on the way
        Assert.Contains(CharacterEffectType.ObstacleSmall, m_effects);
        m_race.Frames(4 * 60);
        Assert.False(barrier.Collider!.Enabled);
        Assert.True(m_race.RunUntil(() => barrier.Collider!.Enabled, 2));
    }

    [Fact]
    public void The_scenery_stirs_as_the_player_passes_and_rests_again()
    {
        SetPieceTrigger place = DriveInto<SetPieceTrigger>(_ => true);
        SceneObject birds = place.Transform.GetChild(0).SceneObject;
        Assert.False(birds.ActiveSelf);
        Assert.True(m_race.RunUntil(() => birds.ActiveSelf, 1), "nothing stirred");
        Assert.True(m_race.RunUntil(() => !birds.ActiveSelf, 8), "it never rests");
    }

    [Fact]
    public void Places_on_the_road_tell_the_tutorial_once_and_make_the_player_fire()
    {
        Start();
        RoadFrame road = TracksLoader.Instance!.CurrentTrack!.Course!.Main.Frame(60);
        string ahead = string.Create(CultureInfo.InvariantCulture, $"0 {road.Position.Y} {road.Position.Z + RunUp}");
        new SceneReader("test", _ => null).Read(XElement.Parse($"""
            <Scene>
              <Object name="place" layer="Powerup" position="{ahead}">
                <BoxCollider isTrigger="true" size="40 8 2"/>
                <FTUEActionGenerator m_action="BendAhead"/>
              </Object>
              <Object name="show" layer="Powerup" position="{ahead}">
                <BoxCollider isTrigger="true" size="40 8 2"/>
                <InputForceTrigger m_forcePowerup="true"><m_filter m_filterType="OnlyPlayer"/></InputForceTrigger>
              </Object>
            </Scene>
            """, LoadOptions.SetLineInfo));
        List<string> told = [];
        FTUEManager.Instance!.OnFTUEAction += told.Add;
        m_racer.ClearPowerup(instant: true, steal: false);
        m_racer.AssignPowerup(Glimlet.BoostSpeed, 1, instant: true, steal: false);
        m_race.Frames(1);
        SetDown(road.Position, road.Rotation);
        Assert.True(m_race.RunUntil(() => m_racer.Params.PowerupBoostActive, 3), "nothing was fired");
        Assert.Equal(["BendAhead"], told);
    }

    /// <summary>Seconds after the first hit, of a hit reported late, and whether it still counts on an obstacle that returns after five.</summary>
    [Theory]
    [InlineData(4, 4, true)]
    [InlineData(4, 1, true)]
    [InlineData(8, 2, false)]
    [InlineData(1, 60, true)]
    public void Late_reports_of_hits_count_until_the_obstacle_returns(int now, int hitAt, bool counts)
    {
        ObstacleCollision barrier = DriveInto<ObstacleCollision>(obstacle => obstacle.Type == ObstacleCollision.Density.Small);
        long start = RaceRunner.Session.FixedServerTimeMilliseconds;
        m_racer.EnableMovement(false);
        m_race.Frames(now * 60);
        Assert.Equal(counts, barrier.ValidateCollisionTime(start + (hitAt * 1000)));
        barrier.OnObstacleHit(null);
        Assert.True(m_race.RunUntil(() => barrier.Collider!.Enabled, 6), "a time ahead of the clock keeps the obstacle away");
    }

    [Fact]
    public void Rings_are_taken_by_driving_through_them()
    {
        Start();
        RingStreak streak = TracksLoader.Instance!.CurrentTrack!.RingManager.StreakList.First(streak => streak.RingPoints[streak.RingPoints.Length / 2].Position.Y - streak.RingPoints[0].Position.Y < 2);
        SetDown(streak.RingPoints[0].Position - (Vector3.Transform(Vector3.UnitZ, streak.RingPoints[0].Rotation) * 3), streak.RingPoints[0].Rotation);
        int before = m_racer.Params.RingsCollected;
        m_race.Frames(30);
        Assert.InRange(m_racer.Params.RingsCollected - before, 3, 9);
        Assert.True(m_race.RunUntil(() => streak.RingPoints.All(ring => ring.Active), 5), "the rings never came back");
    }

    [Fact]
    public void Rings_over_a_jump_lie_on_the_way_through_the_air()
    {
        Start();
        RingStreak streak = TracksLoader.Instance!.CurrentTrack!.RingManager.StreakList.First(streak =>
        {
            SetDown(streak.RingPoints[0].Position, streak.RingPoints[0].Rotation);
            return m_racer.TrackMovementController.TrackType == KnotTrackType.Jump;
        });
        SetDown(streak.RingPoints[0].Position - (Vector3.Transform(Vector3.UnitZ, streak.RingPoints[0].Rotation) * 20), streak.RingPoints[0].Rotation);
        m_racer.Params.LoseRings();
        m_race.Frames(2 * 60);
        Assert.InRange(m_racer.Params.RingsCollected, streak.RingPoints.Length - 2, streak.RingPoints.Length);
    }

    [Fact]
    public void Whoever_falls_into_a_gap_comes_back()
    {
        Start();
        m_racer.TrackMovementController.TriggerDeathFalling();
        m_race.Frames(60);
        Assert.InRange(m_racer.CurrentPosition.Y, -100, -2);
        Assert.True(m_race.RunUntil(() => m_racer.TrackMovementController.IsRunningState, 2));
        m_race.Frames(60);
        Assert.InRange(m_racer.CurrentPosition.Y, 0, 5);
        Assert.InRange(m_racer.CurrentSpeed, 10, 30);
    }

    [Fact]
    public void A_fish_leaps_over_the_road_ahead_of_the_player()
    {
        Start("kelpmoor_track_Medium_exported");
        SpringLeap leap = Scenes.FindComponent<SpringLeap>(includeInactive: true)!;
        SetDownBefore(leap.Transform.Parent!.GetComponentInParent<SetPieceTrigger>()!, 10);
        Assert.False(leap.SceneObject.ActiveInHierarchy);
        Assert.True(m_race.RunUntil(() => leap.SceneObject.ActiveInHierarchy, 2), "nothing stirs");
        Transform fish = leap.GetComponentInChildren<ModelView>(includeInactive: true)!.Transform;
        (float highest, Vector3 start) = (float.MinValue, fish.Position);
        Assert.True(m_race.RunUntil(() =>
        {
            highest = fish.SceneObject.ActiveInHierarchy ? Math.Max(highest, fish.Position.Y) : highest;
            return !fish.SceneObject.ActiveInHierarchy;
        }, 8), "it never rests");
        Assert.InRange(highest - m_racer.CurrentPosition.Y, 5, 12);
        Assert.Equal(start.Y, fish.Position.Y, 1f);
        Assert.Empty(m_race.Problems);
    }

    [Theory]
    [InlineData(6, CharacterEffectType.CharacterRingsDropped)]
    [InlineData(0, CharacterEffectType.CharacterNoRingsDropped)]
    public void A_hit_scatters_the_rings_that_a_racer_has(int rings, CharacterEffectType shown)
    {
        Start();
        m_race.Frames(10 * 60);                               // right after the start a hit costs no rings
        m_racer.Params.LoseRings();
        for (int i = 0; i < rings; i++)
        {
            m_racer.CollectRing();
        }
        m_racer.OnWeaponHit(1, 3, Glimlet.ProjectileRocket, CharacterEffectType.CharacterWeaponHit);
        Assert.Equal(0, m_racer.Params.RingsCollected);
        Assert.Contains(shown, m_effects);
        m_race.Frames(4 * 60);
        Assert.Empty(m_race.Problems);
    }

    private T DriveInto<T>(Func<T, bool> condition, float runUp = RunUp) where T : Component
    {
        Start();
        List<T> all = [];
        TracksLoader.Instance!.CurrentTrack!.GetComponentsInChildren(false, all);
        T thing = all.Last(condition);        // the first ones others may have taken
        SetDownBefore(thing, runUp);
        return thing;
    }

    private void Start(string track = "dunmere_track_Easy_exported")
    {
        m_race.Start(track, player: true, powerups: [Glimlet.BoostSpeed, Glimlet.ProjectileMine]);
        Assert.True(m_race.RunUntil(() => RaceRunner.Session.GameState == Session.GameStateType.Running, 20));
        m_race.Frames(5 * 60);
        m_racer = RaceRunner.Racers.Player!;
        m_racer.OnEffectTriggered += (effect, play) => m_effects.AddRange(play ? [effect] : []);
    }

    private void SetDownBefore(Component thing, float runUp = RunUp) => SetDown(thing.Transform.Position - (thing.Transform.Forward * runUp), thing.Transform.Rotation);

    private void SetDown(Vector3 place, Quaternion rotation)
    {
        m_racer.SetTransform(place, rotation);
        m_racer.TrackMovementController.SnapToTrack(place, rotation);
    }
}
