using Corvane.Input.Settings;
using Corvane.Localisation;
using Corvane.Meta.Roster;
using Corvane.Platform;
using Corvane.Race.Net;
using Corvane.Race.PowerUps;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Corvane.Ui.Feedback;
using Corvane.Ui.Framework;
using Corvane.Ui.Kit;
using Quillon;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What the player sees of the own power-ups and of those that rivals use.</summary>
public sealed class PowerUpDisplayTests
{
    [Fact]
    public void What_a_box_gives_is_shown_first_and_fired_then()
    {
        using RaceRunner race = Start();
        Character player = RaceRunner.Racers.Player!;
        Assert.True(player.CollectPowerup(out _));
        Assert.True(race.RunUntil(() => player.Params.GetPowerupType() != 0, 2), "there was nothing in the box");
        Assert.False(player.PowerupReadyToDeploy);
        Assert.False(player.TriggerPowerup(out _, out _));
        Assert.Equal(0, HeldModels());
        Assert.True(race.RunUntil(() => player.PowerupReadyToDeploy, 2), "it was never shown");
        race.Frames(30);
        Assert.Equal(player.Params.GetPowerupSpawnCount(), HeldModels());

        for (int uses = HeldModels(); uses > 0; uses--)
        {
            WeaponManager.TriggerPowerup(player);
            race.Frames(90);
        }
        Assert.Equal(0, HeldModels());
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void A_box_of_which_a_lost_server_has_never_heard_closes_when_the_line_is_back()
    {
        using RaceRunner race = Start();
        var player = (CharacterLocal)RaceRunner.Racers.Player!;
        Transform kart = FindAll<PowerupPreviewer>().Single().Transform;
        player.Params.SetPowerupCollectPending();
        player.SetPendingPowerup();
        QXEventDispatch.GenerateEvent("OnCharacterPowerupCollectPending", player);
        Assert.Equal((true, true), (IsAtButton(), IsAtKart()));
        player.SyncState(0, 0, 0);
        Assert.Equal((false, false), (IsAtButton(), IsAtKart()));

        static bool IsAtButton() => FindAll<TakingTurns>().Length > 0;
        bool IsAtKart() => FindAll<ModelView>().Any(model => model.Transform.IsChildOf(kart));
    }

    [Fact]
    public void A_team_mates_gift_is_unwrapped_before_it_can_be_fired()
    {
        using RaceRunner race = Start();
        Character player = RaceRunner.Racers.Player!, mate = RaceRunner.Racers.Characters.First(racer => racer.IsFriendly && racer != player);
        mate.AssignPowerup(Glimlet.ProjectileMine, 2, instant: true, steal: false);
        player.GiftPowerup(Glimlet.ProjectileMine, 2, mate.CharacterSessionIndex);
        race.Frames(10);
        Assert.Contains(FindAll<ModelView>(), model => model.SceneObject.Name == "gift");
        Assert.Contains(FindAll<ViewCharacterGiftTeamMateMessage>(), toast => toast.IsActiveAndEnabled);
        Assert.False(player.PowerupReadyToDeploy);
        Assert.True(race.RunUntil(() => player.PowerupReadyToDeploy, 3), "the gift never came");
        race.Frames(60);
        Assert.Equal(2, HeldModels());
        Assert.DoesNotContain(FindAll<ModelView>(), model => model.SceneObject.Name == "gift");
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void A_gift_for_the_second_place_is_unwrapped_also_while_a_box_opens()
    {
        using RaceRunner race = Start([Characters.Noctel, Characters.Vesque, Characters.Tolvek]);
        var player = (CharacterLocal)RaceRunner.Racers.Player!;
        Character mate = RaceRunner.Racers.Characters.First(racer => racer.IsFriendly && racer != player);
        Assert.True(player.CollectPowerup(out _));
        Assert.True(race.RunUntil(() => player.PowerupReadyToDeploy, 4), "there was nothing in the box");
        Assert.True(player.GiftPowerup(Glimlet.ProjectileMine, 1, mate.CharacterSessionIndex));
        Assert.True(player.IsSecondaryGifting);
        Assert.True(race.RunUntil(() => !player.IsSecondaryGifting, 2), "the gift stays wrapped");
        race.Frames(60);
        Assert.DoesNotContain(FindAll<ModelView>(), model => model.SceneObject.Name == "gift");
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void While_the_second_power_up_moves_up_the_button_shows_it_and_is_never_empty()
    {
        using RaceRunner race = Start([Characters.Noctel, Characters.Vesque, Characters.Tolvek]);
        Character player = RaceRunner.Racers.Player!;
        PowerUpButton button = FindAll<PowerUpButton>().Single(one => one is not SecondaryPowerUpButton);
        player.AssignPowerup(Glimlet.ProjectileMine, 1, instant: true, steal: false);
        player.AssignPowerup(Glimlet.ProjectileLaser, 1, instant: true, steal: false);
        button.Action_ButtonPressed();
        List<Image> shown = [];
        Assert.True(race.RunUntil(() =>
        {
            button.GetComponentsInChildren(includeInactive: false, shown);
            Assert.Contains(shown, image => image.Sprite == GlimletManager.GetRaceSpriteFor(Glimlet.ProjectileLaser));
            return player.PowerupReadyToDeploy;
        }, 0.8f), "the second power-up cannot be fired when it has moved up");
    }

    /// <summary>The rival's comes out of the pool into which the team-mate's has gone.</summary>
    [Theory]
    [InlineData(Glimlet.ProjectileMine)]
    [InlineData(Glimlet.ProjectileBomb)]
    [InlineData(Glimlet.ProjectileQuake)]
    [InlineData(Glimlet.ProjectileTrail)]
    [InlineData(Glimlet.ProjectileLightning)]
    public void What_the_own_team_leaves_on_the_road_is_faded_and_a_rivals_never(Glimlet powerup)
    {
        using var race = new RaceRunner();
        race.Start(player: true, powerups: [Glimlet.BoostSpeed], laps: 9);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 30));
        race.Frames(240);
        Dictionary<CharacterRoles, float> palest = [];
        foreach (Character owner in RaceRunner.Racers.Characters.OrderBy(racer => racer.IsOpponent))
        {
            WeaponManager.Instance!.OnFire(powerup, 1, 0, owner, null, RaceRunner.Session.FixedServerTimeMilliseconds + 250, networkID: 0);
            Weapon weapon = owner.Params.ActiveWeapons[^1];
            CharacterRoles role = owner.SessionPlayer!.Role;
            Assert.True(race.RunUntil(() =>
            {
                palest[role] = Alphas(weapon).Append(palest.GetValueOrDefault(role, 1)).Min();
                return !weapon.IsActiveAndEnabled && FindAll<RumbletObstacleCollision>().Length == 0;
            }, 40));
        }
        Assert.All(palest, one => Assert.True(one.Key is CharacterRoles.FriendlyDominant or CharacterRoles.FriendlySupportive ? one.Value < 0.5f : one.Value == 1));
        Assert.Empty(race.Problems);

        // slabs and clouds stand apart from their weapon, and slime hangs on the kart
        static IEnumerable<float> Alphas(Weapon weapon) => weapon is WeaponBoostTrail
            ? FindAll<ColliderTrailProvider>().Select(slime => ((BandRenderer)slime.TrailRenderer!).Colour.A)
            : FindAll<MeshRenderer>().Where(model => model.Transform.IsChildOf(WeaponManager.Instance!.Transform)).Select(model => model.Alpha);
    }

    [Fact]
    public void A_rivals_soundwave_covers_the_view_with_bubbles_that_can_be_burst()
    {
        using RaceRunner race = Start();
        Character rival = RaceRunner.Racers.Characters.First(racer => racer.IsOpponent);
        WeaponManager.Instance!.OnFire(Glimlet.ScreenEffectSoundwave, 1, 0, rival, null, RaceRunner.Session.FixedServerTimeMilliseconds, networkID: 0);
        race.Frames(60);
        ScreenObstruction[] bubbles = Bubbles();
        Assert.InRange(bubbles.Length, 3, 8);
        Assert.Contains(FindAll<ViewAttackFeedbackMessage>(), toast => toast.IsActiveAndEnabled);       // tells whose they are

        bubbles[0].HandleTap();
        race.Frames(60);
        Assert.Equal(bubbles.Length - 1, Bubbles().Length);
        Assert.DoesNotContain(bubbles[0], Bubbles());
        Assert.True(race.RunUntil(() => Bubbles().Length == 0, 8), "bubbles stay for ever");
        Assert.Empty(race.Problems);
    }

    [Fact]
    public void Why_nothing_can_be_fired_beside_a_ghost_is_told_only_while_that_is_so()
    {
        using RaceRunner race = Start();
        Character player = RaceRunner.Racers.Player!;
        foreach (bool isNear in (bool[])[true, false, true, false])
        {
            player.TriggerPowerupInRange(Glimlet.ShieldGhost, isNear);
            race.Frames(30);
            Assert.Equal(isNear, FindAll<ToolTipViewController>().Any(tip => tip.MessageString == StringTable.GetString("FEEDBACK_POWER_UP_BLOCKED")));
        }
    }

    [Fact]
    public void The_button_tells_that_a_boost_has_to_wait_for_the_last_one_and_a_shield_has_not()
    {
        using RaceRunner race = Start();
        Character player = RaceRunner.Racers.Player!;
        PowerUpButton button = FindAll<PowerUpButton>().Single(one => one is not SecondaryPowerUpButton);
        Hold(Glimlet.BoostSpeed, 2);
        Assert.False(button.MustWait);
        Assert.Equal(1, Fire());
        Assert.True(button.MustWait);
        Assert.Equal(1, Fire());
        Hold(Glimlet.ShieldVortex, 1);
        Assert.False(button.MustWait);
        Hold(Glimlet.BoostSpeed, 1);
        Assert.True(button.MustWait);
        Assert.True(race.RunUntil(() => !button.MustWait, 5));
        Assert.Equal(0, Fire());

        void Hold(Glimlet powerup, int uses)
        {
            player.ClearPowerup(instant: true, steal: false);
            player.AssignPowerup(powerup, uses, instant: true, steal: false);
            race.Frames(1);
        }

        int Fire()
        {
            button.Action_ButtonPressed();
            race.Frames(30);
            return player.Params.GetPowerupSpawnCount();
        }
    }

    private static RaceRunner Start(Characters[]? drivers = null)
    {
        var race = new RaceRunner();
        race.Start(player: true, powerups: [Glimlet.ProjectileRocket, Glimlet.ProjectileMine], drivers: drivers);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 30));
        race.Frames(30);
        return race;
    }

    private static ScreenObstruction[] Bubbles() => FindAll<ScreenObstruction>();

    /// <summary>The small models that hang at the player's kart.</summary>
    private static int HeldModels() => FindAll<ModelView>().Count(model => model.Transform.Parent?.SceneObject.Name.StartsWith("held", StringComparison.Ordinal) == true);

    /// <summary>Those that are shown.</summary>
    private static T[] FindAll<T>() where T : Component
    {
        List<T> found = [];
        Scenes.FindComponents(includeInactive: false, found);
        return [.. found];
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_has_never_used_a_power_up_is_shown_how_beside_the_button_until_it_has_happened(bool isOnLeft)
    {
        using var race = new RaceRunner();
        SettingsManager.Instance!.GlimletControlsInverted = isOnLeft;
        race.Start(player: true);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        Character player = RaceRunner.Racers.Player!;
        player.AssignPowerup(Glimlet.ProjectileMine, 1, instant: true, steal: false);
        Assert.True(race.RunUntil(() => OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.gesture_hint), isOnLeft ? 9 : 4));
        race.Frames(10);
        Rect hint = Assert.Single(FindAll<HUDGestureOverlay>()).GetComponentInChildren<Text>()!.RectTransform.ScreenRect, half = new(isOnLeft ? 0 : Screen.Width / 2f, 0, Screen.Width / 2f, Screen.Height);
        Assert.True(half.Contains(hint), $"the hint is at {hint}");
        Assert.DoesNotContain(FindAll<DeviceSigns>(), lines => ((RectTransform)lines.Transform).ScreenRect.Overlaps(hint));

        QXEventDispatch.GenerateEvent(EventNames.ConnectionQualityChanged, ConnectionBase.ConnectionStatus.LostPermenantly);
        race.Frames(60);
        Assert.False(OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.gesture_hint), "the hint lies over the notice that the race server is lost");
        QXEventDispatch.GenerateEvent(EventNames.ConnectionQualityChanged, ConnectionBase.ConnectionStatus.Good);
        Assert.True(race.RunUntil(() => OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.gesture_hint), 4));

        WeaponManager.TriggerPowerup(player);
        race.Frames(60);
        Assert.False(OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.gesture_hint));
        player.AssignPowerup(Glimlet.ProjectileMine, 1, instant: true, steal: false);
        race.Frames(300);
        Assert.False(OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.gesture_hint));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_second_power_up_hides_no_rings_on_either_side(bool isOnLeft)
    {
        using var race = new RaceRunner();
        SettingsManager.Instance!.GlimletControlsInverted = isOnLeft;
        race.Start(player: true, drivers: [Characters.Zarnox, Characters.Drelk, Characters.Ferrodyne]);
        Assert.True(race.RunUntil(() => RaceRunner.Session.IsRunning, 20));
        race.Frames(10);
        Rect second = ((RectTransform)Assert.Single(FindAll<SecondaryPowerUpButton>()).Transform).ScreenRect;
        Assert.False(FindAll<Image>().Single(image => image.Sprite?.Name == "resource_ring").RectTransform.ScreenRect.Overlaps(second), $"the second power-up is at {second}");
    }

    [Fact]
    public void A_line_of_text_above_the_road_covers_no_toast()
    {
        using RaceRunner race = Start();
        InfoBar.Instance!.ShowMissionInfoBar("The edge slows you down.");
        for (int i = 0; i < 2; i++)
        {
            FeedbackMessageDispatcher.GenerateCharacterFeedbackMessage(Characters.Drelk, Team.TeamB, "Ouch!");
        }
        race.Frames(60);
        Rect text = ((RectTransform)InfoBar.Instance!.Transform).ScreenRect;
        Assert.False(((RectTransform)Assert.Single(FindAll<ViewFeedbackMessage>()).Transform).ScreenRect.Overlaps(text));
    }

    [Fact]
    public void A_line_of_text_above_the_road_waits_until_a_countdown_has_gone()
    {
        using RaceRunner race = Start();
        InfoBar.Instance!.ShowMissionInfoBar("The edge slows you down.");
        Assert.True(race.RunUntil(IsSeen, 3));
        QXEventDispatch.GenerateEvent("OnStartRaceCountdown", true);
        race.Frames(5);
        Assert.False(IsSeen());

        static bool IsSeen() => InfoBar.Instance!.IsShown && CanvasGroup.Allows(InfoBar.Instance.SceneObject, group => group.Alpha > 0);
    }
}
