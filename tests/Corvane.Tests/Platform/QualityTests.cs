using Corvane.App;
using Corvane.Platform;
using Corvane.Race.PowerUps;
using Quillon;
using Tarvo.Enums;
using static Corvane.Platform.SupportedFeatures;

namespace Corvane.Tests;

public sealed class QualityTests
{
    [Fact]
    public void Where_the_machine_falls_behind_less_is_drawn_until_the_player_chooses_anew()
    {
        using var host = new GameHost();
        Game.Load(menus: false);
        Race(host, seconds: 8);
        Assert.Equal("Medium", Quality.Preset.Name);
        Race(host, seconds: 8);
        Assert.Equal("Medium", Quality.Preset.Name);                        // the next step waits for the end of the race
        Return(host);
        Race(host, seconds: 8);
        Assert.Equal("Low", Quality.Preset.Name);
        Return(host);
        Assert.Equal(("Low", 30, 0.6f, 0.033f, 60), (Quality.Preset.Name, Quality.TargetFrameRate, Quality.ResolutionScale, Time.FixedStep, Quality.ShadowFade.Distance + Quality.ShadowFade.Range));

        UpdateUserQualitySetting(UserDefinedQualitySetting.Auto);
        Assert.Equal(("High", 0, 1f, UserDefinedQualitySetting.High), (Quality.Preset.Name, Quality.TargetFrameRate, Quality.ResolutionScale, GetCurrentLocalSetting()));
    }

    [Fact]
    public void The_long_frames_of_loading_lower_nothing()
    {
        using var host = new GameHost();
        Game.Load(menus: false);
        Func<bool> isLoading = SupportedFramerate.IsLoading!;
        Assert.False(isLoading());
        SupportedFramerate.IsLoading = () => true;
        Race(host, seconds: 8);
        Assert.Equal("High", Quality.Preset.Name);
        SupportedFramerate.IsLoading = isLoading;
        Race(host, seconds: 8);
        Assert.Equal("Medium", Quality.Preset.Name);
    }

    [Theory]
    [InlineData(UserDefinedQualitySetting.High, 1)]
    [InlineData(UserDefinedQualitySetting.Low, 0)]
    public void Power_ups_carry_their_finer_particles_only_where_they_are_drawn(UserDefinedQualitySetting setting, int expected)
    {
        using var race = new RaceRunner();
        UpdateUserQualitySetting(setting, isOverride: true);
        race.Start();
        Assert.True(race.RunUntil(() => RaceRunner.Session is { IsRunning: true }, 30), string.Join('\n', race.Problems));
        List<ParticleSystem> particles = [];
        WeaponManager.Instance!.SpawnTemplate(Glimlet.ProjectileTrail)!.GetComponentsInChildren(includeInactive: true, particles);
        Assert.Equal(expected, particles.Count);
    }

    [Theory]
    [InlineData("iMac13,1", SupportedDevices.Type.macOSLow)]
    [InlineData("imac13,1", SupportedDevices.Type.macOSFuture)]
    [InlineData("", SupportedDevices.Type.macOSFuture)]
    public void A_computer_is_known_by_its_exact_model(string model, SupportedDevices.Type type) => Assert.Equal(type, SupportedDevices.GetDeviceType(model));

    private static void Race(GameHost host, int seconds)
    {
        for (int frame = 0; frame < seconds * 20; frame++)
        {
            host.RunFrame(1 / 20.0);
        }
    }

    private static void Return(GameHost host)
    {
        QXEventDispatch.GenerateEvent("OnTrackUnloadingFinished");
        host.RunFrame(1 / 20.0);
    }
}
