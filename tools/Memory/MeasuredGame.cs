using System.Collections;
using Corvane.Data.Courses;
using Corvane.Race.Net;
using Corvane.Screens.App;
using Corvane.Screens.Flow;
using Corvane.Screens.Lobby;
using Corvane.Ui.Framework;
using Engine;
using Pictures;
using Tarvo.Enums;

/// <summary>Plays the game in which it finds itself, and tells what memory that takes.</summary>
internal sealed class MeasuredGame : Component
{
    /// <summary>The variable that names the courses to race on.</summary>
    public const string Courses = "MEASURED_COURSES";

    private const float SecondsOfRace = 12;

    protected override void Start() => StartRoutine(Play());

    private static IEnumerator Play()
    {
        while (AppFlow.Instance is null)
        {
            yield return null;                                             // the window draws before the game begins
        }
        AppFlow.Instance.SkipsFirstRun = true;                            // a new player's first race would wait for somebody who drives
        MemoryTable.TellHead();
        while (!AppFlow.Instance.IsGameReady || MenuSystem.Instance.IsTransitioning)
        {
            Scenes.FindComponent<ConsentDialog>()?.Action_OnConfirmPressed();
            Scenes.FindComponent<FirstBootDialog>()?.Action_CompleteDialog();
            yield return null;
        }
        yield return Stay(3, "home");
        string[] named = Environment.GetEnvironmentVariable(Courses)!.Split(' ');
        string[] courses = [.. TrackDefinition.GetAll().Where(track => track.IncludeInTracksArray && named.Any(track.SceneName.StartsWith)).Select(track => track.SceneName)];
        yield return Race("first race", () => PracticeRace.Start(courses[0]));
        yield return OpenAllPages();
        yield return Stay(1, "after all pages");
        foreach (string course in courses)
        {
            yield return Race(course.Split('_')[0], () => PracticeRace.Start(course));
            if (!AppFlow.Offline)
            {
                yield return Race("against others", static () => OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.matchmaking, new MatchmakingPageParameters(RaceMode.Team2P)));
            }
        }
        Application.Quit();
    }

    private static IEnumerator Stay(float seconds, string moment)
    {
        long frame = Time.FrameNumber;
        yield return new WaitForRealSeconds(seconds);
        MemoryTable.Tell(moment, (Time.FrameNumber - frame) / seconds);
    }

    private static IEnumerator Race(string name, Action start)
    {
        start();
        while (SessionManager.CurrentSession is not { IsRunning: true })
        {
            yield return null;
        }
        yield return Stay(SecondsOfRace, name);
        GameFlow.Instance!.LeaveRace();
        while (GameFlow.Instance.RaceFlowInProgress || MenuSystem.Instance.IsTransitioning)
        {
            yield return null;
        }
        yield return new WaitForRealSeconds(1);
    }

    private static IEnumerator OpenAllPages()
    {
        Examples.Equip();
        foreach (MenuPageIdentifier page in Enum.GetValues<MenuPageIdentifier>().Where(page => GuiPageLoader.HasScene((int)page)))
        {
            yield return Visit(MenuSystem.Instance, (int)page, () => MenuSystem.Instance.MoveToPage(page, Examples.For(page.ToString())));
        }
        foreach (DialogPageIdentifier page in Enum.GetValues<DialogPageIdentifier>().Where(page => GuiPageLoader.HasScene((int)page)))
        {
            yield return Visit(DialogSystem.Instance, (int)page, () => DialogSystem.Instance.ShowPage(page, Examples.For(page.ToString())));
        }
    }

    private static IEnumerator Visit<T>(PageStackSystem<T> pages, int identifier, Action open) where T : GuiPage
    {
        open();
        while (pages.CurrentPageID != identifier || pages.CurrentPage is not { IsHidden: false })
        {
            yield return null;
        }
        yield return new WaitForRealSeconds(1);
        DialogSystem.Instance.CloseAllPages(UISystemClosureReason.StandardClose);
        MenuSystem.Instance.CloseAllPagesExcept((int)MenuPageIdentifier.home_page);
        yield return new WaitForRealSeconds(0.5f);
    }
}
