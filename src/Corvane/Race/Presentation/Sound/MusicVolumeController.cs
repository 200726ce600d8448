namespace Corvane.Race.Presentation;

/// <summary>Lets a scene or an animation change the music's volume for a while.</summary>
public sealed class MusicVolumeController : Component
{
    private float targetVolume;
    private float fadeTime;
    private float changeDuration;
    private float fadeTimeAfterDuration;

    public void ChangeVolumeOfMusic() => Change(fadeTime, changeDuration);

    /// <summary>Changes it at once, and leaves it so.</summary>
    public void ChangeVolumeOfMusicInstantly() => Change(0, 0);

    private void Change(float fade, float hold)
    {
        if (MusicManager.Instance is { } music)
        {
            music.StartRoutine(music.ChangeVolumeOfCurrentMusic(targetVolume, fade, hold, fadeTimeAfterDuration));
        }
    }
}
