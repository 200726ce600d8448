using Corvane.Data.Drivers;
using Corvane.Meta.Roster;
using Corvane.Platform;
using Corvane.Race.Presentation;
using Corvane.Race.Simulation;
using Corvane.Screens.Flow;
using Quillon;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>What is seen of racers beyond their way.</summary>
public sealed class RacerLooksTests : IDisposable
{
    private readonly RaceRunner m_race = new();

    public void Dispose() => m_race.Dispose();

    [Fact]
    public void Every_driver_has_manners_whose_gestures_exist()
    {
        DriverManners manners = Engine.Resources.Load<DriverManners>("driver_manners")!;
        foreach (CharacterDefinition driver in CharacterDefinition.GetAll().Where(driver => !driver.IsCharacterVariant))
        {
            Animator animator = new SceneObject(driver.Tag!).AddComponent<Animator>();
            manners.Teach(animator, driver.Tag!);
            Assert.All(animator.States.Skip(1), state => Assert.True(state.Clip!.Length > 0, $"{driver.Tag}: {state.Name}"));
        }
    }

    /// <summary>Each letter asks for a larger or a smaller racer; the result tells which of them it followed.</summary>
    [Theory]
    [InlineData("--", "y.")]
    [InlineData("-+", "yy")]
    [InlineData("+-", "yy")]
    [InlineData("--+-", "y...")]
    [InlineData("--++", "y..y")]
    public void A_racer_changes_its_size_when_the_balance_turns(string asked, string followed)
    {
        m_race.Start(player: true);
        Assert.True(m_race.RunUntil(() => RaceRunner.Racers?.Player.OrNull()?.IsInitialised == true, 20));
        CharacterScaler scaler = RaceRunner.Racers.Player!.CharacterScaler;
        string result = string.Concat(asked.Select(way => scaler.Play(way == '+' ? CharacterScaler.Type.ScaleUp : CharacterScaler.Type.ScaleDown) ? 'y' : '.'));
        Assert.Equal(followed, result);
    }

    /// <summary>A break can begin while the karts are there, or gone.</summary>
    [Theory]
    [InlineData(8)]
    [InlineData(12)]
    public void Karts_that_are_gone_and_back_by_turns_are_there_while_the_race_stands(int frames)
    {
        m_race.Start(player: true);
        Assert.True(m_race.RunUntil(() => RaceRunner.Session?.IsRunning == true, 20));
        foreach (Character racer in RaceRunner.Racers.Characters)
        {
            racer.Invincibility.Trigger(2, flash: true, playEffect: false);
        }
        m_race.Frames(frames);
        Assert.Equal(frames < 10, RaceRunner.Racers.Player!.IsVisible);
        QXEventDispatch.GenerateEvent(EventNames.OnGamePause);
        m_race.Frames(30);
        Assert.All(RaceRunner.Racers.Characters, racer => Assert.True(racer.IsVisible));
    }

    [Fact]
    public void A_kart_wears_gold_and_mist_and_is_itself_again()
    {
        m_race.Start(player: true);
        Assert.True(m_race.RunUntil(() => RaceRunner.Racers?.Player.OrNull()?.IsInitialised == true, 20));
        Character player = RaceRunner.Racers.Player!;
        CarPartVisualConfigurer look = player.BaseVisualConfigurer!;
        MeshRenderer kart = Add("kart_paint"), driver = Add("plain");
        look.Initialise(player);

        look.SetVariant(CarPartVisualConfigurer.Variant.Golden);
        Assert.Equal(("kart_golden", "plain"), Worn());
        player.SetMaterialEffect(CharacterMaterialEffectComponent.Type.GlimletGhostEffect, active: true);
        Assert.Equal(("ghostly", "ghostly"), Worn());
        player.SetMaterialEffect(CharacterMaterialEffectComponent.Type.GlimletGhostEffect, active: false);
        Assert.Equal(("kart_paint", "plain"), Worn());

        (string, string) Worn() => (kart.SharedMaterial!.Name, driver.SharedMaterial!.Name);

        MeshRenderer Add(string material)
        {
            MeshRenderer renderer = new SceneObject("part", player.Transform).AddComponent<MeshRenderer>();
            renderer.SharedMaterial = Engine.Resources.Load<Material>(material);
            look.AddTarget(renderer);
            return renderer;
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_kart_stands_on_the_grid_in_the_parts_that_were_chosen(bool allGold)
    {
        Dictionary<CarPartType, CarPart> chosen = new()
        {
            [CarPartType.Front] = CarPart.ZephroFrontSpdGold,
            [CarPartType.Rear] = CarPart.ZephroRearPwrGold,
            [CarPartType.Wheels] = allGold ? CarPart.ZephroWheelsTchGold : CarPart.ZephroWheelsTch,
        };
        CarPartsManager.SetSelectedCarParts(Characters.Zephro, chosen);
        CharactersManager.Instance!.SwitchCharacterCache(CharactersManager.PlayerLoadout, CharactersManager.Instance.GetCurrentCharacter(), Characters.Zephro);
        CharactersManager.Instance.UpdateCharacterLoadouts();
        PracticeRace.Start("dunmere_track_Easy_exported");
        Assert.True(m_race.RunUntil(() => RaceRunner.Racers?.Player.OrNull()?.IsInitialised == true, 20));
        Character player = RaceRunner.Racers.Player!;
        Assert.Equal([chosen[CarPartType.Front], chosen[CarPartType.Rear], .. Enumerable.Repeat(chosen[CarPartType.Wheels], 4)], player.SpawnedCarParts.Select(part => part.CarPart));
        Assert.Equal(allGold, player.AreAllCarPartsGold());
        Assert.All(RaceRunner.Racers.Characters, racer => Assert.Equal(6, racer.SpawnedCarParts.Count));
    }

    [Fact]
    public void Variants_wear_the_parts_of_their_driver_in_colours_of_their_own()
    {
        CarPartsManager.SetSelectedCarParts(Characters.PopstarLirra, new Dictionary<CarPartType, CarPart> { [CarPartType.Front] = CarPart.LirraFrontPwr });
        CharactersManager.Instance!.SwitchCharacterCache(CharactersManager.PlayerLoadout, CharactersManager.Instance.GetCurrentCharacter(), Characters.PopstarLirra);
        CharactersManager.Instance.UpdateCharacterLoadouts();
        PracticeRace.Start("dunmere_track_Easy_exported");
        Assert.True(m_race.RunUntil(() => RaceRunner.Racers?.Player.OrNull()?.IsInitialised == true, 20));
        CarPartInstance[] parts = [.. RaceRunner.Racers.Player!.SpawnedCarParts];
        Assert.Equal([CarPart.LirraFrontPwr, CarPart.LirraRearSpd, .. Enumerable.Repeat(CarPart.LirraWheelsSpd, 4)], parts.Select(part => part.CarPart));
        Assert.All(parts, part => Assert.EndsWith("_gala_lirra", part.GetComponent<CarPartModel>()!.Model, StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(1.2f, 0.5f, true)]
    [InlineData(1.3f, 0.5f, false)]
    [InlineData(0, 1.5f, false)]
    public void A_slipstream_is_as_wide_as_a_kart_and_ends_at_its_owner(float aside, float along, bool isInside)
    {
        m_race.Start(player: true);
        SlipstreamTrailProvider? trail = null;
        Assert.True(m_race.RunUntil(() => (trail ??= Scenes.FindComponent<SlipstreamTrailProvider>()) is { Pieces: [.., var before, var last] } && Vector3.Distance(before.Position, last.Position) > 3, 40));
        (Vector3 from, Vector3 to) = (trail!.Pieces[^2].Position, trail.Pieces[^1].Position);
        Transform player = RaceRunner.Racers.Player!.Transform;
        player.Position = Vector3.Lerp(from, to, along) + (Vector3.Normalize(Vector3.Cross(Vector3.UnitY, to - from)) * aside);
        Assert.Equal(isInside, trail.IsInTrail(RaceRunner.Racers.Player));
    }
}
