using Corvane.Input;
using Corvane.Input.Navigation;
using Corvane.Localisation;
using Corvane.Meta.Tutorial;
using Corvane.Race.Net;
using Corvane.Screens.Flow;
using Corvane.Screens.Tutorial;
using Corvane.Ui.Framework;
using Quillon;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>A new player's way from the first page to home, with everything that may come in between.</summary>
public sealed class FirstRaceTests : IDisposable
{
    private static readonly ClientDataApi.LocalisedString?[] s_texts = StringTable.LoadLanguageDefinition(Languages.EnglishUS)!.StringTable!.Strings!;

    private readonly InputRig m_game = new(menus: true);
    private readonly List<string> m_problems = [];

    public FirstRaceTests()
    {
        Log.Written += Hear;
        AppFlow.Instance!.SkipsFirstRun = false;
        AppFlow.Instance.ReloadApp();
        Reach(() => MenuSystem.Instance is { IsTransitioning: false, CurrentPage.SceneName: "s_menu_first_boot_setup" }, "the page that asks for a name");
        Assert.DoesNotContain("menu", RaceSoundTests.Music());              // it waits for home
        m_game.Frames(40);                                                  // nobody means what he has not seen yet
        m_game.Press(KeyCode.Return);
        Reach(() => IsRacing, "the first race");
    }

    private static bool IsRacing => SessionManager.CurrentSession is { RaceType: RaceType.FTUE, IsRunning: true };

    private static bool IsHome => AppFlow.Instance!.IsGameReady && MenuSystem.Instance is { IsTransitioning: false, CurrentPage.SceneName: "s_menu_home_page" };

    private static bool IsComplete => FTUEManager.Instance!.IsPhaseComplete(FTUEPhase.FirstRace);

    private static long RaceTime => SessionManager.CurrentSession!.RunningTimeMilliseconds;

    public void Dispose()
    {
        m_game.Dispose();
        Log.Written -= Hear;
    }

    /// <summary>Also whoever touches nothing but what the race waits for, and so scrapes along the edge.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_first_race_teaches_all_there_is_and_leads_home(bool acts)
    {
        List<string> said = [];
        Reach(() =>
        {
            if (Said is { Length: > 0 } text && said.LastOrDefault() != text)
            {
                said.Add(text);
                Hold(KeyCode.LeftArrow, acts && text == "TUTORIAL_STEER" ? 35 : 0);
                Hold(KeyCode.RightArrow, acts && text == "TUTORIAL_STEER" ? 35 : 0);
                Hold(KeyCode.Space, text == "TUTORIAL_FIRE" ? 30 : 0);
            }
            return SessionManager.CurrentSession!.LocalPlayer!.FinishedRace;
        }, "the finish");
        string[] lessons = ["TUTORIAL_STEER", "TUTORIAL_STEERED", "TUTORIAL_DRIFT_HOLD", "TUTORIAL_BOX", "TUTORIAL_FIRE", "TUTORIAL_FIRED", "TUTORIAL_HOME"];
        Assert.Equal(lessons.Where(text => acts || text != "TUTORIAL_STEERED"), said.Distinct().Intersect(lessons));      // others come by how well one drives
        m_game.Frames(300);
        m_game.Press(KeyCode.Return);
        Reach(() => IsHome, "home");
        Assert.True(IsComplete);
        Reach(() => RaceSoundTests.Music().Contains("menu"), "the menu's music", 3);
        Assert.Empty(m_problems);
    }

    [Theory]
    [InlineData("TUTORIAL_STEER")]
    [InlineData("TUTORIAL_DRIFT_HOLD")]
    [InlineData("TUTORIAL_FIRE")]
    [InlineData("TUTORIAL_HOME")]
    public void Whoever_skips_is_at_home_and_never_asked_again(string lesson)
    {
        Reach(() =>
        {
            Hold(KeyCode.Space, Said == "TUTORIAL_FIRE" && lesson == "TUTORIAL_HOME" ? 30 : 0);
            return Said == lesson;
        }, lesson);
        m_game.Frames(40);
        m_game.Press(KeyCode.R);
        Reach(() => IsHome, "home");
        Assert.True(IsComplete);
        Assert.False(TimeScaler.IsTimePaused());
        Assert.Empty(m_problems);
    }

    [Fact]
    public void Whoever_takes_the_wheel_steers()
    {
        Reach(() => Said == "TUTORIAL_STEER", "steering");
        DeviceInput.MouseButton(1, true, new Vector2(900, 300));
        Reach(() => Said is not ("TUTORIAL_STEER" or ""), "the next lesson");
        Assert.Equal("TUTORIAL_STEERED", Said);
    }

    [Fact]
    public void Whoever_fires_with_the_key_that_skips_fires()
    {
        QXInputModule.Current!.GetInputMonitor<InputMonitor>()!.CurrentBindings.CurrentInputBindings[0].RemapGameInput(GameInput.Fire, KeyCode.R);
        Reach(() => Said == "TUTORIAL_FIRE", "firing");
        m_game.Frames(40);
        m_game.Press(KeyCode.R);
        Reach(() => Said == "TUTORIAL_FIRED", "the shot", 5);
    }

    [Theory]
    [InlineData("TUTORIAL_STEER")]
    [InlineData("TUTORIAL_FIRE")]
    public void A_lesson_waits_for_whoever_pauses_and_goes_on_where_it_was(string lesson)
    {
        Reach(() => Said == lesson, lesson);
        m_game.Frames(60);
        long time = RaceTime;
        m_game.Press(KeyCode.Escape);
        m_game.Frames(600);
        Assert.True(DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.pause));
        Assert.Equal(lesson, Said);
        m_game.Press(KeyCode.Space);
        m_game.Press(KeyCode.Return);
        m_game.Frames(300);
        Assert.Equal(lesson, Said);
        Assert.Equal(lesson == "TUTORIAL_FIRE", RaceTime < time + 100);
        m_game.Press(KeyCode.Space);
        Reach(() => Said != lesson, "the next lesson", 20);
        Assert.Empty(m_problems);
    }

    /// <summary>What waits for the end of the first race, such as the menu's music, comes for them, too.</summary>
    [Fact]
    public void Whoever_leaves_is_at_home_and_not_led_to_the_race_again()
    {
        Reach(() => Said == "TUTORIAL_DRIFT_HOLD", "drifting");
        GameFlow.Instance!.LeaveRace(playerAbandonedRace: true);
        Reach(() => IsHome, "home");
        Assert.True(IsComplete);
        Reach(() => RaceSoundTests.Music().Contains("menu"), "the menu's music", 3);
    }

    [Fact]
    public void What_a_new_player_has_to_read_waits_for_home()
    {
        AppFlow.Instance!.TellAtHome("BODY_PROGRESS_NOT_KEPT");
        m_game.Frames(60);
        Assert.False(DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.general_information));
        GameFlow.Instance!.LeaveRace(playerAbandonedRace: true);
        Reach(() => IsHome && DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.general_information), "the text");
    }

    [Fact]
    public void A_race_that_is_begun_anew_has_its_lessons_anew()
    {
        Reach(() => Said == "TUTORIAL_DRIFT_HOLD", "drifting");
        GameFlow.Instance!.RestartRace();
        Reach(() => Said == "TUTORIAL_STEER", "the first lesson");
        Reach(() => Said == "TUTORIAL_DRIFT_HOLD", "the second lesson");
        Assert.Empty(m_problems);
    }

    /// <summary>The name of the text that the player reads.</summary>
    private static string Said => Scenes.FindComponent<LessonView>(includeInactive: true) is { FTUEText.Value: { Length: > 0 } text }
        ? s_texts.First(one => one!.Content == text)!.Id!
        : "";

    private void Hear(LogLine line)
    {
        if (line.Type != EngineLogType.Log)
        {
            m_problems.Add(line.Text);
        }
    }

    private void Hold(KeyCode key, int frames)
    {
        DeviceInput.Key(key, frames > 0);
        m_game.Frames(frames);
        DeviceInput.Key(key, false);
    }

    private void Reach(Func<bool> goal, string name, double seconds = 120)
    {
        for (double time = 0; !goal(); time += 1 / 60.0)
        {
            Assert.True(time < seconds, $"{name} never comes\n{string.Join('\n', m_problems)}");
            m_game.Frames(1);
        }
    }
}
