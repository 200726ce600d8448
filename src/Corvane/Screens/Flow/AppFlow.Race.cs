using System.Collections;
using Corvane.Race.Ai;
using Corvane.Race.Simulation;
using Corvane.Race.Track;

namespace Corvane.Screens.Flow;

public sealed partial class AppFlow
{
    private const string RaceScene = "s_game";
    private const string RaceDisplay = "s_overlay_race_HUD";

    /// <summary>Steps that load the race's scene, its track and its racers.</summary>
    public static IEnumerator LoadRace(string trackName)
    {
        yield return ImportAITree.Instance!.WaitForTrees();
        yield return LoadSceneAsync(RaceScene);
        if (RaceManager.Instance is not { IsReady: true })
        {
            throw new InvalidOperationException("The race cannot begin");
        }
        yield return LoadSceneAsync(RaceDisplay);
        QXEventDispatch.GenerateEvent("OnGameSceneLoadingFinished");
        yield return TracksLoader.Instance!.LoadTrack(trackName);
        yield return CharacterLoader.Instance!.PerformCharacterLoading();
    }

    /// <summary>Steps that unload them, however much of them is there.</summary>
    public static IEnumerator UnloadRace()
    {
        yield return UnloadScene(RaceDisplay);
        if (TracksLoader.Instance is { } tracks)
        {
            yield return tracks.UnloadTrack();
        }
        yield return UnloadScene(RaceScene);
        QXEventDispatch.GenerateEvent("OnGameSceneUnloadingFinished");
        Engine.Resources.UnloadUnused();
    }
}
