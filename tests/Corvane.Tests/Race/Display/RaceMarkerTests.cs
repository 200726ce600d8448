using Corvane.Data.Drivers;
using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Corvane.Screens.Flow;
using Quillon;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What stands on and over racers on the road.</summary>
public sealed class RaceMarkerTests : IDisposable
{
    private readonly RaceRunner m_race = new();

    public RaceMarkerTests()
    {
        m_race.Start(player: true);
        Assert.True(m_race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        m_race.Frames(2);
    }

    private static Character Player => RaceRunner.Racers.Player!;

    private static Character Rival => RaceRunner.Racers.Characters.First(racer => racer.IsOpponentDominant);

    public void Dispose() => m_race.Dispose();

    [Fact]
    public void Everyone_but_the_player_bears_a_team_and_the_rival_leader_a_name()
    {
        Assert.Equal(RaceRunner.Racers.Characters.Where(racer => racer != Player), RaceRunner.Racers.Characters.Where(racer => racer.GetComponentInChildren<ViewTeamPlayerIndicator>() != null));
        Assert.NotEqual(CharacterDefinition.Get(Rival.CharacterID)!.Name, Rival.SessionPlayer!.Name);
        Assert.Empty(m_race.Problems);
    }

    [Fact]
    public void A_rocket_marks_whom_it_follows_until_it_is_gone()
    {
        LockOnWarning warning = Scenes.FindComponent<LockOnWarning>(includeInactive: true)!;
        Assert.False(warning.SceneObject.ActiveInHierarchy);

        WeaponManager.Instance!.OnFire(Glimlet.ProjectileHoming, 1, 0, Rival, Player, RaceRunner.Session.FixedServerTimeMilliseconds, networkID: 0);
        m_race.Frames(2);
        Assert.True(warning.SceneObject.ActiveInHierarchy);
        Assert.True(Math.Abs(warning.Transform.Position.X - Player.Transform.Position.X) < 0.01f);

        Assert.True(m_race.RunUntil(() => !warning.SceneObject.ActiveInHierarchy, 30), "the warning stays");
        Assert.Empty(m_race.Problems);
    }

    /// <summary>The course goes before the last weapon.</summary>
    [Fact]
    public void A_race_can_be_left_while_a_rocket_follows_the_player()
    {
        WeaponManager.Instance!.OnFire(Glimlet.ProjectileHoming, 1, 0, Rival, Player, RaceRunner.Session.FixedServerTimeMilliseconds, networkID: 0);
        m_race.Frames(2);
        Assert.True(Scenes.FindComponent<LockOnWarning>(includeInactive: true)!.SceneObject.ActiveInHierarchy);
        GameFlow.Instance!.LeaveRace();
        Assert.True(m_race.RunUntil(() => !GameFlow.Instance.RaceFlowInProgress, 10));
        Assert.Empty(m_race.Problems);
    }

    /// <summary>There it flies away from the player for a while.</summary>
    [Fact]
    public void A_rocket_that_follows_round_a_hairpin_is_warned_of_all_the_way()
    {
        GameFlow.Instance!.LeaveRace();
        Assert.True(m_race.RunUntil(() => !GameFlow.Instance.RaceFlowInProgress, 10));
        m_race.Start("mirevale_track_Hard_exported", player: true);
        Assert.True(m_race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        SetDown(Player, "heron+130");
        Player.EnableMovement(false);
        SetDown(Rival, "heron-70");
        WeaponManager.Instance!.OnFire(Glimlet.ProjectileHoming, 1, 0, Rival, Player, RaceRunner.Session.FixedServerTimeMilliseconds, networkID: 0);
        LockOnWarning warning = Scenes.FindComponent<LockOnWarning>(includeInactive: true)!;
        Assert.True(m_race.RunUntil(() => warning.NormalizedTimeUntilImpact > 0, 1), "no warning");
        for (float before = 1; warning.SceneObject.ActiveInHierarchy && before > 0.05f; before = warning.NormalizedTimeUntilImpact)
        {
            m_race.Frames(1);
            Assert.True(warning.GetComponentInParent<Canvas>()!.Enabled, $"the warning goes out {before * 5:F1} s before the impact");
            Assert.InRange(warning.NormalizedTimeUntilImpact, 0, before + 0.02f);
        }
        Assert.Empty(m_race.Problems);

        static void SetDown(Character racer, string place)
        {
            Course course = TracksLoader.Instance!.CurrentTrack!.Course!;
            RoadFrame frame = course.Main.Frame(course.Place(place));
            racer.SetTransform(frame.Position, frame.Rotation);
            racer.TrackMovementController.SnapToTrack(frame.Position, frame.Rotation);
        }
    }

    [Fact]
    public void What_comes_from_behind_is_pointed_to_until_it_is_seen()
    {
        PutBeforePlayer(-45);
        WeaponManager.Instance!.OnFire(Glimlet.ProjectileRocket, 1, 0, Rival, Player, RaceRunner.Session.FixedServerTimeMilliseconds, networkID: 0);
        m_race.Frames(4);
        HazardWarning warning = Scenes.FindComponent<HazardWarning>()!;
        Vector3 pointer = warning.Transform.Position;
        Assert.True(pointer.Y < Screen.Height / 2f, $"it points up: {pointer}");
        Assert.True(m_race.RunUntil(() => !warning.SceneObject.ActiveInHierarchy, 10), "the pointer stays");
        Assert.Empty(m_race.Problems);
    }

    [Fact]
    public void Whoever_holds_a_homing_rocket_sees_the_next_rival_ahead_marked()
    {
        ViewTarget marker = CharacterDefaultParameters.Instance!.GetComponentInChildren<ViewTargetCompositeIndicator>(includeInactive: true)!;
        Transform picture = marker.Transform.Children[0];
        Assert.True(m_race.RunUntil(() => SeekerStrikeTarget.GetTargetCharacter(Player) != null, 60), "no rival ever leads");
        m_race.Frames(60);                                              // until the lead is clear
        PutBeforePlayer(20);
        foreach (Glimlet straight in (Glimlet[])[Glimlet.ProjectileRocket, Glimlet.ProjectileLaser])
        {
            Hold(straight);
            m_race.Frames(2);
            Assert.False(picture.SceneObject.ActiveInHierarchy, $"{straight} marks somebody");
        }
        Player.ClearPowerup(instant: true, steal: false);
        ((CharacterLocal)Player).SetPendingPowerup();                   // as in a box
        Player.AssignPowerup(Glimlet.ProjectileHoming, 1, instant: false, steal: false);
        m_race.Frames(20);
        Assert.False(picture.SceneObject.ActiveInHierarchy, "the mark tells what is in the box before it opens");
        Assert.True(m_race.RunUntil(() => picture.SceneObject.ActiveInHierarchy, 5), "nobody is marked");
        Assert.Same(Player.TargetCharacter!.Transform, marker.TargetTransform);
        Assert.True(Vector3.Distance(picture.Position, Camera.Main!.WorldToScreen(marker.TargetTransform!.Position + Vector3.UnitY) with { Z = 0 }) < 2);

        Player.ClearPowerup(instant: true, steal: false);
        Assert.True(m_race.RunUntil(() => !picture.SceneObject.ActiveInHierarchy, 1), "the marker stays");
        Assert.Empty(m_race.Problems);
    }

    [Fact]
    public void Whoever_leaves_the_window_twice_in_a_pause_still_sees_whom_a_rocket_would_follow()
    {
        Assert.True(m_race.RunUntil(() => SeekerStrikeTarget.GetTargetCharacter(Player) != null, 60), "no rival ever leads");
        Hold(Glimlet.ProjectileHoming);
        Transform picture = CharacterDefaultParameters.Instance!.GetComponentInChildren<ViewTargetCompositeIndicator>(includeInactive: true)!.Transform.Children[0];
        Assert.True(m_race.RunUntil(() => picture.SceneObject.ActiveInHierarchy, 5), "nobody is marked");
        for (int i = 0; i < 2; i++)
        {
            m_race.Focus(false);
            m_race.Frames(2);
            m_race.Focus(true);
            m_race.Frames(60);
        }
        QXEventDispatch.GenerateEvent("OnFinishedRaceCountdown");
        m_race.Frames(60);
        Assert.True(m_race.RunUntil(() => picture.SceneObject.ActiveInHierarchy, 5), "the mark is gone for good");
    }

    [Fact]
    public void What_a_rival_has_stolen_is_gone_from_the_players_kart()
    {
        PowerupPreviewer shown = Scenes.FindComponent<PowerupPreviewer>()!;
        Rival.ClearPowerup(instant: true, steal: false);
        Hold(Glimlet.ProjectileMine);
        m_race.Frames(2);
        Assert.True(shown.IsReadyToDeploy);

        Rival.StealPowerup([Player.CharacterSessionIndex]);
        m_race.Frames(2);
        Assert.Equal(Glimlet.ProjectileMine, Rival.Params.GetPowerupType());
        Assert.False(shown.IsReadyToDeploy);
        Assert.Empty(m_race.Problems);
    }

    [Fact]
    public void Names_and_faces_follow_the_racers_until_they_are_through()
    {
        Scenes.Load("s_kit_race", LoadMode.Additive);
        m_race.Frames(2);
        (List<PlayerNameplate> plates, List<VerticalProgressBar> faces) = ([], []);
        Scenes.FindComponents(includeInactive: true, plates);
        Scenes.FindComponents(includeInactive: true, faces);
        PlayerNameplate plate = plates.First(plate => plate.TargetCharacter == Rival);
        VerticalProgressBar face = faces.First(bar => bar.TargetCharacter == Rival);
        Assert.DoesNotContain(plates, plate => plate.TargetCharacter == Player);
        Assert.True(m_race.RunUntil(() => !InfoBar.Instance!.IsShown, 10), "the task of the race stays before the names");
        PutBeforePlayer(20);
        m_race.Frames(2);
        Assert.True(plate.SceneObject.ActiveInHierarchy);
        float height = face.LocalYPosition;

        Assert.True(m_race.RunUntil(() => Rival.IsFinished, 300), "the rival never arrives");
        m_race.Frames(2);
        Assert.False(plate.SceneObject.ActiveSelf);
        Assert.True(face.LocalYPosition > height + 100, $"{height} {face.LocalYPosition}");
        Assert.Empty(m_race.Problems);
    }

    [Fact]
    public void Water_splashes_under_racers_until_a_second_after_they_have_left_it()
    {
        Scenes.Load("s_kit_race", LoadMode.Additive);
        Transform water = Scenes.FindComponent<WaterPlaneSplasher>()!.Transform;
        water.Position = new Vector3(0, 1000, 0);
        m_race.Frames(2);
        Assert.Equal(6, water.Children.Count(splash => splash.SceneObject.ActiveSelf));

        water.Position = new Vector3(0, -1000, 0);
        m_race.Frames(30);
        Assert.Equal(6, water.Children.Count(splash => splash.SceneObject.ActiveSelf));
        m_race.Frames(60);
        Assert.DoesNotContain(water.Children, splash => splash.SceneObject.ActiveSelf);
        Assert.Empty(m_race.Problems);
    }

    private static void PutBeforePlayer(float metres)
    {
        Vector3 place = Player.CurrentPosition + (Player.Transform.Forward * metres);
        Rival.SetTransform(place, Player.CurrentRotation);
        Rival.TrackMovementController.SnapToTrack(place, Player.CurrentRotation);
    }

    private static void Hold(Glimlet powerup)
    {
        Player.ClearPowerup(instant: true, steal: false);
        Player.AssignPowerup(powerup, 1, instant: true, steal: false);
    }
}
