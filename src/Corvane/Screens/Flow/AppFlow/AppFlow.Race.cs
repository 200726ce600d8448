using System.Collections;
using Corvane.Race.Simulation;
using Corvane.Race.Track;
using Corvane.Ui.Framework;
using Tarvo.Enums;

namespace Corvane.Screens.Flow;

public sealed partial class AppFlow
{
    private const string SceneOfRace = "s_game";

    /// <summary>Steps that load the race's scene, its track and its racers.</summary>
    public static IEnumerator LoadRace(string trackName)
    {
        yield return LoadSceneAsync(SceneOfRace);
        if (RaceManager.Instance is not { IsReady: true })
        {
            throw new InvalidOperationException("The race cannot begin");
        }
        OverlaySystem.Instance.ShowPage(OverlayPageIdentifier.race_HUD);
        yield return WaitForRaceDisplay();
        QXEventDispatch.GenerateEvent(EventNames.OnGameSceneLoadingFinished);
        yield return TracksLoader.Instance!.LoadTrack(trackName);
        yield return TracksLoader.Instance!.WarmUpShaders();
        yield return CharacterLoader.Instance!.PerformCharacterLoading();
    }

    /// <summary>Steps that unload them, however much of them is there.</summary>
    public static IEnumerator UnloadRace()
    {
        yield return WaitForRaceDisplay();
        OverlaySystem.Instance.HidePage(OverlayPageIdentifier.race_positions);
        OverlaySystem.Instance.HidePage(OverlayPageIdentifier.race_HUD);
        while (GuiPageRegistry.Instance.IsLoaded((int)OverlayPageIdentifier.race_HUD))
        {
            yield return null;
        }
        if (TracksLoader.Instance is { } tracks)
        {
            yield return tracks.UnloadTrack();
        }
        yield return UnloadScene(SceneOfRace);
        CharacterLoader.UnloadCharacters();
        QXEventDispatch.GenerateEvent(EventNames.OnGameSceneUnloadingFinished);
        Engine.Resources.UnloadUnused();
    }

    /// <summary>Steps that end once the race display is there, if anybody has asked for it.</summary>
    private static IEnumerator WaitForRaceDisplay()
    {
        while (OverlaySystem.Instance.IsOpen(OverlayPageIdentifier.race_HUD) && !GuiPageRegistry.Instance.IsLoaded((int)OverlayPageIdentifier.race_HUD))
        {
            yield return null;
        }
    }
}
