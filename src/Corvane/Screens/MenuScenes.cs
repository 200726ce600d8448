using System.Collections;
using Corvane.Race.Presentation;
using Corvane.Ui.Framework;

namespace Corvane.Screens;

/// <summary>Opens the menus when the game has started and after each race, and closes them once a race is ready.</summary>
public sealed class MenuScenes : Component
{
    private const string MenuScene = "s_menu";

    private bool m_raceFailed;

    /// <summary>Unloads the menus, if they are open, and opens them again on a page.</summary>
    /// <param name="page">The page.</param>
    /// <param name="message">A page that lies over it, or null.</param>
    public static void Reopen(string page, string? message = null)
    {
        MenuSystem.OpenOn = page;
        RoutineUtils.RunRoutine(Steps(message));

        static IEnumerator Steps(string? message)
        {
            yield return Scenes.UnloadAsync(MenuScene);
            yield return Scenes.LoadAsync(MenuScene);
            if (message is not null)
            {
                yield return null;
                MenuSystem.Instance.OrNull()?.MoveToPage(message);
            }
        }
    }

    protected override void Awake()
    {
        QXEventDispatch.RegisterInterest("InitialGameLoadComplete", this);
        QXEventDispatch.RegisterInterest("OnStartRaceCountdown", this);
        QXEventDispatch.RegisterInterest("OnRaceLoadingFailed", this);
        QXEventDispatch.RegisterInterest("OnTrackUnloadingFinished", this);
    }

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    private void Event_InitialGameLoadComplete() => Scenes.LoadAsync(MenuScene);

    private void Event_OnStartRaceCountdown(bool fixedTime)
    {
        if (Scenes.Find(MenuScene) is { } menu)
        {
            Scenes.UnloadAsync(menu);
        }
    }

    private void Event_OnRaceLoadingFailed(string message) => m_raceFailed = true;

    private void Event_OnTrackUnloadingFinished()
    {
        if (App.GameFlow.Instance!.RacesAgain)
        {
            return;
        }
        MusicManager.Instance.OrNull()?.PlayMenuMusic();
        Reopen("lobby_setup", m_raceFailed ? "race_error" : null);
        m_raceFailed = false;
    }
}
