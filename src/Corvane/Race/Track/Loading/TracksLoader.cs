using System.Collections;

namespace Corvane.Race.Track;

/// <summary>Loads one track at a time beside the game's scene, knows it, and unloads it again.</summary>
public sealed class TracksLoader : ComponentSingleton<TracksLoader>
{
    private string m_fallbackTrackName = "dunmere_track_Easy_exported";

    /// <summary>The loaded track, or null.</summary>
    public TrackNew? CurrentTrack { get; private set; }

    /// <summary>How many of the enemy's machines stand on the track.</summary>
    public int GrimbotOnTrackCount => CurrentTrack.OrNull()?.GetComponent<TrackSpawning>()?.AllGrimbotInstances.Count ?? 0;

    /// <summary>The scene name of the track that is loaded or being loaded.</summary>
    public string CurrentTrackName { get; private set; } = "";

    /// <summary>Steps that load a track; an empty name loads the fallback.</summary>
    public IEnumerator LoadTrack(string trackName)
    {
        if (CurrentTrack.OrNull() is not null)
        {
            yield return UnloadTrack();
        }
        CurrentTrackName = trackName.Length > 0 ? trackName : m_fallbackTrackName;
        QXOutput.Breadcrumb($"Loading track {CurrentTrackName}");
        AsyncOperation load = Scenes.LoadAsync(CurrentTrackName);
        yield return load;
        if (load.Failure is not null)
        {
            throw new InvalidOperationException($"Track '{CurrentTrackName}' cannot be loaded", load.Failure);
        }
        yield return CurrentTrack!.GetComponent<TrackSpawning>()!.WaitForReady();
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
        (CurrentTrackName, CurrentTrack) = ("", null);
    }

    /// <summary>Called by the track itself when it is created.</summary>
    public void RegisterTrack(TrackNew track) => CurrentTrack = track;

    public void SetFallbackTrack(string trackName)
    {
        m_fallbackTrackName = trackName;
        QXEventDispatch.GenerateEvent("OnFallbackTrackChanged", trackName);
    }
}
