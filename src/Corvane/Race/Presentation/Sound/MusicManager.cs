using System.Collections;
using Corvane.Data.Courses;
using Corvane.Meta.Tutorial;
using Corvane.Race.Net;
using Tarvo.Enums;

namespace Corvane.Race.Presentation;

/// <summary>Plays the game's music: one piece at a time, each fading out before the next begins on the next channel.</summary>
public sealed class MusicManager : Component
{
    /// <summary>Up to this place the player has done well.</summary>
    private const int GoodPlaces = 3;

    /// <summary>How loud the music stays behind a piece that is played over it.</summary>
    private const float VolumeBehind = 0.2f;

    private static MusicManager? s_instance;

    private readonly AudioSource[] m_audioChannels = [];
    private readonly AudioClip? m_titleCalloutClip;
    private readonly AudioClip? m_menuClip;
    private readonly AudioClip? m_raceResultsClip;
    private readonly AudioClip? m_winClip;
    private readonly AudioClip? m_loseClip;
    private float m_crossfadeDurationSeconds = 0.4f;
    private float m_menuVolume = 0.7f;
    private float m_pauseForFinalLapVO = 0.66f;
    private float m_pauseForRaceEndVO;
    private int m_currentChannel;
    private Routine? m_transition;
    private Routine? m_fadeRoutine;
    private Routine? m_queuedMusic;
    private bool m_loopBegan;
    private AudioClip? m_lapClip;
    private AudioClip? m_finalLapClip;
    private AudioClip? m_outroClip;

    /// <summary>The running game's music, or null.</summary>
    [AliveOrNull]
    public static MusicManager? Instance => s_instance.OrNull();

    private static bool IsFirstRaceDriven => FTUEManager.Instance.OrNull()?.IsPhaseComplete(FTUEPhase.FirstRace) == true;

    private AudioSource CurrentChannel => m_audioChannels[m_currentChannel];

    /// <summary>Goes on with the menus' music, whatever a race still wanted to play.</summary>
    public void PlayMenuMusic()
    {
        StopRoutine(m_queuedMusic);
        Transition(m_menuClip, 0, true, m_menuVolume);
    }

    /// <summary>Begins a race's music at once, while it loads.</summary>
    public void PlayIntroMusic(TrackDefinition track)
    {
        m_loopBegan = false;
        StopRoutine(m_transition);
        StopRoutine(m_queuedMusic);
        StopRoutine(m_fadeRoutine);
        Array.ForEach(m_audioChannels, static channel => channel.Stop());
        LoadZone(track);
        SwitchMusicInstantly(track.ZoneMusicIntro, false, 1);
    }

    /// <summary>Plays the zone's music from the start on; a race of one lap begins with that of the last lap.</summary>
    public void PlayLapMusic(int numberOfLaps)
    {
        if (numberOfLaps == 1)
        {
            StopRoutine(m_queuedMusic);
            PlayFinalLapMusic(false);
        }
        else if (!m_loopBegan)
        {
            StopRoutine(m_queuedMusic);
            m_loopBegan = true;
            Transition(m_lapClip, 0, true, 1);
        }
    }

    /// <param name="pause">Leaves a silence for the signal of the last lap.</param>
    public void PlayFinalLapMusic(bool pause) =>
        Transition(m_finalLapClip, pause ? m_pauseForFinalLapVO : 0, true, 1);

    /// <summary>Ends the race's music; that of the results follows by itself, and over it what the player's place deserves.</summary>
    public void PlayOutroMusic()
    {
        Transition(m_outroClip, m_pauseForRaceEndVO, false, 1);
        RoutineUtils.OnNextFrame(() => m_queuedMusic = StartRoutine(PlayResults()));
    }

    public void PlayPostRaceMusic()
    {
        if (CurrentChannel.Clip != m_raceResultsClip)
        {
            Transition(m_raceResultsClip, 0, true, m_menuVolume);
        }
    }

    /// <summary>Makes room for other sounds, or ends that.</summary>
    public void FadeCurrentTrackToDesiredVolume(float fadeTime, float targetVolume)
    {
        StopRoutine(m_fadeRoutine);
        m_fadeRoutine = StartRoutine(ChangeVolumeOfCurrentMusic(targetVolume, fadeTime));
    }

    /// <summary>Steps that fade a channel to a volume, and back again after a while if one is given.</summary>
    public IEnumerator ChangeVolumeOfCurrentMusic(float targetVolume, float fadeTime, float changeDuration = 0, float fadeTimeAfterDuration = 0, AudioSource? channel = null)
    {
        AudioSource source = channel.OrNull() ?? CurrentChannel;
        float startingVolume = source.Volume;
        if (fadeTime <= 0)
        {
            source.Volume = targetVolume;
            if (targetVolume == 0)
            {
                source.Stop();
            }
            yield break;
        }
        float remaining = Math.Abs(targetVolume - startingVolume), direction = targetVolume < startingVolume ? -1 : 1;
        while (remaining > 0)
        {
            source.Volume = Math.Clamp(source.Volume + (Time.Delta / fadeTime * direction), 0, 1);
            remaining -= Time.Delta / fadeTime;
            yield return null;
        }
        if (changeDuration > 0)
        {
            yield return new WaitForSeconds(changeDuration);
            yield return ChangeVolumeOfCurrentMusic(startingVolume, fadeTimeAfterDuration, channel: source);
        }
    }

    public void SwitchMusicInstantly(AudioClip? clip, bool loop, float volume)
    {
        AudioSource channel = CurrentChannel;
        (channel.Clip, channel.Loop, channel.Volume) = (clip, loop, volume);
        channel.Play();
    }

    /// <summary>Calls out the game's name over the music.</summary>
    public void CorvaneCallout() => CurrentChannel.PlayOneShot(m_titleCalloutClip);

    protected override void Awake()
    {
        s_instance = this;
        QXEventDispatch.RegisterInterest("InitialGameLoadComplete", this);
    }

    protected override void OnDestroy() => QXEventDispatch.UnregisterAllInterests(this);

    /// <summary>Unpacks the zone's long pieces while the race loads, and lets go of those of another zone.</summary>
    private void LoadZone(TrackDefinition track)
    {
        (AudioClip? oldLap, AudioClip? oldFinalLap) = (m_lapClip, m_finalLapClip);
        (m_lapClip, m_finalLapClip, m_outroClip) = (track.ZoneMusicLap, track.ZoneMusicFinalLap, track.ZoneMusicOutro);
        if (oldLap != m_lapClip)
        {
            Destroy(oldLap);
            Destroy(oldFinalLap);
        }
    }

    /// <summary>New players hear the way into their first race. The menus and the game's name wait until they come home from it.</summary>
    private void Event_InitialGameLoadComplete()
    {
        if (IsFirstRaceDriven)
        {
            SwitchMusicInstantly(m_menuClip, true, m_menuVolume);
            CorvaneCallout();
        }
        else
        {
            SwitchMusicInstantly(null, false, 0);
            QXEventDispatch.RegisterInterest("ShowHomePage", this);
        }
    }

    /// <summary>Whoever has left the first race hears the name another time.</summary>
    private void Event_ShowHomePage()
    {
        if (CurrentChannel.Clip != m_menuClip && m_transition is null or { IsDone: true })
        {
            PlayMenuMusic();
        }
        if (IsFirstRaceDriven)
        {
            QXEventDispatch.UnregisterInterest("ShowHomePage", this);
            StartRoutine(CallOutTitle());
        }
    }

    private IEnumerator CallOutTitle()
    {
        yield return m_transition;
        CorvaneCallout();
    }

    private IEnumerator PlayResults()
    {
        yield return QueueNextClip(m_raceResultsClip, true);
        yield return m_transition;
        if (SessionManager.CurrentSession?.CurrentRunData is { } run)
        {
            PlayOver(run.LocalPlayerPosition < GoodPlaces ? m_winClip : m_loseClip);
        }
    }

    /// <summary>Plays a short piece on the next channel, and lets the current one step back for it.</summary>
    private void PlayOver(AudioClip? clip)
    {
        if (clip == null)
        {
            return;
        }
        AudioSource next = m_audioChannels[(m_currentChannel + 1) % m_audioChannels.Length];
        (next.Clip, next.Loop, next.Volume) = (clip, false, 1);
        next.Play();
        StopRoutine(m_fadeRoutine);
        m_fadeRoutine = StartRoutine(ChangeVolumeOfCurrentMusic(VolumeBehind, m_crossfadeDurationSeconds, clip.Length, m_crossfadeDurationSeconds));
    }

    /// <summary>Changes to another piece. A change that is still under way gives way to this one.</summary>
    private void Transition(AudioClip? clip, float pause, bool loop, float volume)
    {
        StopRoutine(m_fadeRoutine);
        StopRoutine(m_transition);
        m_transition = StartRoutine(TransitionInto(clip, pause, loop, volume));
    }

    /// <remarks>The pause is meant twice, once for each side of the signal that it is left for; the fading is part of it.</remarks>
    private IEnumerator TransitionInto(AudioClip? clip, float pause, bool loop, float targetVolume)
    {
        while (Array.Exists(m_audioChannels, static channel => channel is { IsPlaying: true, Volume: > 0 }))
        {
            foreach (AudioSource channel in m_audioChannels)
            {
                channel.Volume = Math.Max(0, channel.Volume - (Time.Delta / m_crossfadeDurationSeconds));
            }
            yield return null;
        }
        Array.ForEach(m_audioChannels, static channel => channel.Stop());
        if ((pause * 2) - m_crossfadeDurationSeconds is > 0 and var silence)
        {
            yield return new WaitForSeconds(silence);
        }
        m_currentChannel = (m_currentChannel + 1) % m_audioChannels.Length;
        SwitchMusicInstantly(clip, loop, targetVolume);
    }

    /// <summary>Waits until the current piece has ended and goes on with the next one.</summary>
    private IEnumerator QueueNextClip(AudioClip? clip, bool loop)
    {
        while (m_transition is { IsDone: false } || CurrentChannel.IsPlaying)
        {
            yield return null;
        }
        Transition(clip, 0, loop, 1);
    }
}
