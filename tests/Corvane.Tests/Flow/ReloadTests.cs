using System.Runtime.CompilerServices;
using Corvane.Localisation;
using Corvane.Meta.Adverts;
using Corvane.Meta.Tutorial;
using Corvane.Race.Net;
using Corvane.Race.Track;
using Corvane.Screens.Flow;
using Corvane.Ui.Framework;
using Quillon;
using Tarvo.Enums;

namespace Corvane.Tests;

/// <summary>Games that follow one another, in one program or by a new beginning within one, leave nothing to each other.</summary>
public sealed class ReloadTests : IDisposable
{
    private readonly System.Globalization.CultureInfo m_culture = System.Globalization.CultureInfo.CurrentCulture;

    public void Dispose() => System.Globalization.CultureInfo.CurrentCulture = m_culture;

    [Fact]
    public void Ten_changes_of_language_leave_nothing_behind()
    {
        using var game = new InputRig(menus: true);
        Leftovers? before = null;
        for (int i = 0; i < 10; i++)
        {
            (Languages language, string start) = i % 2 == 0 ? (Languages.German, "Losfahren") : (Languages.EnglishUS, "Drive off");
            GuiPage home = MenuSystem.Instance.CurrentPage!;
            Language.OverrideLanguage(language);
            AppFlow.Instance!.ReloadApp();
            AppFlow.Instance.ReloadApp();
            ReachHome(game);
            Assert.True(home == null, "the old page is shown in the new game");
            Assert.Equal(start, StringTable.GetString(StringTable.GetStringID("FIRST_SETUP_DRIVE_OFF")));
            before ??= i == 3 ? Leftovers.Now() : null;
        }
        Assert.Empty(Leftovers.Now().Since(before!));
    }

    [Fact]
    public void Services_can_be_made_anew_again_and_again_and_their_old_ones_are_gone()
    {
        using var game = new InputRig(menus: true);
        Leftovers? before = null;
        for (int i = 0; i < 5; i++)
        {
            ISystem old = ProcessManager.GetSystem<AdvertManager>()!;
            AppFlow.Instance!.ReloadGame(forceFtue: false);
            AppFlow.Instance.ReloadGame(forceFtue: false);
            ReachHome(game);
            Assert.NotSame(old, ProcessManager.GetSystem<AdvertManager>());
            before ??= i == 1 ? Leftovers.Now() : null;
        }
        Assert.Empty(Leftovers.Now().Since(before!));
    }

    [Fact]
    public void Ten_races_with_a_new_beginning_after_each_leave_nothing_behind()
    {
        using var race = new RaceRunner();
        Leftovers? before = null;
        for (int i = 0; i < 10; i++)
        {
            race.Start(player: true);
            Assert.True(race.RunUntil(() => RaceRunner.Session?.IsRunning == true, 30), string.Join('\n', race.Problems));
            if (i % 2 == 0)
            {
                AppFlow.Instance!.ReloadApp();
            }
            else
            {
                GameFlow.Instance!.RestartRace();
                AppFlow.Instance!.EnterErrorStateAndReload();
            }
            Assert.True(race.RunUntil(() => !AppFlow.Instance.IsGameReady, 5));
            Assert.True(race.RunUntil(() => AppFlow.Instance.IsGameReady, 20), string.Join('\n', race.Problems));
            before ??= i == 2 ? Leftovers.Now() : null;
        }
        Assert.Empty(race.Problems);
        Assert.Empty(Leftovers.Now().Since(before!));
    }

    /// <summary>A single piece of it that anybody keeps, such as a computer driver's tree, would keep the whole.</summary>
    [Theory]
    [InlineData(RaceMode.Team2P)]
    [InlineData(RaceMode.TimeTrial1P)]
    public void A_course_is_forgotten_after_the_next_race(RaceMode next)
    {
        using var race = new RaceRunner();
        WeakReference course = LeaveCourse(race, RaceMode.Team2P);
        LeaveCourse(race, next);
        Assert.False(course.IsAlive);
    }

    [Fact]
    public void The_first_race_can_be_driven_again_and_leads_home()
    {
        using var game = new InputRig(menus: true);
        AppFlow flow = AppFlow.Instance!;
        foreach (FTUEPhase phase in new[] { FTUEPhase.FirstBoot, FTUEPhase.FirstRace })
        {
            Assert.True(FTUEManager.Instance!.TrySetCompletePhase(phase, forceSkip: true, null));
            game.Frames(5);
        }
        flow.SkipsFirstRun = false;
        flow.ReloadGame(forceFtue: true);
        for (int frame = 0; !GameFlow.Instance!.RaceInProgress && frame < 3000; frame++)
        {
            game.Frames(1);
        }
        Assert.Equal(RaceType.FTUE, SessionManager.CurrentSession?.RaceType);
        Assert.True(FTUEManager.Instance!.IsPhaseActive(FTUEPhase.FirstRace));
        GameFlow.Instance.LeaveRace();
        ReachHome(game);
        Assert.True(FTUEManager.Instance.IsPhaseComplete(FTUEPhase.FirstRace));
    }

    [Fact]
    public void A_question_that_is_open_goes_with_the_game_that_asked()
    {
        using var game = new InputRig(menus: true);
        Dialogs.Ask(new DialogGeneralInformationParameters { m_positiveButtonLabel = "Yes" });
        game.Frames(60);
        Assert.True(DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.general_information));
        AppFlow.Instance!.ReloadApp();
        ReachHome(game);
        Assert.Null(Scenes.Find("s_dialog_general_information"));
        DialogSystem.Instance.ShowPage(DialogPageIdentifier.offline_mode);
        game.Frames(60);
        Assert.True(DialogSystem.Instance.IsPageOpen(DialogPageIdentifier.offline_mode));
    }

    /// <summary>The services are gone before the page.</summary>
    [Fact]
    public void Whatever_page_is_open_goes_without_an_error()
    {
        using var game = new InputRig(menus: true);
        List<string> problems = [];
        Log.Written += line => problems.AddRange(line.Type != EngineLogType.Log ? [line.Text] : Array.Empty<string>());
        foreach (MenuPageIdentifier page in new[] { MenuPageIdentifier.time_trial_page, MenuPageIdentifier.leaderboards_page, MenuPageIdentifier.events_page, MenuPageIdentifier.tiers_page })
        {
            MenuSystem.Instance.MoveToPage(page);
            game.Frames(60);
            AppFlow.Instance!.ReloadApp();
            ReachHome(game);
        }
        Assert.Empty(problems);
    }

    [Fact]
    public void An_error_and_a_new_beginning_can_come_at_once_in_either_order()
    {
        using var game = new InputRig(menus: true);
        AppFlow flow = AppFlow.Instance!;
        flow.EnterErrorState(null);
        flow.ReloadApp();
        ReachHome(game);
        flow.ReloadApp();
        game.Frames(3);
        flow.EnterErrorState(null);
        game.Frames(60);
        Assert.True(OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.error), "the player is not told");
        Assert.False(Scenes.FindComponent<AppFlowTransitions>()!.IsTransitionActive(AppFlowTransitions.Transition.ReloadApp), "the page lies under the cover");
    }

    [Fact]
    public void After_four_games_in_one_program_nothing_of_the_first_three_listens()
    {
        Leftovers[] games = [.. Enumerable.Range(0, 4).Select(_ =>
        {
            using var game = new InputRig(menus: true);
            return Leftovers.Now();
        })];
        Assert.Empty(games[3].Since(games[1]));
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference LeaveCourse(RaceRunner race, RaceMode mode)
    {
        race.Start(powerups: [Glimlet.ProjectileQuake, Glimlet.ProjectileBomb], mode: mode);
        Assert.True(race.RunUntil(() => RaceRunner.Session?.IsRunning == true, 30));
        race.Frames(30 * 60);
        var course = new WeakReference(TracksLoader.Instance!.CurrentTrack);
        GameFlow.Instance!.LeaveRace();
        Assert.True(race.RunUntil(() => !GameFlow.Instance.RaceFlowInProgress, 10));
        return course;
    }

    private static void ReachHome(InputRig game)
    {
        for (int frame = 0; AppFlow.Instance!.IsGameReady && frame < 300; frame++)
        {
            game.Frames(1);
        }
        for (int frame = 0; (!AppFlow.Instance.IsGameReady || MenuSystem.Instance.IsTransitioning) && frame < 3000; frame++)
        {
            game.Frames(1);
        }
        Assert.Equal("s_menu_home_page", MenuSystem.Instance.CurrentPage?.SceneName);
        game.Frames(60);
    }
}
