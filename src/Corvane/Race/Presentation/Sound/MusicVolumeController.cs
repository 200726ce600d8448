using System.Collections;

namespace Corvane.Race.Presentation;

/// <summary>Lets a scene or an animation change the music's volume for a while.</summary>
public sealed class MusicVolumeController : Component
{
    private float targetVolume;
    private float fadeTime;
    private float changeDuration;
    private float fadeTimeAfterDuration;

    public void ChangeVolumeOfMusic()
    {
        if (MusicManager.Instance is { } music)
        {
            music.StartRoutine(music.ChangeVolumeOfCurrentMusic(targetVolume, fadeTime, changeDuration, fadeTimeAfterDuration));
        }
    }
}
