using System.Collections;
using Corvane.Ui.Framework;

namespace Corvane.Screens;

/// <summary>Opens the menus when the game has started and after each race, and closes them once a race is ready.</summary>
public sealed class MenuScenes : Component
{
    private const string MenuScene = "s_menu";

    /// <summary>Unloads the menus and opens them again on a page.</summary>
    public static void Reopen(string page)
    {
        MenuSystem.OpenOn = page;
        RoutineUtils.RunRoutine(Steps());

        static IEnumerator Steps()
        {
            yield return Scenes.UnloadAsync(MenuScene);
            yield return Scenes.LoadAsync(MenuScene);
        }
    }

    protected override void Awake()
    {
        QXEventDispatch.RegisterInterest("InitialGameLoadComplete", this);
        QXEventDispatch.RegisterInterest("OnStartRaceCountdown", this);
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

    private void Event_OnTrackUnloadingFinished()
    {
        if (App.GameFlow.Instance!.RacesAgain)
        {
            return;
        }
        MenuSystem.OpenOn = "lobby_setup";
        Scenes.LoadAsync(MenuScene);
    }
}
