using System.Collections;
using Corvane.Data.Bundles;
using Corvane.Data.Courses;
using Corvane.Data.Racing;
using Corvane.Race.Simulation;
using Tarvo.Enums;

namespace Corvane.Race.Track;

/// <summary>Loads one track at a time beside the game's scene, knows it, and unloads it again.</summary>
public sealed class TracksLoader : ComponentSingleton<TracksLoader>
{
    private static string s_fallbackTrackName = "dunmere_track_Easy_exported";

    private readonly SceneObject? m_shaderVariantCollection;

    /// <summary>The loaded track, or null.</summary>
    public TrackNew? CurrentTrack { get; private set; }

    /// <summary>How many of the enemy's machines stand on the track.</summary>
    public int GrimbotOnTrackCount => CurrentTrack.OrNull()?.GetComponent<TrackSpawning>()?.AllGrimbotInstances.Count ?? 0;

    /// <summary>What the definitions say of the loaded track, or null.</summary>
    public TrackDefinition? CurrentTrackDefinition { get; private set; }

    /// <summary>The scene name of the track that is loaded or being loaded.</summary>
    public string CurrentTrackName { get; private set; } = "";

    /// <summary>Steps that load a track; an empty name loads the fallback.</summary>
    public IEnumerator LoadTrack(string trackName)
    {
        if (CurrentTrack.OrNull() is not null)
        {
            yield return UnloadTrack();
        }
        CurrentTrackName = trackName.Length > 0 ? trackName : s_fallbackTrackName;
        CurrentTrackDefinition = GetTrackDefinition(CurrentTrackName);
        yield return AssetManager.Instance.OrNull()?.LoadBundles(BundlesOf(CurrentTrackName));
        foreach (GameplayModifier modifier in RaceScene.Rules.GameplayModifiers)
        {
            yield return AssetManager.Instance.OrNull()?.LoadBundles(GameplayModifierDefinition.Get(modifier)?.RequiredBundles.Split(',', StringSplitOptions.RemoveEmptyEntries) ?? []);
        }
        QXOutput.Breadcrumb($"Loading track {CurrentTrackName}");
        AsyncOperation load = Scenes.LoadAsync(CurrentTrackName);
        yield return load;
        if (load.Failure is not null)
        {
            throw new InvalidOperationException($"Track '{CurrentTrackName}' cannot be loaded", load.Failure);
        }
        TrackSpawning spawning = CurrentTrack.OrNull()?.GetComponent<TrackSpawning>() ?? throw new InvalidOperationException($"Scene '{CurrentTrackName}' holds no track");
        while (!spawning.IsReady)
        {
            if (spawning.Failure is { } failure)
            {
                throw new InvalidOperationException($"Track '{CurrentTrackName}' cannot be furnished", failure);
            }
            yield return null;
        }
    }

    /// <summary>Steps that unload the current track, if there is one.</summary>
    public IEnumerator UnloadTrack()
    {
        if (CurrentTrack.OrNull() is null)
        {
            yield break;
        }
        QXOutput.Breadcrumb($"Unloading track {CurrentTrackName}");
        yield return Scenes.UnloadAsync(CurrentTrackName);
        if (AssetManager.Instance.OrNull() is { } assets)
        {
            assets.UnloadBundleList(BundlesOf(CurrentTrackName).Where(assets.IsBundleLoaded));
        }
        (CurrentTrackName, CurrentTrack, CurrentTrackDefinition) = ("", null, null);
    }

    /// <summary>
    /// Steps that show one of everything that a race draws in a way of its own, while the cover is still there: a card prepares each way
    /// when it first draws so, and that takes longer than a frame.
    /// </summary>
    public IEnumerator WarmUpShaders()
    {
        if (m_shaderVariantCollection.OrNull() is { } collection && Camera.Main is { } camera)
        {
            SceneObject shown = Instantiate(collection, camera.Transform);
            yield return null;
            Destroy(shown);
        }
    }

    /// <summary>Called by the track itself when it is created. What the race makes from now on goes with it.</summary>
    public void RegisterTrack(TrackNew track)
    {
        CurrentTrack = track;
        Scenes.Active = track.SceneObject.Scene;
    }

    /// <summary>Whether a track has this scene name or this name.</summary>
    public static bool TrackExists(string trackName) => TrackDefinition.GetAll().Any(track => track.SceneName == trackName || track.TrackName == trackName);

    /// <summary>The definition of the track with this scene name, or null.</summary>
    public static TrackDefinition? GetTrackDefinition(string trackName) => trackName.Length == 0 ? null : TrackDefinition.Get(trackName);

    /// <summary>Chooses what is loaded when no track is named. What does not exist gives way to the first track.</summary>
    public static void SetFallbackTrack(string trackName)
    {
        if (!TrackExists(trackName))
        {
            QXOutput.LogError($"Attempting to set fallback track to non existant track: {trackName},  so using first track in scene list");
            trackName = TrackDefinition.GetAll().FirstOrDefault()?.SceneName ?? s_fallbackTrackName;
        }
        s_fallbackTrackName = trackName;
        QXEventDispatch.GenerateEvent(EventNames.OnFallbackTrackChanged, trackName);
    }

    /// <summary>None for a track that the game always has.</summary>
    private static IReadOnlyList<string> BundlesOf(string trackName) => AssetManager.Instance.OrNull() is { } assets && assets.HasAsset(trackName) ? assets.GetAllBundlesForAsset(trackName) ?? [] : [];
}
