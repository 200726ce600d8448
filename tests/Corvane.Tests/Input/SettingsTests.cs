using Corvane.Data.Courses;
using Corvane.Input;
using Corvane.Input.Glyphs;
using Corvane.Input.Mapping;
using Corvane.Input.Navigation;
using Corvane.Input.Settings;
using Corvane.Meta.Roster;
using Corvane.Platform;
using Corvane.Screens.Flow;
using Quillon;
using Tarvo.Enums;

namespace Corvane.Tests;

public class SettingsTests
{
    [Fact]
    public void Settings_changed_controls_team_and_the_last_race_are_there_after_a_restart()
    {
        string before = Paths.Writable;
        Paths.Writable = Directory.CreateTempSubdirectory().FullName;
        try
        {
            using (new InputRig(saves: true))
            {
                SettingsManager.Instance!.SetSteeringScheme(SteeringScheme.MiniWheel);
                SettingsManager.Instance.MusicEnabled = false;
                SupportedFeatures.UpdateUserQualitySetting(SupportedFeatures.UserDefinedQualitySetting.Low);
                Assert.Equal(("Low", 30), (Quality.Preset.Name, Quality.TargetFrameRate));
                CharactersManager.Instance!.SwitchCharacterCache(CharactersManager.PlayerLoadout, CharactersManager.Instance.GetCurrentCharacter(), Characters.Kestra);
                CharactersManager.Instance.UpdateCharacterLoadouts();
                PracticeRaceChoice race = ProcessManager.GetSystem<PracticeRaceChoice>()!;
                (race.Track, race.Laps) = (TrackManager.OnOffer.Last(), 5);
                QXInputModule.Current!.GetInputMonitor<InputMonitor>()!.CurrentBindings.CurrentInputBindings[0].RemapGameInput(GameInput.SteerLeft, KeyCode.J);
            }
            using var rig = new InputRig(saves: true);
            Assert.Equal((SteeringScheme.MiniWheel, false, -80f), (SettingsManager.Instance!.SteeringScheme, SettingsManager.Instance.MusicEnabled, AudioMixer.GetFloat("musicVolume")));

            Assert.Equal(("Low", 30), (Quality.Preset.Name, Quality.TargetFrameRate));
            SupportedFeatures.UpdateUserQualitySetting(SupportedFeatures.UserDefinedQualitySetting.Auto);
            Assert.Equal(("High", 0), (Quality.Preset.Name, Quality.TargetFrameRate));

            Assert.Equal(Characters.Kestra, CharactersManager.Instance!.GetCurrentCharacter());
            PracticeRaceChoice kept = ProcessManager.GetSystem<PracticeRaceChoice>()!;
            Assert.Equal((TrackManager.OnOffer.Last(), 5), (kept.Track, kept.Laps));

            Assert.True(QXInputModule.Current!.GlyphLookupSystem.TryGetGlyphForGameInput(GameInput.SteerLeft, InputType.Keyboard, out Sprite? glyph));
            Assert.Equal("input_key", glyph.Name);

            var heard = new List<string>();
            ControlMapping.Subscribe(GameInput.SteerLeft, _ => heard.Add("left"), InputTrigger.Down);
            ControlMapping.Subscribe(GameInput.SteerRight, _ => heard.Add("right"), InputTrigger.Down);
            foreach (KeyCode key in new[] { KeyCode.J, KeyCode.LeftArrow, KeyCode.RightArrow })
            {
                DeviceInput.Key(key, true);
                rig.Frames(2);
            }
            Assert.Equal(["left", "right"], heard);
        }
        finally
        {
            Directory.Delete(Paths.Writable, recursive: true);
            Paths.Writable = before;
        }
    }
}
